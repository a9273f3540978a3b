// Buys clothes for diamonds, and offers diamonds if there are too few.

import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { WebPayload } from '#protocol/webApi.ts';

export type SkinOffer = WebPayload<'vizShop skin'>[number] & { type: number };
type TopUp = NonNullable<WebPayload<'vizShop buySkin'>>;

const TOO_POOR = 201;
const REPORT = '购买皮肤钻石不足';

/** Buys the item. If diamonds are missing, the player is first offered a pack of them. */
export async function buySkin(offer: SkinOffer, onBought: () => void, onPaying?: () => void): Promise<void> {
  const reply = await httpSend.buyDressUpSkin(offer.type, offer.id);
  const refusal = reply.dt.res;
  if (refusal?.code === TOO_POOR && offer.status === 0 && refusal.data)
    offerTopUp(offer, refusal.data, onBought, onPaying);
  else if (await ask(offer, Promise.resolve(reply))) {
    onBought();
    celebrate(offer);
  }
}

function offerTopUp(
  offer: SkinOffer,
  { id, use, reward, applecfg }: TopUp,
  onBought: () => void,
  onPaying?: () => void,
): void {
  const pay = (): void => {
    onPaying?.();
    BiReportMgr.reportPay(REPORT, use);
    const sucCb = async (): Promise<void> => {
      await buySkin(offer, onBought);
      // Updates the shop, because the first purchase's bonus is used up.
      events.emit('SHOP_UPDATE_SHOP');
    };
    GamePayUtil.startPay({ id, use, applecfg, sucCb });
  };
  const question = `钻石不足,是否用【¥${use}】充值【${reward}钻石】?充值成功后将为您自动购买[${offer.name}]`;
  tipsUI.ask(question, pay);
}

function celebrate({ id, type }: SkinOffer): void {
  const wardrobe = { uid: user.uid, index: PageIndexType.Dress, dressType: type, dressId: id };
  ManorRewardDialog.showUI({
    propInfo: [{ id, num: 1, type }],
    dialogData: {
      title: '商城装扮',
      multiple: '确定',
      btnType: BtnType.USING,
      callBack: { useFunc: () => ui.waitsOpen(apc.PersonalNewDialog, wardrobe) },
    },
  });
}
