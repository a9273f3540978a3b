/*
 * Lays out the first-charge gift dialog, with artwork on the left and the day tabs, reward list
 * and action buttons on the right. The tabs report through onDay and the list fills its Goods
 * template through onRewardRender, both given as strings, so renaming a handler means changing it
 * here too.
 */
import { Layout, prefab, ToggleGroup } from '#engine';
import { VizManorFirstChargeDialog } from '#client/activity/firstChargeDialog/VizManorFirstChargeDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Flag,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  RedDot,
  RoundButton,
  Tab,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { Goods } from '../../parts/goods.tsx';

const { ui, doll } = R.common;

/**
 * Each tab carries its zero-based index as a string, so the third is day2 with data "2". Three
 * tabs of 170 with gaps of 6 take 522 of the well's 590. btn_get and btn_buy share one position
 * and this tree does not choose between them.
 */
export default prefab(() => (
  <node name="vizManorFirstChargeDialog">
    <VizManorFirstChargeDialog />
    <DialogFrame title="首充礼包" w={1020} h={560}>
      <Picture src={ui.rays} w={420} h={420} x={-318} y={20} opacity={150} />
      <Picture src={doll.farmgirl_happy} w={270} h={405} x={-330} y={-26} />
      <Flag text="专属2折" w={110} x={-432} y={196} />
      <Heading text="仅需6元，豪华大礼" size={34} x={150} y={196} color={INK.gain} />
      <Note name="lbl_desc1" text="机会只有1次，免费领3天" size={21} bold x={150} y={156} />
      <node x={150} y={0}>
        <Well w={590} h={196} y={-10} />
        <node name="sv_dayTag" y={110}>
          <ToggleGroup />
          <Layout spacingX={6} resize="container" />
          {['第一天', '第二天', '第三天'].map((text, index) => (
            <Tab name={`day${index}`} text={text} w={170} data={String(index)} on="onDay">
              <RedDot x={76} y={18} />
            </Tab>
          ))}
        </node>
        <ListView name="sv_reward" render="onRewardRender" across w={566} h={176} y={-10} gap={10}>
          <Goods size={104} />
        </ListView>
      </node>
      <Note text="首充任意金额金条或现金获得数量翻倍" size={20} x={150} y={-128} />
      <TextButton name="btn_get" text="立即领取" w={240} x={150} y={-191} />
      <TextButton name="btn_buy" text="6 元" tone="coral" w={240} x={150} y={-191} />
      <RoundButton name="btn_help" sign="help" size={46} x={424} y={-191} />
    </DialogFrame>
  </node>
));
