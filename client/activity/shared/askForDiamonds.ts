import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

const DIAMONDS = 1;

/** The player has too few: offers the shop. `onLeave` closes what stands above it. */
export function askForDiamonds(onLeave: () => void): void {
  if (SwitchControl.varsionShield === 1) {
    toast.show('钻石不足');
    return;
  }
  apc.tipsUI.show({
    txt: '您的钻石不足,是否购买？',
    needSureClose: true,
    needCanelClose: true,
    sureCb() {
      void apc.moduleDispatcher.showShop(DIAMONDS);
      onLeave();
    },
    btnData: {
      sureActive: true,
      canelActive: true,
      sureBtnX: 150,
      canelBtnX: -150,
      sureBtnText: 'sure',
      canelBtnText: 'canel',
    },
  });
}
