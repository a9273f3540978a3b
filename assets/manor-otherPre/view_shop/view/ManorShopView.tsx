import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Reading,
  Sheet,
  Tag,
  Well,
} from '#client/kit/index.ts';
import { ManorShopMerchant } from '#client/src/manor/view_shop/ManorShopMerchant.ts';
import { ManorShopView } from '#client/src/manor/view_shop/ManorShopView.ts';
import { PriceButton } from '../../parts/price.tsx';

const { ui, public: shared } = R.common;
const { work } = R['manor-res'];

const Merchant = (): Element => (
  <node name="merchant" x={-380} y={-10} w={260} h={460}>
    <ManorShopMerchant />
    <Picture src={work.merchant} w={236} h={300} y={-60} />
    <Picture src={ui.bubble_down} w={236} h={110} y={160} />
    <Reading name="lbl_bubble" size={24} w={200} h={70} y={170} />
    <node name="nd_hired" y={-216} active={false}>
      <Tag text="" tone="jade" w={190} />
      <Note name="label" size={18} color={INK.white} w={180} />
    </node>
    <node name="nd_coupon" y={-216} active={false}>
      <Picture src={shared.items[14002]} w={40} h={40} x={-28} />
      <Heading size={24} x={22} w={70} />
    </node>
  </node>
);

const Box = (): Element => (
  <node w={226} h={212}>
    <Sheet w={218} h={206} />
    <node name="nd_goods">
      <Picture name="icon" w={92} h={92} y={26} />
      <Note name="lbl_name" size={20} y={84} w={200} />
      <Figures name="lbl_count" size={23} x={62} y={-12} w={80} />
      <PriceButton name="btn_buy" y={-66} />
      <node name="nd_sold" y={-66} active={false}>
        <Tag text="已售罄" tone="coral" w={110} />
      </node>
    </node>
    <node name="nd_locked" active={false}>
      <Picture src={shared.items[71]} w={84} h={84} y={30} opacity={120} />
      <Note text="购买新盒子" size={20} y={84} w={200} />
      <PriceButton name="btn_unlock" y={-66} />
    </node>
  </node>
);

export default prefab(() => (
  <node name="ManorShopView">
    <ManorShopView />
    <DialogFrame title="市集">
      <Merchant />
      <Well w={730} h={440} x={142} y={14} />
      <ListView name="list" w={706} h={424} x={142} y={14} columns={3} gap={8} render="onBoxRender">
        <Box />
      </ListView>
      <node x={142} y={-246}>
        <Note text="新供货" size={22} x={-300} w={90} />
        <Heading name="lbl_time" size={26} x={-178} w={150} />
        <Note name="lbl_videos" size={20} x={70} w={140} />
        <PictureButton name="btn_refresh" face={ui.btn_amber_m} down={ui.btn_amber_m_down} w={230} h={66} x={240}>
          <ButtonText name="label" size={26} x={76} y={4} w={60} />
          <Picture src={shared.items[10003]} w={34} h={34} x={34} y={3} />
          <ButtonText name="caption" text="重新进货" size={26} x={-42} y={4} w={120} />
        </PictureButton>
        <PictureButton name="btn_video" face={ui.btn_jade_m} down={ui.btn_jade_m_down} w={200} h={66} x={240}>
          <Picture src={ui.sign_play} w={32} h={32} x={-66} y={3} />
          <ButtonText text="免费进货" size={28} x={18} y={4} w={130} />
        </PictureButton>
      </node>
    </DialogFrame>
  </node>
));
