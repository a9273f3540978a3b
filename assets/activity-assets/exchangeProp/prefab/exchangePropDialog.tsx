/*
 * Builds the prop exchange dialog as a prefab: a root node carrying the ExchangePropDialog
 * component, with two offer rows and a pair of action buttons in a frame. Offer supplies the fixed
 * layout of a row, and its icon, reward label and price are declared without content.
 */
import { type Element, Layout, prefab } from '#engine';
import { ExchangePropDialog } from '#client/activity/exchangeProp/ExchangePropDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, EDGE, Figures, Heading, INK, Picture, Row, TextButton } from '#client/kit/index.ts';

const { public: shared } = R.common;
const { items } = shared;

/**
 * The face node's layout packs word, currency picture and price side by side, so the group resizes
 * with the length of the price.
 */
const Offer = ({ name }: { name: string }): Element => (
  <Row name={name} w={620} h={110}>
    <Picture name="icon" w={80} h={80} x={-240} />
    <Heading name="reward_label" size={27} align="left" x={-180} w={220} />
    <TextButton name="btn_get" w={210} x={186}>
      <node name="face" h={40} y={4}>
        <Layout resize="container" spacingX={5} />
        <Heading text="兑换" size={28} color={INK.white} edge={EDGE.amber} />
        <Picture src={items[2]} w={38} h={38} />
        <Figures name="price" size={27} color={INK.white} edge={EDGE.amber} />
      </node>
    </TextButton>
  </Row>
);

/**
 * The sprites go in as 51, 53, 52, which is not numeric order, so keep the sequence when editing.
 */
export default prefab(() => (
  <node name="exchangePropDialog">
    <ExchangePropDialog exchangeItemspf={[items[51], items[53], items[52]]} />
    <DialogFrame title="兑换道具" w={720} h={480}>
      <node name="rows">
        <Layout type="vertical" resize="container" spacingY={14} />
        <Offer name="item_01" />
        <Offer name="item_02" />
      </node>
      <node y={-164} h={72}>
        <Layout resize="container" spacingX={24} />
        <TextButton name="btn_share" text="分享领 5 个" tone="jade" w={250} />
        <TextButton name="btn_toVip" text="免费使用" tone="jade" w={210} />
      </node>
    </DialogFrame>
  </node>
));
