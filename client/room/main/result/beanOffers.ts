import { apc } from '#client/framework/apc.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { HallSystem } from '#client/src/system/HallSystem.ts';

/** Ids of the lobby's pop-ups. */
const FIRST_CHARGE = 18;
const SHOP = 30;
const OFFERS = [FIRST_CHARGE, 31, 29, 28, SHOP];
const LEVEL = 100;

/** Opens the shop on its page of diamonds. */
export function openShop(): void {
  if (apc.gameShop) void apc.gameShop.show(ShopPage.diamonds);
  else void ui.waitsOpen(apc.NewShopView);
}

/** Offers another way to get beans with each tap. The first charge is included only while it is available. */
export class BeanOffers {
  startPushIndex = 0;

  next(): void {
    for (let left = OFFERS.length - this.startPushIndex; left > 0; left--) {
      const id = OFFERS[this.startPushIndex]!;
      this.startPushIndex = (this.startPushIndex + 1) % OFFERS.length;
      if (id === SHOP) openShop();
      if (id === SHOP || this.queue(id)) break;
    }
    popQueueIns.tryOpenPopup();
  }

  private queue(id: number): boolean {
    const popup = HallSystem.getIns().popQueueMgr.getDialogInfo(id, LEVEL, id !== FIRST_CHARGE);
    if (popup) popQueueIns.append(popup.path, popup.level, popup.options);
    return Boolean(popup);
  }
}
