import { toast } from '#client/framework/toast/toast-module.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { tipsUI } from './mod/TipsDialog.ts';

/** The player has too few: offers the shop. `onLeave` closes what stands above it. */
export function askForDiamonds(onLeave?: () => void, onDeclined?: () => void): void {
  if (SwitchControl.varsionShield === 1) {
    toast.show('钻石不足');
    return;
  }
  const openShop = (): void => {
    void moduleDispatcher.showShop(ShopPage.diamonds);
    onLeave?.();
  };
  tipsUI.ask('您的钻石不足,是否购买？', openShop, onDeclined);
}
