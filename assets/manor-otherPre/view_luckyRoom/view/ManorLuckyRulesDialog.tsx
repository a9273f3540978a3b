/*
 * Builds the dialog that lists the chances of the lucky room prizes as a scrolling grid, with an
 * icon and a line of text in each cell.
 */
import { prefab } from '#engine';
import { DialogFrame, INK, ListView, Note, Picture, Sheet, Well } from '#client/kit/index.ts';
import { ManorLuckyRoomRules } from '#client/src/manor/view_luckyRoom/ManorLuckyRoomRules.ts';

/**
 * Three cells of 236 with gaps of 8 take 724 of the 728 available. Four rows need 4 * 86 + 3 * 14
 * = 386 of 392, so twelve cells fit without scrolling.
 */
export default prefab(() => (
  <node name="ManorLuckyRulesDialog">
    <ManorLuckyRoomRules />
    <DialogFrame title="奖励概率" size="m">
      <Well w={752} h={412} y={-16} />
      <ListView name="list" w={728} h={392} y={-16} columns={3} gap={{ x: 8, y: 14 }} render="onOddsRender">
        <Sheet w={236} h={86}>
          <Picture name="icon" w={44} h={44} x={-84} />
          <Note name="label" size={20} color={INK.main} align="left" x={-54} w={164} h={30} />
        </Sheet>
      </ListView>
    </DialogFrame>
  </node>
));
