/*
 * Builds the backpack dialog, with tabs and a grid of items on the left and the details of an item
 * on the right. The grid cell is a RewardCell carrying PackItem, and the details panel is a fixed
 * set of blank labels to be filled at run time.
 */
import { prefab, RichText } from '#engine';
import { PackDialog } from '#client/hall/packDialog/PackDialog.ts';
import { PackItem } from '#client/hall/packDialog/PackItem.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  RewardCell,
  SectionTitle,
  Sheet,
  Tabs,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const TABS = ['全部', '道具', '奖劵', '礼盒', '碎片'];

/**
 * Five cells of 117 with four gaps of 12 take 633 of the 636 width, so a larger cell would not
 * fit. The description hangs from its top left corner at -22 and grows down; four lines of 28
 * reach -134, just above the time line at -140. The price row shares that line and starts hidden.
 */
export default prefab(() => (
  <node name="PackDialog">
    <PackDialog />
    <DialogFrame title="背 包">
      <Well w={660} h={440} x={-166} y={-34} />
      <ListView name="list" w={636} h={420} x={-166} y={-34} columns={5} gap={12} render="onItemRender">
        <RewardCell name="cell" size={117} chosen={false}>
          <PackItem />
        </RewardCell>
      </ListView>
      <Tabs name="tabs" items={TABS} w={126} on="onTab" x={-490} y={212} anchorX={0} />
      <Sheet w={318} h={484} x={340} y={-12}>
        <node name="nd_details">
          <Picture name="sp_item" w={130} h={130} y={150} />
          <Heading name="lbl_name" y={64} w={280} h={40} />
          <Note name="lbl_owned" y={30} size={20} />
          <SectionTitle text="道具详情:" x={-138} y={-4} />
          <node y={-22} anchorY={1} x={-138} anchorX={0}>
            <node name="rtx_text" anchorX={0} anchorY={1}>
              <RichText fontSize={20} lineHeight={28} maxWidth={276} />
            </node>
          </node>
          <node name="rtx_time" y={-140}>
            <RichText fontSize={20} />
          </node>
          <node name="nd_price" y={-140} active={false}>
            <Note text="出售单价:" size={20} x={-44} />
            <Picture name="sp_currency" w={34} h={34} x={26} />
            <Figures name="lbl_price" x={48} align="left" color={INK.gold} />
          </node>
          <TextButton name="btn_use" text="使 用" y={-194} />
        </node>
      </Sheet>
    </DialogFrame>
  </node>
));
