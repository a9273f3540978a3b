/*
 * Lays out the dialog on farming knowledge, with two tabs over one well. Each tab has a panel with
 * its own component and a table, and the second panel starts hidden. Both tables come from one
 * helper that takes the headings and the cells of a row.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, ListView, Note, Picture, Tabs, Well } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import {
  AbilityDescDialog,
  AbilityLevelPanel,
  AbilityTitlePanel,
} from '#client/src/manor/view_role/AbilityDescDialog.ts';

const { AbilityReward } = R['manor-otherPre'].view_role.view.abilityDesc_dialog;
const ROW = { w: 700, h: 58 } as const;

/**
 * The children are the cells of the row template, while the headings stay outside the list and
 * don't scroll. Exactly five rows of 58 fit the list's height of 290.
 */
const Table = ({ heads, children }: { heads: readonly Element[]; children: Children }): Element => (
  <node>
    {heads}
    <ListView name="sv_levelPanel" w={ROW.w} h={5 * ROW.h} y={-58} gap={0} render="onListRender">
      <node {...ROW}>
        <Picture name="bottom_bg" src={R.common.ui.row} {...ROW} />
        {children}
      </node>
    </ListView>
    <Note name="lbl_desc" size={20} y={-228} w={640} />
  </node>
);

/**
 * The name is spread in only when given, so plain headings carry no name property at all. A
 * heading with a name but no text is left for the script to fill.
 */
const Head = ({ text, name, x }: { text?: string; name?: string; x: number }): Element => (
  <Note {...(name && { name })} text={text} size={21} bold x={x} y={112} w={200} />
);

/**
 * The panels stand in the same order as the tabs. Headings and cells are lined up only by equal x
 * values, so a column has to be moved in both places. In the second table the empty nd_reward node
 * and lbl_none share x 240.
 */
export default prefab(() => (
  <node name="AbilityDescDialog">
    <AbilityDescDialog />
    <DialogFrame size="m" title="农业知识">
      <Tabs items={['等级', '职称']} on="onTab" x={-350} y={170} anchorX={0} />
      <Well w={730} h={348} y={-32} />
      <node name="nd_center">
        <node>
          <AbilityLevelPanel />
          <Table
            heads={[<Head text="等级" x={-230} />, <Head text="需要经验" x={0} />, <Head name="lbl_effect" x={230} />]}
          >
            <Heading name="lbl_level" size={25} x={-230} />
            <Heading name="lbl_exp" size={25} x={0} />
            <Heading name="lbl_time" size={25} x={230} />
          </Table>
        </node>
        <node active={false}>
          <AbilityTitlePanel pb_reward={AbilityReward} />
          <Table
            heads={[
              <Head text="职称" x={-270} />,
              <Head text="徽章" x={-110} />,
              <Head text="需要等级" x={60} />,
              <Head text="职称奖励" x={240} />,
            ]}
          >
            <Heading name="lbl_title" size={25} x={-270} />
            <Picture name="sp_icon" w={48} h={48} x={-110} />
            <Heading name="lbl_level" size={25} x={60} />
            <Heading name="lbl_none" size={25} x={240} />
            <node name="nd_reward" x={240} />
          </Table>
        </node>
      </node>
    </DialogFrame>
  </node>
));
