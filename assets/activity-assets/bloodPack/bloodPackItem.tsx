/*
 * Lays out one row of the exchange dialog, with a purse picture, a title, a note and a buy button
 * that shows the price.
 */
import { Layout, prefab } from '#engine';
import { BloodPackItem } from '#client/activity/bloodPack/BloodPackItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, Heading, INK, Note, Picture, Row, TextButton } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;
const { prize } = R['activity-assets'].texture;

/**
 * The purse pictures go in as copper, silver, gold, so index 0 is copper and index 2 is gold. The
 * picture img_box and the title, note and price texts start blank and need filling before the row
 * is shown. The rays come before img_box so that they stay behind it.
 */
export default prefab(() => (
  <Row name="bloodPackItem" w={976} h={116}>
    <BloodPackItem img_boxArray={[prize.purse_copper_open, prize.purse_silver_open, prize.purse_gold_open]} />
    <Picture src={ui.rays} w={108} h={108} x={-412} opacity={150} />
    <Picture name="img_box" w={104} h={104} x={-412} />
    <Picture src={shared.items[119]} w={44} h={44} x={-318} y={18} />
    <Heading name="text_title" size={32} align="left" x={-288} y={18} color={INK.gain} />
    <Note name="text_times" size={20} align="left" x={-336} y={-26} />
    <TextButton name="btn_buy" w={230} x={350} limit={1000}>
      <node h={40} y={4}>
        <Layout resize="container" spacingX={6} />
        <Picture src={shared.items[50]} w={40} h={40} />
        <Figures name="text_price" size={30} color={INK.white} edge={EDGE.amber} />
      </node>
    </TextButton>
  </Row>
));
