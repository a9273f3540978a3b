import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';

const DIAMONDS = 1;

/** The player has too few: offers the shop. `onLeave` closes what stands above it. */
export function askForDiamonds(onLeave?: () => void, onDeclined?: () => void): void {
  if (SwitchControl.varsionShield === 1) {
    toast.show('钻石不足');
    return;
  }
  const openShop = (): void => {
    void apc.moduleDispatcher.showShop(DIAMONDS);
    onLeave?.();
  };
  apc.tipsUI.ask('您的钻石不足,是否购买？', openShop, onDeclined);
}
