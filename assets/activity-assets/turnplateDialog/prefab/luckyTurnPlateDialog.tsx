/*
 * Builds the lucky wheel screen, with the wheel on the left and a panel on the right for the
 * remaining draws, the draw button and the rules button. It uses no `DialogFrame`, so the root
 * node sets its own size.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { LuckyTurnplateDialog } from '#client/hall/turnplate/LuckyTurnplateDialog.ts';
import { Figures, Heading, INK, Note, Picture, RoundButton, Sheet, TextButton } from '#client/kit/index.ts';
import { Wheel } from '../../parts/wheel.tsx';

const { gift } = R['activity-assets'].texture;
const { prop } = R.common.public.texture;

/**
 * The pictures reach the component as a bare array, so a picture is known there only by its index.
 * Keep the order when adding one. The `as never` cast switches off type checking for this
 * property.
 */
const PICTURES = [
  prop.icon_beans01,
  prop.icon_beans02,
  prop.icon_beans03,
  prop.icon_beans04,
  prop.icon_beans05,
  prop.icon_fuquan,
  prop.icon_record,
];

export default prefab(() => (
  <node name="luckyTurnPlateDialog" w={790} h={486}>
    <LuckyTurnplateDialog pictures={PICTURES as never} />
    <Wheel x={-158} />
    <Sheet w={268} h={440} x={248}>
      <Heading text="幸运转盘" size={32} y={178} />
      <RoundButton name="btn_rules" sign="help" size={40} x={104} y={180} />
      <Picture src={gift.wheel} w={104} h={104} y={96} />
      <Note text="今日剩余次数" size={20} y={18} />
      <Figures name="lbl_count" size={52} color={INK.gold} y={-26} />
      <TextButton name="btn_draw" text="抽 奖" w={210} y={-102}>
        <Picture name="nd_video" src={gift.video} w={34} h={34} x={-72} y={4} active={false} />
      </TextButton>
      <Note name="lbl_tips" size={18} y={-176} w={240} h={48} />
    </Sheet>
  </node>
));
