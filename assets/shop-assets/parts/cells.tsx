import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { INK, Flag, Note, Picture, Tag } from '#client/kit/index.ts';
import { ExchangeItem } from '#client/shop/cells/ExchangeItem.ts';
import { ManorRechargeViewNormalNew } from '#client/shop/cells/ManorRechargeViewNormalNew.ts';
import { NewShopItem } from '#client/shop/cells/NewShopItem.ts';
import { PropItem } from '#client/shop/cells/PropItem.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';
import { Amount, Card, CardName } from './card.tsx';

const { ui } = R.common;

export const ProductCell = (): Element => (
  <Card
    item={<NewShopItem />}
    price="diamond"
    flags={
      <>
        <Flag name="fristDouble_node" text="首充" x={-84} y={92} />
        <Flag name="tipsbg" x={-84} y={92} />
      </>
    }
  >
    <Amount amount="description_node" unit="descriptionTxt_node" />
    <node y={-52} h={26}>
      <Layout resize="container" spacingX={6} />
      <Note name="give_label" size={18} bold color={INK.gain} />
      <Tag name="nd_iconDouble" text="首次双倍" tone="coral" w={86} />
    </node>
    <Bonus name="tags" y={7} />
  </Card>
);

export const PropCell = (): Element => (
  <Card item={<PropItem />} price="diamond">
    <CardName name="lab_name" />
    <Note name="lbl_write" size={18} y={-50} w={212} h={22} />
  </Card>
);

export const ExchangeCell = (): Element => (
  <Card item={<ExchangeItem />} price="btnIcon">
    <CardName name="description_label" />
    <Note name="stock" size={18} y={-50} w={212} h={22} color={INK.gain} />
    <Picture name="btn_mask" src={ui.btn_off_s} w={180} h={50} y={-93}>
      <Note text="今日已兑完" size={21} bold color={INK.white} y={3} />
    </Picture>
  </Card>
);

export const CurrencyCell = (): Element => (
  <Card item={<ManorRechargeViewNormalNew />} price="diamond">
    <Amount amount="ltxt_currencyNums" unit="ltxt_currencyNum2" />
  </Card>
);
