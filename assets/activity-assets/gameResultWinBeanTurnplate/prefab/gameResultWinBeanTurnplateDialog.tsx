/*
 * Lays out the wheel that multiplies the beans won in a game, with the shared Wheel part on the
 * left and a draw panel on the right. The component receives three bean pictures in the order 07,
 * 05, 03, cast to never, so the compiler does not check them.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameResultWinBeanTurnplateDialog } from '#client/hall/turnplate/GameResultWinBeanTurnplateDialog.ts';
import { DialogFrame, Figures, Heading, INK, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import { Wheel } from '../../parts/wheel.tsx';

const { gift } = R['activity-assets'].texture;
const { prop } = R.common.public.texture;

/**
 * nd_video and nd_price occupy the same line under the draw button and both start inactive, so
 * neither the free count nor the diamond price shows until one is activated. Activating both would
 * overlap them.
 */
export default prefab(() => (
  <node name="gameResultWinBeanTurnplateDialog">
    <GameResultWinBeanTurnplateDialog pictures={[prop.icon_beans07, prop.icon_beans05, prop.icon_beans03] as never} />
    <DialogFrame title="豆子翻倍转盘" help="btn_rules" w={860} h={590}>
      <Wheel x={-150} y={-24} />
      <Sheet w={268} h={420} x={250} y={-24}>
        <Heading text="赢豆再翻倍" size={32} y={160} />
        <Picture src={prop.icon_beans07} w={130} h={130} y={66} />
        <Note text="转出的倍数乘以本局赢豆" size={19} y={-24} w={240} />
        <TextButton name="btn_draw" text="抽 奖" w={210} y={-84} />
        <node name="nd_video" y={-150} active={false}>
          <Picture src={gift.video} w={34} h={34} x={-70} />
          <Note text="免费次数" size={20} x={-4} />
          <Figures name="lbl_tvCount" text="0" size={28} color={INK.gold} x={66} />
        </node>
        <node name="nd_price" y={-150} active={false}>
          <Picture src={prop.icon_diamonds01} w={36} h={36} x={-34} />
          <Figures name="lbl_drawPrice" text="0" size={28} color={INK.gold} x={20} />
        </node>
      </Sheet>
    </DialogFrame>
  </node>
));
