/*
 * Lays out the free VIP trial dialog: artwork and validity on the left, a list of text lines on
 * the right and a claim button below. Each line is made from one row template through onLine.
 */
import { prefab, RichText } from '#engine';
import { freeVipActDialog as FreeVipActDialog } from '#client/activity/freeVip/freeVipActDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, INK, ListView, Note, Picture, Reading, TextButton, Well } from '#client/kit/index.ts';

const { ui, member } = R.common;

/**
 * The text node is anchored at its left edge, so lines of different length start together beside
 * the check mark. Four rows need 4 * 48 + 3 * 6 = 210 of the list's 224, and a fifth goes beyond
 * it.
 */
export default prefab(() => (
  <node name="freeVipDialog">
    <FreeVipActDialog />
    <DialogFrame size="m" title="免费体验VIP">
      <Reading text="完成观看广告，免费领取体验VIP" size={24} bold y={170} />
      <Picture src={ui.rays} w={280} h={280} x={-240} y={8} opacity={130} />
      <Picture src={member.vip_free} w={170} h={170} x={-240} y={10} />
      <Note text="有效期：3天" size={21} bold x={-240} y={-100} color={INK.gain} />
      <Well w={430} h={244} x={142} y={14} />
      <ListView name="scrollView" render="onLine" w={400} h={224} x={142} y={14} gap={6}>
        <node w={400} h={48}>
          <Picture src={ui.sign_check} w={26} h={26} x={-178} color={INK.good} />
          <node name="text" x={-154} anchorX={0} color={INK.main}>
            <RichText fontSize={22} />
          </node>
        </node>
      </ListView>
      <TextButton name="btn_freeGet" text="免费领取" icon={ui.sign_play} w={220} y={-182} />
    </DialogFrame>
  </node>
));
