/*
 * Lays out the gift code dialog with a field of at most 32 characters. Its component also drives
 * giftExchangePanel, so node names must agree in both.
 */
import { prefab } from '#engine';
import { GiftExchangeDialog } from '#client/activity/giftExchangeDialog/GiftExchangeDialog.ts';
import { DialogFrame, Field, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="giftExchangeDialog">
    <GiftExchangeDialog />
    <DialogFrame title="礼包码兑换" w={660} h={380}>
      <Field name="comp_input" hint="请输入兑换码" w={520} h={66} maxLength={32} y={30} />
      <TextButton name="btn_exchange" text="兑 换" y={-92} />
    </DialogFrame>
  </node>
));
