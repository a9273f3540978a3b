import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, Heading, INK, Note, Picture, Row, TextButton } from '#client/kit/index.ts';
import { GameRankDialog } from '#client/room/openRoom/records/GameRankDialog.ts';

const { ui } = R.common;
const TONES = [ui.round_amber, ui.round_sky, ui.round_wood] as const;

const Place = ({ at }: { at: number }): Element => (
  <Row w={720} h={92} on={at === 0} y={136 - at * 100}>
    <Picture src={TONES[at]!} w={54} h={58} x={-314}>
      <Figures text={String(at + 1)} size={30} color={INK.white} y={2} />
    </Picture>
    <Picture name="avatar" src={R.common.public.texture.special.face} w={62} h={62} x={-236} />
    <Picture src={ui.avatar_frame} w={74} h={74} x={-236} />
    <Heading name="name_label" size={26} align="left" x={-186} w={180} />
    <Note text="胜局：" size={20} align="left" x={10} />
    <Figures name="winscore_label" size={26} align="left" x={66} />
    <Note text="累计：" size={20} align="left" x={140} />
    <Figures name="cumulative_score_label" size={30} align="left" x={196} color={INK.gold} />
  </Row>
);

export default prefab(() => (
  <node name="friendGameRankDialog">
    <GameRankDialog />
    <DialogFrame title="对局排行" size="m" h={540}>
      <node name="gameRanks">
        {[0, 1, 2].map((at) => (
          <Place at={at} />
        ))}
      </node>
      <Note name="lbl_again" text="本轮对局已结束，再来一场将会重新计算分数" size={18} y={-130} />
      <TextButton name="shareRank_btn" text="分享排行" tone="sky" x={-130} y={-192} w={210} />
      <TextButton name="gameAgain_btn" text="再来一局" x={130} y={-192} w={210} />
    </DialogFrame>
  </node>
));
