/*
 * Lays out one revival pack as an upright card: title, purse picture over rays, coin amount,
 * discount flag and a buy button with the price. The named texts and img_box are the parts that
 * change from pack to pack.
 */
import { Layout, prefab } from '#engine';
import { BloodRevivalPackItem } from '#client/activity/bloodRevivalPack/BloodRevivalPackItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, Flag, Heading, INK, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;
const { prize } = R['activity-assets'].texture;

/**
 * The flag and its discount text share one node, so they move or hide together. In the button, the
 * coin picture and the price sit in a layout that resizes, which keeps the pair centred however
 * long the price is. The title has a default text, while amount, discount and price start blank.
 */
export default prefab(() => (
  <Sheet name="bloodRevivalPackItem" w={270} h={340}>
    <BloodRevivalPackItem img_boxArray={[prize.purse_copper_open, prize.purse_silver_open, prize.purse_gold_open]} />
    <Heading name="text_title" text="复活" size={30} y={136} />
    <Note text="重生再战" size={18} y={104} />
    <Picture src={ui.rays} w={166} h={166} y={26} opacity={160} />
    <Picture name="img_box" w={126} h={126} y={26} />
    <Heading name="text_coinNum" size={28} y={-58} color={INK.gain} w={240} />
    <node x={-102} y={126}>
      <Flag tone="coral" w={66} />
      <Heading name="text_discount" size={20} color={INK.white} y={3} />
    </node>
    <TextButton name="btn_buy" w={200} y={-122} limit={1000}>
      <node h={40} y={4}>
        <Layout resize="container" spacingX={6} />
        <Picture src={shared.items[5]} w={40} h={40} />
        <Figures name="text_price" size={30} color={INK.white} edge={EDGE.amber} />
      </node>
    </TextButton>
  </Sheet>
));
