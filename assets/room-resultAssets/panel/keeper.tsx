import { type Element, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, Figures, INK, Note, Picture, RoundButton, TextButton } from '#client/kit/index.ts';
import { ResultConWinCrl } from '#client/room/main/result/act/continueWin/ResultConWinCrl.ts';

const W = 300;
const H = 92;
const RULES = '说明: 剩余次数为单个连胜周期可使用连胜令的次数。连胜数重置为1连胜时，表示连胜周期已结束。';

const Counted = ({ x, y, w = 0 }: { x: number; y: number; w?: number }): Element => (
  <node name="rtx_surplusCount" x={x} y={y} anchorX={0}>
    <RichText fontSize={w ? 18 : 20} maxWidth={w} />
  </node>
);

/** Slides in from the left edge after a loss; (0, 0) is its right end. */
export const Keeper = (): Element => (
  <node name="comp_resultConWinCrl" active={false} anchorX={1} w={W} h={H}>
    <ResultConWinCrl />
    <Picture name="nd_bg_conWin" src={R.common.ui.sheet_amber} w={W + 40} h={H} x={20 - W / 2 - 40} active={false} />
    <node name="nd_useArea" x={-W / 2} active={false}>
      <Picture src={R.common.public.texture.prop.icon_streak} w={58} h={58} x={-114} y={2} />
      <Note text="使用连胜令" size={20} bold color={INK.main} align="left" x={-80} y={16} />
      <Counted x={-80} y={-14} />
      <TextButton name="btn_conWinUse" text="保连胜" tone="coral" size="s" w={104} x={88} y={0} />
    </node>
    <node name="nd_tipsArea" x={-W / 2} active={false}>
      <node name="nd_txt_layout" y={24}>
        <Figures name="lbl_conWinCount" size={34} color={INK.gain} edge={INK.white} x={-121} w={56} />
        <Note text="连胜！冲击属于你的最高连胜" size={18} bold color={INK.main} align="left" x={-92} w={238} h={24} />
      </node>
      <Counted x={-134} y={-16} w={220} />
      <RoundButton name="btn_question" sign="help" tone="amber" size={36} x={112} y={-16} />
    </node>
    <node name="nd_tipsBubble" active={false}>
      <Bubble w={330} h={104}>
        <Note text={RULES} size={18} color={INK.main} w={310} align="left" anchorX={0.5} />
      </Bubble>
    </node>
  </node>
);
