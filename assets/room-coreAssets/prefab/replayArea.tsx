import { BlockInput, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, RoundButton, TextButton } from '#client/kit/index.ts';
import { ReplayControl } from '#client/room/main/replay/ReplayControl.ts';
import { Layer } from '../table/layer.tsx';

const BUTTONS = -165;

/** The replay controls, at the foot of the table. */
export default prefab(() => (
  <Layer name="replayArea" active={false}>
    <ReplayControl />
    <node w={590} h={68}>
      <Widget bottom={4} centerX={100} />
      <Picture src={R.common.ui.shade} w={590} h={68}>
        <BlockInput />
      </Picture>
      <RoundButton name="btnSub" sign="back" tone="sky" x={BUTTONS - 80} />
      <RoundButton name="btnPlay" sign="play" tone="amber" x={BUTTONS} active={false} />
      <RoundButton name="btnPause" sign="pause" tone="amber" x={BUTTONS} />
      <RoundButton name="btnAdd" sign="next" tone="sky" x={BUTTONS + 80} />
      <Note name="label_currstate" size={19} color={INK.white} x={20} y={14} w={220} h={26} />
      <node x={20} y={-14}>
        <Layout spacingX={5} resize="container" />
        <Note text="第" size={18} color={INK.cream} />
        <Figures name="label_outindex" size={20} color={0xffd978} />
        <Note text="/" size={18} color={INK.cream} />
        <Figures name="Label_total" size={20} color={0xffd978} />
        <Note text="手" size={18} color={INK.cream} />
      </node>
      <TextButton name="btnExit" text="退出" size="s" tone="wood" x={208} />
    </node>
  </Layer>
));
