import { toast } from '#client/framework/toast/toast-module.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { tipsUI } from './mod/TipsDialog.ts';
import { maySell } from './selling.ts';

/** For a price that the player comes across. The other question is for goods that the player has chosen. */
export const GO_SHOPPING = '钻石不足，是否前往购买?';
const BUY = '您的钻石不足,是否购买？';

/** Tells the player that the diamonds don't suffice, and offers the shop. `onLeave` closes the screens above the shop. */
export function askForDiamonds(onLeave?: () => void, onDeclined?: () => void, question = BUY): void {
  if (!maySell()) {
    toast.show('钻石不足');
    return;
  }
  const openShop = (): void => {
    void moduleDispatcher.showShop(ShopPage.diamonds);
    onLeave?.();
  };
  tipsUI.ask(question, openShop, onDeclined);
}
