/*
 * Builds the list of finished games, with one row template that shows the game number and three
 * players side by side. The list names onRow as its row renderer and has its own text for an empty
 * list. A row holds a single landlord's hat, placed after the players so that it is drawn over
 * their faces.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, ListDialog, Note, Picture, Row } from '#client/kit/index.ts';
import { GameRecordDialog } from '#client/room/openRoom/records/GameRecordDialog.ts';
import { GameRecordItem } from '#client/room/openRoom/records/GameRecordItem.ts';

/**
 * The hat's places depend on these offsets: each is the player's x minus 88, as in 55 - 88 = -33.
 * If a player or the avatar moves, the hat has to move with it.
 */
const Player = ({ x }: { x: number }): Element => (
  <node x={x}>
    <Picture name="avatar" src={R.common.public.texture.special.face} w={54} h={54} x={-66} />
    <Picture src={R.common.ui.avatar_frame} w={66} h={66} x={-66} />
    <Heading name="lbl_name" size={22} align="left" x={-26} y={14} w={130} />
    <Figures name="lbl_score" size={24} align="left" x={-26} y={-16} />
  </node>
);

/** The landlord's hats at -274, -33 and 201 mark the corner of each player's face. */
export default prefab(() => (
  <node name="friendGameRecordsDialog">
    <GameRecordDialog />
    <ListDialog title="对局记录" render="onRow" empty="还没有对局记录">
      <Row w={980}>
        <GameRecordItem />
        <Note text="第" size={18} x={-456} />
        <Figures name="gameSession_label" size={26} x={-424} w={40} />
        <Note text="局" size={18} x={-392} />
        <node name="gameRecord_Item">
          <Player x={-186} />
          <Player x={55} />
          <Player x={289} />
        </node>
        <Picture name="hat_node" src={R['room-coreAssets'].texture.mark.record_role_0} w={48} h={27} y={26} />
      </Row>
    </ListDialog>
  </node>
));
