/*
 * Lays out the dialog that shows the current manor level, the experience towards the next one and
 * the things a level opens. The tree holds fixed texts and empty named nodes, and the LevelDialog
 * component on the root supplies the behaviour. Unlocked things come through the sv_lock list,
 * with UnlockCell as its row and onLockRender as its callback.
 */
import { prefab } from '#engine';
import { DialogFrame, EDGE, Heading, Hint, INK, ListView, Note, Progress, Reading, Well } from '#client/kit/index.ts';
import { LevelDialog } from '#client/src/manor/view_role/LevelDialog.ts';
import { UnlockCell } from '../../../parts/unlock.tsx';

/**
 * The nd_none text and the sv_lock list occupy the same part of the well, so they are
 * alternatives: nd_none starts hidden and suits a level that opens nothing. The nd_tips hint also
 * starts hidden, above the bar at y 152 against 108.
 */
export default prefab(() => (
  <node name="LevelDialog">
    <LevelDialog />
    <DialogFrame size="m" title="庄园等级">
      <Note text="当前等级" size={22} x={-250} y={140} />
      <Heading name="lbl_curLv" size={52} x={-250} y={94} />
      <Progress name="pg_level" w={440} h={34} x={80} y={108}>
        <Heading name="lbl_exp" size={20} color={INK.white} edge={EDGE.amber} />
      </Progress>
      <Hint name="nd_tips" text="经验获取可通过种植植物、养殖等途径获取" x={80} y={152} w={470} active={false} />
      <Well w={700} h={230} y={-64} />
      <Heading name="lbl_unlock" size={26} y={26} />
      <Reading
        name="nd_none"
        text="这一级没有新的建筑和物品，升级奖励照常发放"
        size={22}
        y={-80}
        w={600}
        active={false}
      />
      <ListView name="sv_lock" w={670} h={170} y={-84} across render="onLockRender">
        <UnlockCell />
      </ListView>
    </DialogFrame>
  </node>
));
