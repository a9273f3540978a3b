import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, Figures, Note, Picture } from '#client/kit/index.ts';

const { session_light } = R['hall-coreAssets'].texture;

/** A room level, filled by its component `view`. The card is 240 by 400, the light around it 264 by 424. */
export const LevelCard = ({ name, view }: { name: string; view: Element }): Element => (
  <node name={name} w={264} h={424}>
    <Button tween_transition scale_min={0.97} scale_max={1.02} />
    {view}
    <Picture name="bg" w={240} h={400} />
    <Picture name="sp_guest" y={58} w={222} h={266} />
    <Picture name="lbl_sessionName" y={154} />
    <Picture name="bg_baseScore" src={R.common.ui.pixel} w={192} h={36} y={-156} opacity={0} />
    <Figures name="label_bet" x={-12} y={-107} size={46} />
    <Note name="icon_bet" text="/分" size={21} bold y={-114} anchorX={0} />
    <Picture name="icon_bean" src={R.common.public.items['50']} x={-76} y={-156} w={28} h={28} />
    <Figures name="label_enterBase" x={12} y={-156} size={21} w={140} />
    <Picture name="bg_score" src={R.common.ui.flag_coral} w={130} h={34} x={-58} y={106}>
      <ButtonText text="头衔分" size={19} x={-29} y={3} edge={null} />
      <ButtonText size={19} x={28} y={3} edge={null} />
    </Picture>
    <Picture name="select_light" src={session_light} w={264} h={424} active={false} />
  </node>
);
