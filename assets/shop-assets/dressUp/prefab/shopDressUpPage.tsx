import { type Element, Layout, prefab, ToggleGroup, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DressHolder,
  Figures,
  Flag,
  Heading,
  INK,
  ListPrice,
  ListView,
  Note,
  Picture,
  Sheet,
  Tab,
  TextButton,
} from '#client/kit/index.ts';
import { ShopDressUpItem } from '#client/shop/dressUp/ShopDressUpItem.ts';
import { ShopDressUpPage } from '#client/shop/dressUp/ShopDressUpPage.ts';

const { ui, public: shared } = R.common;

const Cell = (): Element => (
  <Sheet w={232} h={216}>
    <ShopDressUpItem />
    <Picture src={R['shop-assets'].core.texture.shelf} w={216} h={112} y={44} />
    <DressHolder name="node_skin" y={46} />
    <Note name="lab_name" size={20} bold color={INK.main} y={-28} w={210} h={26} />
    <TextButton name="btn_buy" tone="jade" size="s" w={170} y={-72}>
      <node y={3} h={34}>
        <Layout spacingX={4} resize="container" />
        <Picture src={shared.items[5]} w={30} h={30} />
        <Figures name="price" size={24} color={INK.white} />
      </node>
    </TextButton>
    <Note name="owned" text="已拥有" size={22} bold color={INK.good} y={-72} />
    <Flag name="nd_discount" x={-84} y={76} />
    <ListPrice name="original_price" size={18} bold align="right" x={102} y={86} color={INK.soft} />
    <Picture name="sellect_Item" src={ui.cell_chosen} w={234} h={218} active={false} />
  </Sheet>
);

const KINDS = [
  { text: '头像框', kind: 1 },
  { text: '气 泡', kind: 3 },
  { text: '闹 钟', kind: 2 },
] as const;

export default prefab(() => (
  <node name="shopDressUpPage" w={1018} h={536}>
    <Widget top={0} bottom={0} />
    <ShopDressUpPage />
    <node name="node_title" x={-505} anchorX={0}>
      <Widget top={28} />
      <ToggleGroup />
      <Layout spacingX={6} resize="container" />
      {KINDS.map(({ text, kind }, index) => (
        <Tab text={text} data={String(kind)} on="onKind" checked={index === 0} />
      ))}
    </node>
    <ListView name="list" w={724} h={478} x={-147} edges={{ top: 58, bottom: 0 }} columns={3} render="dressUpRender">
      <Cell />
    </ListView>
    <Sheet name="nd_card" w={268} h={520} x={371}>
      <Widget top={12} bottom={4} />
      <node name="node_details">
        <Picture src={ui.rays} w={256} h={256} y={126} opacity={90} />
        <Picture name="node_head" w={100} h={100} y={126} />
        <DressHolder name="nd_preview" y={126} />
        <Figures name="lab_clock" text="23" size={34} y={122} />
        <Heading name="lab_title" y={-10} w={244} h={40} />
        <Note name="lab_des" size={19} y={-74} w={236} h={80} />
        <Picture name="price_bg" src={ui.tag_coral} w={112} h={28} y={-142}>
          <ListPrice name="label" size={18} bold color={INK.white} />
        </Picture>
        <TextButton name="btn_purchase" w={200} y={-200}>
          <node y={4} h={44}>
            <Layout spacingX={6} resize="container" />
            <Picture src={shared.items[5]} w={38} h={38} />
            <Figures name="lab_price" size={32} color={INK.white} />
          </node>
        </TextButton>
        <Note name="nd_have" text="已拥有" size={26} bold color={INK.good} y={-200} />
      </node>
    </Sheet>
  </node>
));
