/*
 * Lays out the exchange dialog: a strip of tabs that scrolls sideways above a column for the pack
 * rows. The tab strip holds one tab as laid out here, and the column nd_prop starts empty. The row
 * prefab is handed to BloodPackDialog through item_preb, and the layouts resize to whatever
 * children they get.
 */
import { Layout, Mask, prefab, ScrollView } from '#engine';
import { BloodPackDialog } from '#client/activity/bloodPack/BloodPackDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, EDGE, Note, Picture, Well } from '#client/kit/index.ts';

const { ui } = R.common;
const { bloodPackItem } = R['activity-assets'].bloodPack;

/**
 * Content and btn_selectArea both resize, so the scrollable width follows the tabs, while the mask
 * cuts them off at 980. Each tab carries its label twice, once on the plain face and once inside
 * the hidden select_bg, so a new caption has to be set on both lbl_normal and lbl_select.
 */
export default prefab(() => (
  <node name="bloodPackDialog">
    <BloodPackDialog item_preb={bloodPackItem} />
    <DialogFrame title="血流币兑换">
      <Note text="血流币只能在血流场使用，不能换回游戏豆" size={21} y={222} />
      <Well w={1000} h={400} y={-58} />
      <node name="scroll" w={980} h={60} y={176}>
        <ScrollView horizontal vertical={false} />
        <node name="view" w={980} h={60}>
          <Mask />
          <node name="content" h={60}>
            <Layout resize="container" />
            <node name="btn_selectArea" h={52}>
              <Layout resize="container" spacingX={6} />
              <Picture src={ui.tab_off} w={156} h={52}>
                <ButtonText name="lbl_normal" text="初级场" size={25} edge={null} color={EDGE.wood} y={-2} />
                <Picture name="select_bg" src={ui.tab_on} w={156} h={52} active={false}>
                  <ButtonText name="lbl_select" text="初级场" size={25} edge={null} color={0x6b3410} />
                </Picture>
              </Picture>
            </node>
          </node>
        </node>
      </node>
      <node name="nd_prop" y={-58} w={980}>
        <Layout type="vertical" resize="container" spacingY={10} />
      </node>
    </DialogFrame>
  </node>
));
