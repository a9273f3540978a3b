// Loads the bundles of the shop and the farm when the player goes there.

import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { ResOptions } from '#client/framework/res/res-options.ts';
import { res } from '#client/framework/res/res-root.ts';
import type { BundleRoute } from '#client/framework/res/res-route.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import BiReportMgr from '../BI_report/BiReportMgr.ts';
import { flyCoin2 } from '../view/flycoin/FlyCoinControl2.ts';

const log = logger('assets');

declare global {
  interface ApcMembers {
    moduleDispatcher: ModuleDispatcher;
  }
}

const SHOP = 'shop-src';
const FARM = ['manorCore-src', 'manorOther-src', 'manor-otherPre', 'manor-res'];
const WAIT_PRIORITY = 100;

/** The result of starting the farm. */
enum Farm {
  Open = 1,
  Failed = 2,
  NoRole = 3,
}

export class ModuleDispatcher {
  /** True if the shop has opened. */
  async showShop(page: ShopPage = ShopPage.beans, callback?: () => unknown): Promise<boolean> {
    if (!this.isLoadBundle([{ bundleName: SHOP }])) {
      const loaded = await this.loadModuleBundle({ bundleName: SHOP });
      if (!loaded.ok) {
        log.error('shopsrc-加载错误', loaded.err);
        toast.show('敬请期待');
        return false;
      }
    }
    if (apc.gameShop) return apc.gameShop.show(page, callback);
    toast.show('敬请期待');
    return false;
  }

  /** Opens the farm. True once the player is there. New farmers see the welcome unless `hasErrand` is set. */
  toManor(hasErrand = false): Promise<boolean | undefined> {
    flyCoin2.ui?.hideReprints();
    return waits.for(() => this.openFarm(hasErrand), true, WAIT_PRIORITY, { text: '庄园加载中', isChangeScene: true });
  }

  private async openFarm(hasErrand: boolean): Promise<boolean | undefined> {
    for (const bundleName of FARM) {
      const loaded = await this.loadModuleBundle({ bundleName });
      if (loaded.ok) continue;
      toast.show('庄园加载失败，请重试');
      return undefined;
    }
    ui.closeAllDialog();
    const { manor } = farm;
    if (!manor?.init) {
      toast.show('敬请期待');
      return undefined;
    }
    const state: number = await manor.init();
    if (state === Farm.Open) {
      if (!farm.scene) return undefined;
      await manor.enter?.();
      popQueueIns.clearUI();
      BiReportMgr.initReport(1);
      return true;
    }
    if (state === Farm.Failed) toast.show('初始化庄园数据失败');
    else if (state === Farm.NoRole) {
      const isThere = Boolean(await manor.commandManorEnter?.(1, user.uname, !hasErrand));
      popQueueIns.clearUI();
      if (isThere && apc.newHall) ui.closeAs(apc.newHall);
      return isThere && hasErrand;
    } else return undefined;
    return false;
  }

  /** Runs an action on the farm, after going there if necessary. */
  async toManorDoSomething<T>(action: () => T, scene = game.SCENE): Promise<Awaited<T> | undefined> {
    if (scene === Scene.Farm || (await this.toManor(true))) return await action();
    return undefined;
  }

  loadModuleBundle(route: BundleRoute, options?: ResOptions) {
    return res.loadBundle(route, options);
  }

  isLoadBundle(routes: readonly BundleRoute[]): boolean {
    return routes.every(({ bundleName }) => res.bundles.has(bundleName));
  }
}

export const moduleDispatcher = new ModuleDispatcher();
apc.defineVar('moduleDispatcher', moduleDispatcher);
