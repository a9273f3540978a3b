// The farm's market: what lies on its shelves, and the merchant who looks for goods.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { shallow } from '#client/framework/reactive/react-index.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { WarehouseID } from '#client/protocol/items.ts';
import type { Message } from '#client/protocol/messages.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { accepted } from '../accepted.ts';
import { isRed, RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    /** The one market. */
    ManorShop?: ManorShop;
  }
}

type Family = 'manage_shop_cmd';
type Home = NonNullable<Message<Family, 'S2C_SHOP_HOME_INFO'>['shopHomeInfo']>;
export type Shelf = Home['shops'][number];
export type HireInfo = NonNullable<Home['hireInfo']>;

const REPLY_WITHIN = { timeout: 4000 };

export class ManorShop extends XObject {
  @shallow shops: readonly Shelf[] = [];
  @shallow hireInfo: HireInfo | null = null;
  /** Server time in seconds. */
  freeRefreshEndTime = 0;
  /** Restocks by video: used today, allowed. */
  @shallow watchVideoCount: readonly number[] = [];

  get searchPropNums(): number {
    return farm.player?.warehouse.get(WarehouseID.Search).count ?? 0;
  }

  init(): void {
    this.retainer.reset();
  }

  initData({ shops, hireInfo, freeRefreshEndTime, watchVideoCount }: Home): void {
    mainSocket.uninstallPcc('manage_shop_cmd', 'S2C_PUSH_SHOP_INFO');
    mainSocket.createPcc('manage_shop_cmd', 'S2C_PUSH_SHOP_INFO', ({ data }) => {
      this.awaitRestock(Number(data.freeRefreshEndTime));
      this.shops = data.shops;
    });
    this.hireInfo = hireInfo ?? null;
    this.takeShelves({ shops, freeRefreshEndTime, watchVideoCount });
  }

  private takeShelves(home: Pick<Home, 'shops' | 'freeRefreshEndTime' | 'watchVideoCount'>): void {
    this.shops = home.shops;
    this.awaitRestock(Number(home.freeRefreshEndTime));
    this.watchVideoCount = home.watchVideoCount;
  }

  private awaitRestock(end: number): void {
    this.freeRefreshEndTime = end;
    this.retainer.unschedule(this.tellRestock);
    this.retainer.scheduleOnce(this.tellRestock, Math.max(0, end - farm.manor!.serverTime));
  }

  /** The open market renews its shelves by itself. */
  private readonly tellRestock = (): void => {
    const status = farm.player?.manorRedPointStatus;
    const isOpen = apc.ManorShopView && ui.get(apc.ManorShopView) !== null;
    if (status && !isOpen) status.shopRefreshRed = 1;
  };

  /** There are goods that the player has not seen yet. Read it in an effect. */
  get hasNews(): boolean {
    const isRestocked = farm.player?.manorRedPointStatus.shopRefreshRed === 1;
    return isRestocked || isRed(RedDotId.Shop);
  }

  seen(): void {
    const status = farm.player?.manorRedPointStatus;
    if (status) status.shopRefreshRed = 0;
    farm.manor?.RedDotMgr.set(RedDotId.Shop, 0);
  }

  async getShopInfoRequest(): Promise<Home | null> {
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_SHOP_HOME_INFO'],
      {},
      ['manage_shop_cmd', 'S2C_SHOP_HOME_INFO'],
      REPLY_WITHIN,
    );
    const { errCode, shopHomeInfo } = reply?.data ?? {};
    if (errCode !== 0 || !shopHomeInfo) {
      toast.show(errCode === -1 ? '功能未开启!' : '获取商城数据失败!');
      return null;
    }
    this.initData(shopHomeInfo);
    return shopHomeInfo;
  }

  /** The screen itself loads nothing. */
  async open(): Promise<boolean> {
    if (!(await this.getShopInfoRequest())) return false;
    this.seen();
    await skipManager.skip(SkipID.ManorShopDialog);
    return true;
  }

  async unlockShopBox(): Promise<boolean> {
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_UNLOCK_SHOP_BOX'],
      {},
      ['manage_shop_cmd', 'S2C_UNLOCK_SHOP_BOX'],
      REPLY_WITHIN,
    );
    const shelf = accepted(reply, ['货币不足!', '已达上限!'])?.shops;
    if (shelf) this.shops = [...this.shops, shelf];
    return shelf !== undefined;
  }

  /** `shopType`: 1 from a shelf, 2 what the merchant has found. */
  async buyShopItem(sid: number, shopType: number): Promise<Message<Family, 'S2C_BUY_SHOP_ITEM'> | null> {
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_BUY_SHOP_ITEM'],
      { sid, shopType },
      ['manage_shop_cmd', 'S2C_BUY_SHOP_ITEM'],
      REPLY_WITHIN,
    );
    return accepted(reply, ['商品不存在!', '商品已购买!', '货币不足!', '仓库负重!']);
  }

  async refreshShopItem(isAddSpeed: boolean, watchVideos: boolean): Promise<boolean> {
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_REFRESH_SHOP_ITEM'],
      { isAddSpeed, watchVideos },
      ['manage_shop_cmd', 'S2C_REFRESH_SHOP_ITEM'],
      REPLY_WITHIN,
    );
    const stocked = accepted(reply, ['物品不足!', '看视频次数已达上限!']);
    if (stocked) this.takeShelves(stocked);
    return stocked !== null;
  }

  /** `searchType`: 1 for a coupon, 2 by the hired merchant. */
  async finishShopItem(searchType: number, itemId: number): Promise<readonly Shelf[] | null> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_shop_search_click);
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_FINSH_SHOP_ITEM'],
      { searchType, itemId },
      ['manage_shop_cmd', 'S2C_FINSH_SHOP_ITEM'],
      REPLY_WITHIN,
    );
    const found = accepted(reply, ['搜索冷却中!', '搜索道具不足!', '雇佣结束!']);
    if (!found) return null;
    if (this.hireInfo) this.hireInfo = { ...this.hireInfo, items: found.items };
    return found.items;
  }

  async shopHire(hireType: number, id: number): Promise<boolean> {
    const reply = await mainSocket.sendSync(
      ['manage_shop_cmd', 'C2S_SHOP_HIRE'],
      { hireType, id },
      ['manage_shop_cmd', 'S2C_SHOP_HIRE_RESULT'],
      REPLY_WITHIN,
    );
    const hired = accepted(reply, ['货币不足!']);
    if (hired?.hireInfo) this.hireInfo = hired.hireInfo;
    return hired !== null;
  }
}

export const manorShop = new ManorShop();

apc.defineVar('ManorShop', manorShop);
