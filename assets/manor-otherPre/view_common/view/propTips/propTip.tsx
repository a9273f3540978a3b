/*
 * Builds the tip for an item as three panels of the same make, named prop, dress and privilege,
 * over a node that fills the screen.
 */
import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { propTip as PropTip } from '#client/src/manor/core/tips/propTip.ts';

const W = 380;
/**
 * Margin inside a panel; the texts are 380 - 2 * 28 = 324 wide.
 */
const EDGE = 28;

/**
 * The height of 160 is just a start, since the layout resizes the panel to its contents. With
 * anchorY 0 the bottom edge stays put and the panel grows upwards.
 */
const Panel = ({ name }: { name: string }): Element => (
  <Picture name={name} src={R.common.ui.sheet} w={W} h={160} anchorY={0} active={false}>
    <Layout type="vertical" spacingY={10} padding={{ top: EDGE - 6, bottom: EDGE }} resize="container" />
    <Heading name="lbl_name" size={26} w={W - 2 * EDGE} />
    <Reading name="lbl_desc" size={20} w={W - 2 * EDGE} />
    <TextButton name="btn_check" text="查 看" size="s" />
  </Picture>
);

/**
 * The panels start hidden and are told apart by name. They come after `mask`, so they are drawn
 * over it.
 */
export default prefab(() => (
  <node name="propTip" w={1334} h={750}>
    <PropTip />
    <node name="mask">
      <Widget left={0} right={0} top={0} bottom={0} />
    </node>
    {['prop', 'dress', 'privilege'].map((name) => (
      <Panel name={name} />
    ))}
  </node>
));
