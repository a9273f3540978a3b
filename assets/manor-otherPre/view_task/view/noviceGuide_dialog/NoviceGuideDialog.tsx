/*
 * Lays out the beginner's guide, which darkens the screen except for a hole around the thing to
 * tap. Frames, a pointing hand and the housekeeper's speech box are drawn above the dark.
 * NoviceGuideDialog on the root is left to place the hole and the pointers.
 */
import { BlockInput, Layout, Mask, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { NoviceGuideDialog } from '#client/src/manor/view_guide/NoviceGuideDialog.ts';
import { TappingHand } from '../../../../hall-coreAssets/parts/hand.tsx';

const { ui } = R.common;
const { gift } = R['activity-assets'].texture;
const ALL = { left: 0, right: 0, top: 0, bottom: 0 } as const;
/** Large enough to cover any window, wherever the hole is. */
const FAR = 6000;

/**
 * The inverted mask shows the dark sheet outside the hole's shape, so the sheet must stay a child
 * of nd_hole. It then moves with the hole: centred at x 667, it still reaches from -2333 to 3667.
 * BlockInput on the sheet takes touches meant for what lies beneath. The speech row measures 682
 * with both buttons and 450 with neither, whereas bg_guideBox is outside that layout and doesn't
 * follow its width.
 */
export default prefab(() => (
  <node name="NoviceGuideDialog" w={1334} h={750}>
    <Widget {...ALL} />
    <NoviceGuideDialog />
    <node name="nd_bg_mask" w={1334} h={750} />
    <node name="nd_main" w={1334} h={750}>
      <Widget {...ALL} />
      <node name="nd_hole">
        <Mask inverted />
        <Picture name="nd_blackBg" src={ui.pixel} w={FAR} h={FAR} color={0x0a1c24}>
          <BlockInput />
        </Picture>
      </node>
      <Picture name="nd_square" src={ui.cell_chosen} w={100} h={100} />
      <Picture name="nd_round" src={gift.guide_ring} w={160} h={160} />
      <node name="nd_target" />
      <node name="nd_guanjia" w={560} h={130}>
        <Sheet name="bg_guideBox" w={560} h={104} y={-13} />
        <node name="nd_speech" h={130}>
          <Layout type="horizontal" spacingX={12} padding={{ left: 8, right: 16 }} resize="container" />
          <Picture src={R['manor-res'].image.housekeeper.NPC_01guanjia} w={88} h={132} y={4} />
          <Reading name="lbl_guide" size={23} align="left" y={-11} w={326} h={80} />
          <TextButton name="btn_teach" text="图解" tone="jade" size="s" w={104} y={-12} />
          <TextButton name="btn_skip" text="跳过" tone="wood" size="s" w={104} y={-12} />
        </node>
      </node>
      <TappingHand name="nd_hand" />
    </node>
  </node>
));
