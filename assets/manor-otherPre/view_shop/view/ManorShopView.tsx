/*
 * Lays out the market: the merchant on the left, a grid of boxes on the right and the restocking
 * controls below. ManorShopMerchant has the left panel to itself, while ManorShopView drives the
 * rest and receives the crate pictures. A box holds its goods and locked states side by side in
 * one cell, and the render callback onBoxRender goes with the grid.
 */
import { type Element, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  CloseButton,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Reading,
  Ribbon,
  Shade,
  Sheet,
  Tag,
} from '#client/kit/index.ts';
import { ManorShopMerchant } from '#client/src/manor/view_shop/ManorShopMerchant.ts';
import { ManorShopView } from '#client/src/manor/view_shop/ManorShopView.ts';
import { PriceButton } from '../../parts/price.tsx';

/**
 * The name public is reserved in modules, so it can't be a variable and is renamed here.
 */
const { ui, public: shared } = R.common;
const { scene, work } = R['manor-res'];

/**
 * The nd_hired tag and the nd_coupon sheet share the foot of the panel at y -236. Both start
 * hidden, and showing them together would overlap them.
 */
const Merchant = (): Element => (
  <node name="merchant" x={-438} y={-6} w={290} h={560}>
    <ManorShopMerchant />
    <Sheet tone="amber" w={290} h={560} />
    <Picture src={ui.rays} w={290} h={290} y={-40} opacity={150} />
    <Picture src={work.merchant} w={224} h={336} y={-46} />
    <Picture src={ui.bubble_down} w={236} h={110} y={186} />
    <Reading name="lbl_bubble" size={24} w={200} h={70} y={187} />
    <node name="nd_hired" y={-236} active={false}>
      <Tag text="" tone="jade" w={190} />
      <Note name="label" size={18} color={INK.white} w={180} />
    </node>
    <Sheet name="nd_coupon" w={216} h={54} y={-236} active={false}>
      <Heading size={22} x={76} w={56} color={INK.gold} />
      <Picture src={shared.items[14002]} w={40} h={40} x={-78} />
      <Note text="商品搜索券" size={18} bold x={-4} w={100} />
    </Sheet>
  </node>
);

/**
 * The cell has two faces, nd_goods and nd_locked, and starts on goods; switching means hiding one
 * and showing the other. The sold-out mark belongs to the goods face, so it disappears along with
 * it. The bare Sprite on the cell has no picture here and lies behind both faces.
 */
const Box = (): Element => (
  <node w={186} h={216}>
    <Sprite />
    <node name="nd_goods">
      <Picture name="icon" w={78} h={78} y={28} />
      <Note name="lbl_name" size={18} bold y={76} w={154} h={24} />
      <Shade name="nd_count" w={56} h={28} x={50} y={6} />
      <Figures name="lbl_count" size={18} x={50} y={6} w={50} color={INK.white} />
      <PriceButton name="btn_buy" y={-56} />
      <Heading
        name="nd_sold"
        text="已售罄"
        size={28}
        color={INK.gain}
        edge={INK.white}
        y={30}
        angle={10}
        active={false}
      />
    </node>
    <node name="nd_locked" active={false}>
      <Picture src={ui.sign_lock} color={INK.faint} w={48} h={48} y={46} />
      <Heading text="购买新盒子" size={22} y={-6} w={150} color={INK.soft} />
      <PriceButton name="btn_unlock" tone="jade" y={-56} />
    </node>
  </node>
);

/**
 * The frame's own close button is off because the awning and ribbon take the top edge; a separate
 * one is placed at the corner, after them, to stay on top. Four columns take 4 * 186 + 3 * 10 =
 * 774 of 840, and two rows take 2 * 216 + 10 = 442 of 448. The paid and the video restock buttons
 * overlap, with right edges at 415 and 416, so show one at a time. The casts to never switch off
 * type checking for the crate pictures.
 */
export default prefab(() => (
  <node name="ManorShopView">
    <ManorShopView
      crates={[scene.crate_coral, scene.crate_jade, scene.crate_amber, scene.crate_sky] as never}
      place={scene.crate_none as never}
    />
    <DialogFrame w={1200} h={640} close={false}>
      <Merchant />
      <Picture src={scene.awning} w={860} h={72} x={148} y={276} />
      <Ribbon text="市集" y={318} />
      <CloseButton x={590} y={308} />
      <ListView name="list" w={840} h={448} x={148} y={6} columns={4} gap={10} render="onBoxRender">
        <Box />
      </ListView>
      <node x={148} y={-258}>
        <Note text="新供货" size={22} x={-350} w={90} />
        <Heading name="lbl_time" size={26} x={-226} w={150} color={INK.gain} />
        <Note name="lbl_videos" size={20} x={150} w={140} />
        <PictureButton name="btn_refresh" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={230} h={54} x={300}>
          <ButtonText name="label" size={24} x={76} y={3} w={60} edge={EDGE.jade} />
          <Picture src={shared.items[10003]} w={34} h={34} x={34} y={3} />
          <ButtonText name="caption" text="重新进货" size={24} x={-42} y={3} w={120} edge={EDGE.jade} />
        </PictureButton>
        <PictureButton
          name="btn_video"
          face={ui.btn_jade_s}
          down={ui.btn_jade_s_down}
          w={200}
          h={54}
          x={316}
          active={false}
        >
          <Picture src={ui.sign_play} w={32} h={32} x={-66} y={3} />
          <ButtonText text="免费进货" size={25} edge={EDGE.jade} x={18} y={3} w={130} />
        </PictureButton>
      </node>
    </DialogFrame>
  </node>
));
