/*
 * Builds the farm screen: six animal pens in two rows, a fodder corner at the bottom left, a
 * button that collects everything at once, and a floating tip. The tree supplies named nodes and
 * starting visibility, while the classes placed in it as components (FarmDialog, TankItem,
 * FodderItem, FarmTips) sit beside the nodes they belong with. Names repeat between these groups,
 * lbl_time and lbl_num for example, so a lookup by name has to start from the right group.
 */
import { type Element, Layout, prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  Hint,
  INK,
  Picture,
  PictureButton,
  Reading,
  Shade,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { FarmDialog } from '#client/src/manor/view_farm/FarmDialog.ts';
import { FarmTips } from '#client/src/manor/view_farm/FarmTips.ts';
import { FodderItem } from '#client/src/manor/view_farm/FodderItem.ts';
import { TankItem } from '#client/src/manor/view_farm/TankItem.ts';

/**
 * `public` is a reserved word in module code and cannot be a variable name, hence the rename to
 * `shared`.
 */
const { ui, public: shared } = R.common;
const { scene } = R['manor-res'];

/**
 * The lock timer and the price occupy the same spot (86, 2) above the action button, so both start
 * hidden and at most one should be shown at a time. The Skeleton gets no animation data here, just
 * the loop flag. The "click" node is an empty area of 170 by 190 around the animal, separate from
 * the button.
 */
const Tank = ({ name, x, y }: { name: string; x: number; y: number }): Element => (
  <node name={name} x={x} y={y} w={330} h={216}>
    <TankItem />
    <node name="click" w={170} h={190} x={-70} />
    <node name="animal" x={-70} y={-88}>
      <Skeleton loop />
    </node>
    <Shade name="nd_lock" w={124} h={42} x={86} y={2} active={false}>
      <Picture src={ui.clock} w={26} h={26} x={-38} />
      <Figures name="lbl_time" size={20} x={14} color={INK.white} />
    </Shade>
    <PictureButton name="btn_act" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={124} h={54} x={86} y={-50}>
      <ButtonText name="label" size={24} y={3} edge={EDGE.jade} />
    </PictureButton>
    <Picture name="nd_price" src={ui.row} w={100} h={42} x={86} y={2} active={false}>
      <Picture src={shared.items[10003]} w={30} h={30} x={-20} />
      <Figures name="lbl_gold" size={22} x={18} />
    </Picture>
    <Hint name="lbl_tips" text="饿了，想吃饲料" w={200} x={-66} y={-20} active={false} />
  </node>
);

/**
 * `place` is spread after the fixed size, so a caller can override w and h as well as set the
 * position. The label is shifted 16 to the right to leave room for the icon passed as the child.
 */
const Speed = ({ name, children, ...place }: Place & { name: string; children: Element }): Element => (
  <PictureButton name={name} face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={124} h={52} {...place}>
    {children}
    <ButtonText name="label" size={22} x={16} y={3} edge={EDGE.jade} />
  </PictureButton>
);

/**
 * The hint, the buy button and the speed-up pair share the strip around y -42 and would overlap if
 * shown together. The 3000 by 3000 mask comes before the bubble, so it lies beneath it while
 * reaching far past the 1334 by 750 screen. Inside btn_buy, Layout fits its node to the coin and
 * the price, which keeps the pair centred whatever the length of the number.
 */
const Tips = (): Element => (
  <node name="farmTips" active={false}>
    <FarmTips />
    <node name="nd_mask" w={3000} h={3000} />
    <Bubble w={300} h={164}>
      <Heading name="lbl_name" size={24} x={-30} y={54} />
      <Picture name="sp_icon" w={44} h={44} x={66} y={54} />
      <Figures name="lbl_num" size={22} x={108} y={54} />
      <Picture src={ui.clock} w={30} h={30} x={-44} y={10} />
      <Figures name="lbl_time" size={24} x={14} y={10} />
      <Reading name="lbl_hint" text="拖到饥饿的动物那里喂养" size={20} y={-40} />
      <PictureButton name="btn_buy" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={150} h={54} y={-42}>
        <node y={3} h={32}>
          <Layout resize="container" spacingX={6} />
          <Picture name="sp_gold" src={shared.items[10003]} w={32} h={32} />
          <ButtonText name="lbl_price" size={25} edge={EDGE.jade} />
        </node>
      </PictureButton>
      <node name="panel_speed" y={-42}>
        <Speed name="btn_video" x={-68}>
          <Picture src={ui.sign_play} w={28} h={28} x={-34} y={3} />
        </Speed>
        <Speed name="btn_gold" x={68}>
          <Picture src={shared.items[10003]} w={32} h={32} x={-28} y={3} />
        </Speed>
      </node>
    </Bubble>
  </node>
);

/**
 * Pen i takes column i % 3 and row floor(i / 3): pen 4 gives x = (1 - 1) * 334 = 0 and y = 140 -
 * 216 = -76. Columns leave a gap of 4 between pens 330 wide, and the rows touch. Tips comes last
 * so that it is drawn over the pens and the fodder.
 */
export default prefab(() => (
  <node name="FarmDialog" w={1334} h={750}>
    <FarmDialog />
    <DialogFrame title=" " h={620}>
      <Picture src={scene.stable} y={32} />
      <node name="nd_tanks">
        {[0, 1, 2, 3, 4, 5].map((i) => (
          <Tank name={`tank${i}`} x={((i % 3) - 1) * 334} y={140 - Math.floor(i / 3) * 216} />
        ))}
      </node>
      <TextButton name="btn_harvest" text="一键收取" x={390} y={-250} w={210} />
      <node name="nd_fodder">
        <FodderItem />
        <Figures name="lbl_num" size={28} align="left" x={-416} y={-248} />
        <Picture name="sp_fodder" w={64} h={64} x={-456} y={-248} />
      </node>
      <Tips />
    </DialogFrame>
  </node>
));
