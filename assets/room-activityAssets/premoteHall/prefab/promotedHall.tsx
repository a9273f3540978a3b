/*
 * Builds the screen that shows a player's title between rounds, with a badge, an imprint count and
 * buttons to leave or go on. The heading and the protection hint have no text in the layout. The
 * change figure, the hint and the next button start inactive, so at first the leave button is the
 * one on show.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Figures, Hint, INK, Picture, Shade, TextButton, Veil } from '#client/kit/index.ts';
import { Turning } from '#client/kit/Turning.ts';
import { PromotedHall } from '#client/room/main/premoteHall/PromotedHall.ts';
import { TitleBadge } from '#client/src/common/TitleBadge.tsx';

const { ui, title } = R.common;

/**
 * The turning component is a child of the rays picture alone, which keeps the badge and the texts
 * out of the rotation.
 */
export default prefab(() => (
  <node name="promotedHall">
    <PromotedHall />
    <Veil deep />
    <node name="nd_main">
      <Picture name="nd_rays" src={ui.rays} w={900} h={900} y={60} opacity={150}>
        <Turning />
      </Picture>
      <ButtonText name="lbl_heading" size={54} edge={EDGE.amber} y={262} />
      <TitleBadge name="badgenode" scale={1.35} y={66} />
      <Shade w={210} h={58} y={-128} />
      <Picture src={title.imprint} w={52} h={52} x={-62} y={-128} />
      <Figures name="badgeNum" size={34} color={0xffd76a} x={26} y={-128} w={110} />
      <Figures name="badgeNumChange" size={46} color={INK.white} edge={EDGE.coral} x={140} y={-128} active={false} />
      <Hint name="protected" text="" w={520} y={-188} active={false} />
      <TextButton name="btn_quit" text="离 开" tone="wood" x={-140} y={-268} />
      <TextButton name="btn_next" text="下一轮" size="l" x={110} y={-268} active={false} />
    </node>
  </node>
));
