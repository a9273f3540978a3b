import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, INK, Note, Picture } from '#client/kit/index.ts';
import { BonusBubbles } from '#client/room/main/result/BonusBubbles.ts';

const { ui } = R.common;

/** Explanations of the bonus icons, above everything else. */
export const Bubbles = (): Element => (
  <node>
    <BonusBubbles bubble_bg_spf={[ui.sheet_amber, ui.sheet_sky]} />
    <node name="node_bubble" active={false}>
      <Picture name="bg" src={ui.sheet_amber} w={200} h={60} />
      <Note name="label" size={20} bold w={300} anchorX={0.5} />
    </node>
    <node name="node_bubble_limit" active={false}>
      <Bubble w={220} h={30}>
        <Note name="label" size={19} bold color={INK.main} />
      </Bubble>
    </node>
  </node>
);
