import { type Element, Layout, Mask, prefab, ScrollView, ToggleGroup, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Edge,
  EDGE,
  ListView,
  Nothing,
  Picture,
  RoundButton,
  Screen,
  Sheet,
  SideTab,
  TextButton,
  Title,
  TopRow,
} from '#client/kit/index.ts';
import { Counter } from '#client/shop/core/Counter.ts';
import { NewShopView } from '#client/shop/core/NewShopView.ts';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { CurrencyCell, ExchangeCell, ProductCell, PropCell } from '../../parts/cells.tsx';

const { texture } = R['shop-assets'].core;
const { items } = R.common.public;

/** The pages in order. The page for clothes is a prefab of its own. */
const PAGES = [
  { text: '游戏豆', icon: items[50] },
  { text: '钻石', icon: items[5] },
  { text: '道具兑换', icon: items[2] },
  { text: '购买道具', icon: items[51] },
  { text: '装扮', icon: texture.dress },
  { text: '金条', icon: items[10003] },
  { text: '纸币', icon: items[10000] },
] as const;
const TABS = { w: 214, h: 552 };
const AREA = { w: 1018, h: 536 };

/** As high as the window. */
const Tabs = (): Element => (
  <node name="comp_btnSelectScrollView" {...TABS}>
    <Widget left={24} top={160} bottom={38} />
    <ScrollView vertical horizontal={false} />
    <node name="view" {...TABS}>
      <Widget left={0} right={0} top={0} bottom={0} />
      <Mask />
      <node name="content" y={TABS.h / 2} w={TABS.w} anchorY={1}>
        <ToggleGroup />
        <Layout type="vertical" spacingY={12} resize="container" />
        {PAGES.map(({ text, icon }, index) => (
          <SideTab name={`tab${index}`} text={text} icon={icon} w={TABS.w} data={String(index)} on="onTab" />
        ))}
      </node>
    </node>
  </node>
);

const Area = ({ render, children }: { render: string; children: Element }): Element => (
  <ListView name="area" {...AREA} render={render} columns={4} gradual>
    {children}
  </ListView>
);

export default prefab(() => (
  <node name="newShopView">
    <NewShopView />
    <Picture name="nd_bg_mask" src={texture.wall} w={1334} h={750} />
    <node name="nd_main">
      <Screen>
        <node name="nd_counter" x={106} y={-51}>
          <Counter awnings={[texture.awning_4, texture.awning_5] as never} />
          <Sheet name="nd_sheet" w={1074} h={600} />
          <node name="nd_areas" y={-14}>
            <Area render="beansRender">
              <ProductCell />
            </Area>
            <Area render="diamondsRender">
              <ProductCell />
            </Area>
            <Area render="propRender">
              <ExchangeCell />
            </Area>
            <Area render="propGiftBoxRender">
              <PropCell />
            </Area>
            <node name="area" {...AREA} />
            <Area render="onRenderRechargeNormalGold">
              <CurrencyCell />
            </Area>
            <Area render="onRenderRechargeNormalMoney">
              <CurrencyCell />
            </Area>
          </node>
          <Nothing name="lbl_empty" text="暂时没有商品" />
          <Picture name="nd_awning" w={1110} h={68} y={300} />
        </node>
        <Tabs />
        <TopRow>
          <Edge left={54} top={46}>
            <RoundButton name="btn_quit" sign="back" tone="coral" size={60} />
            <Title text="商城" align="left" size={48} x={50} edge={EDGE.dark} />
            <TextButton
              name="btn_safebox"
              text="保险箱"
              icon={texture.safe}
              size="s"
              tone="jade"
              w={146}
              x={317}
              y={-1}
            />
            <TextButton name="btn_record" text="兑换记录" size="s" tone="jade" w={156} x={478} y={-1} />
          </Edge>
          <Edge right={32} top={46}>
            <MoneyBar name="nd_purse" slots={['coin', 'fuquan', 'diamond', 'money', 'goldBar']} anchorX={1} />
          </Edge>
        </TopRow>
      </Screen>
    </node>
  </node>
));
