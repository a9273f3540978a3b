import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { hasShop } from '#client/src/common/selling.ts';
import { gridAd } from '#client/src/framework/sdk/ad/grid/grid-entry.ts';
import { Scene } from '#protocol/numbers.ts';
import { NewShopView } from './core/NewShopView.ts';

declare global {
  interface Doors {
    gameShop?: ShopControl;
  }
  interface HubEvents {
    SHOP_ENTER: [];
    /** The player closes the shop. */
    SHOP_QUIT: [];
  }
}

/** Opens and closes the shop. */
export class ShopControl {
  _isOpening = false;
  /** While it is true, pop-ups and ads wait. */
  isOpened = false;

  /** Pages: 0 beans, 1 diamonds, 2 goods for coupons, 3 props, 4 clothes; on the farm also 5 gold bars, 6 banknotes. */
  async show(page = 0, callback?: () => unknown): Promise<boolean> {
    if (!hasShop()) return false;
    if (this._isOpening) return false;
    const open = ui.get(NewShopView);
    if (open) {
      open.exchangeInit(page);
      callback?.();
      return true;
    }
    this._isOpening = true;
    try {
      const view = await ui.waitsOpen(NewShopView, { showPage: page });
      if (!view?.isValid) {
        toast.show('商城出错了，请重试');
        return false;
      }
      gridAd.ins.hideAd();
      this.isOpened = true;
      ui.whenClosed(view, () => (this.isOpened = false));
      events.emit('SHOP_ENTER');
      callback?.();
      return true;
    } finally {
      this._isOpening = false;
    }
  }

  hide(): void {
    this.isOpened = false;
    ui.closeAs(NewShopView);
    if (game.SCENE === Scene.Room && !table.endPanelIsShowing) gridAd.ins.showAd();
  }
}

export const gameShop = new ShopControl();
events.on('SHOP_QUIT', gameShop.hide, gameShop);
apc.defineVar('gameShop', gameShop);
