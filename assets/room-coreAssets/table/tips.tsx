import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { INK, Note, Picture, TextButton } from '#client/kit/index.ts';
import { Layer } from './layer.tsx';

/** Lines that come and go: the price of the hand, members who enter. */
export const GameTips = (): Element => (
  <Layer name="layer_gameTips">
    <Picture name="nd_bgTips" src={R.common.ui.shade} w={280} h={70} active={false}>
      <Note name="lbl_ticket" size={19} color={INK.white} y={15} />
      <Note name="lbl_cap" size={19} color={INK.white} y={-15} />
    </Picture>
  </Layer>
);

/** Shown while the server looks for players. */
export const MatchTips = (): Element => (
  <>
    <node name="node_matchTips" y={40} active={false} />
    <TextButton name="btn_cancelRoom" tone="wood" text="取消匹配" y={-50} active={false} />
  </>
);
