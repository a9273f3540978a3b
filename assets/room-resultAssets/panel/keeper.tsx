import { type Element, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, Figures, INK, Note, Picture, RoundButton, TextButton } from '#client/kit/index.ts';
import { ResultConWinCrl } from '#client/room/main/result/act/continueWin/ResultConWinCrl.ts';

/** As wide as the column of the doll. */
const W = 190;
const H = 128;
const RULES = '说明: 剩余次数为单个连胜周期可使用连胜令的次数。连胜数重置为1连胜时，表示连胜周期已结束。';

const Counted = ({ x, y, w = 0 }: { x: number; y: number; w?: number }): Element => (
  <node name="rtx_surplusCount" x={x} y={y} anchorX={0}>
    <RichText fontSize={w ? 18 : 20} lineHeight={21} maxWidth={w} />
  </node>
);

/** The streak-keeper offer, which slides in from the left after a loss. Its right end is at (0, 0). */
export const Keeper = (): Element => (
  <node name="comp_resultConWinCrl" active={false} anchorX={1} w={W} h={H}>
    <ResultConWinCrl />
    <Picture name="nd_bg_conWin" src={R.common.ui.sheet_amber} w={W + 40} h={H} x={20 - W / 2 - 40} active={false} />
    <node name="nd_useArea" x={-W / 2} active={false}>
      <Picture src={R.common.public.texture.prop.icon_streak} w={48} h={48} x={-64} y={33} />
      <Note text="使用连胜令" size={20} bold color={INK.main} align="left" x={-36} y={45} />
      <Counted x={-36} y={20} />
      <TextButton name="btn_conWinUse" text="保连胜" tone="coral" size="s" w={164} y={-30} />
    </node>
    <node name="nd_tipsArea" x={-W / 2} active={false}>
      <Figures name="lbl_conWinCount" size={34} color={INK.gain} edge={INK.white} x={-68} y={38} w={42} />
      <Note
        text="连胜！冲击属于你的最高连胜"
        size={18}
        bold
        color={INK.main}
        align="left"
        x={-44}
        y={38}
        w={132}
        h={46}
      />
      <Counted x={-86} y={-24} w={138} />
      <RoundButton name="btn_question" sign="help" tone="amber" size={34} x={72} y={-40} />
    </node>
    <node name="nd_tipsBubble" active={false}>
      <Bubble w={330} h={104}>
        <Note text={RULES} size={18} color={INK.main} w={310} align="left" anchorX={0.5} />
      </Bubble>
    </node>
  </node>
);
