// The farm's market: the goods on its shelves, and the merchant who searches for goods.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { shallow } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { ask, claim, NO_REPLY, request } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { isRed, RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    /** The only instance. */
    ManorShop?: ManorShop;
  }
}

type Family = 'manage_shop_cmd';
type Home = NonNullable<Message<Family, 'S2C_SHOP_HOME_INFO'>['shopHomeInfo']>;
export type Shelf = Home['shops'][number];
export type HireInfo = NonNullable<Home['hireInfo']>;

export class ManorShop extends XObject {
  @shallow shops: readonly Shelf[] = [];
  @shallow hireInfo: HireInfo | null = null;
  /** Server time in seconds. */
  freeRefreshEndTime = 0;
  /** Restocks by video: used today, and the daily limit. */
  @shallow watchVideoCount: readonly number[] = [];

  /** True after the shelves were loaded for the first time. */
  private isListening = false;

  get searchPropNums(): number {
    return farm.player?.warehouse.get(WarehouseID.Search).count ?? 0;
  }

  /** Jumps to the market. Returns an error text if the player has not built one. */
  async visit(): Promise<Result<void, string>> {
    if (!farm.manor?.featureMgr.isFeatureOpen(FeatureOpenID.Shop).ok) return err('请先建造市集');
    if (!(await this.load()).ok) return err('请求商城数据错误');
    await this.show();
    return ok();
  }

  init(): void {
    this.retainer.reset();
    this.isListening = false;
  }

  initData({ shops, hireInfo, freeRefreshEndTime, watchVideoCount }: Home): void {
    if (!this.isListening) this.listen();
    this.hireInfo = hireInfo ?? null;
    this.takeShelves({ shops, freeRefreshEndTime, watchVideoCount });
  }

  private listen(): void {
    this.isListening = true;
    hearPushes(this, {
      manage_shop_cmd: {
        S2C_PUSH_SHOP_INFO: (data) => {
          this.awaitRestock(Number(data.freeRefreshEndTime));
          this.shops = data.shops;
        },
      },
    });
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

  /** An open market restocks its shelves itself, so it needs no red point. */
  private readonly tellRestock = (): void => {
    const status = farm.player?.manorRedPointStatus;
    const isOpen = apc.ManorShopView && ui.get(apc.ManorShopView) !== null;
    if (status && !isOpen) status.shopRefreshRed = 1;
  };

  /** True if there are goods that the player has not seen. Effects that read it follow its changes. */
  get hasNews(): boolean {
    const isRestocked = farm.player?.manorRedPointStatus.shopRefreshRed === 1;
    return isRestocked || isRed(RedDotId.Shop);
  }

  seen(): void {
    const status = farm.player?.manorRedPointStatus;
    if (status) status.shopRefreshRed = 0;
    farm.manor?.RedDotMgr.set(RedDotId.Shop, 0);
  }

  private async load(): Promise<Result<Home, string>> {
    const names = ['C2S_SHOP_HOME_INFO', 'S2C_SHOP_HOME_INFO'] as const;
    const answer = await request('manage_shop_cmd', names, {});
    if (!answer.ok) return answer;
    const home = answer.value.shopHomeInfo;
    if (!home) return err(NO_REPLY);
    this.initData(home);
    return ok(home);
  }

  async getShopInfoRequest(): Promise<Home | null> {
    return ask(this, this.load());
  }

  /** Loads the goods before it opens the screen, which loads nothing itself. */
  async open(): Promise<boolean> {
    if (!(await this.getShopInfoRequest())) return false;
    await this.show();
    return true;
  }

  private async show(): Promise<void> {
    this.seen();
    await skipManager.skip(SkipID.ManorShopDialog);
  }

  // ---- requests, and methods that also apply the reply

  unlockShopBoxRequest() {
    const names = ['C2S_UNLOCK_SHOP_BOX', 'S2C_UNLOCK_SHOP_BOX'] as const;
    return ask(this, () => claim('manage_shop_cmd', names, {}, { 1: '货币不足!', 2: '已达上限!' }));
  }

  async unlockShopBox(): Promise<boolean> {
    const shelf = (await this.unlockShopBoxRequest())?.shops;
    if (shelf) this.shops = [...this.shops, shelf];
    return shelf !== undefined;
  }

  /** `shopType`: 1 buys from a shelf, 2 buys what the merchant has found. */
  buyShopItem(sid: number, shopType: number): Promise<Message<Family, 'S2C_BUY_SHOP_ITEM'> | null> {
    return this.buyShopItemRequest(sid, shopType);
  }

  buyShopItemRequest(sid: number, shopType: number) {
    const names = ['C2S_BUY_SHOP_ITEM', 'S2C_BUY_SHOP_ITEM'] as const;
    const asked = claim(
      'manage_shop_cmd',
      names,
      { sid, shopType },
      { 1: '商品不存在!', 2: '商品已购买!', 3: '货币不足!', 4: '仓库负重!' },
    );
    return ask(this, asked);
  }

  async refreshShopItem(isAddSpeed: boolean, watchVideos: boolean): Promise<boolean> {
    const stocked = await this.refreshShopItemRequest(isAddSpeed, watchVideos);
    if (stocked) this.takeShelves(stocked);
    return stocked !== null;
  }

  refreshShopItemRequest(isAddSpeed: boolean, watchVideos: boolean) {
    const names = ['C2S_REFRESH_SHOP_ITEM', 'S2C_REFRESH_SHOP_ITEM'] as const;
    const asked = claim(
      'manage_shop_cmd',
      names,
      { isAddSpeed, watchVideos },
      { 1: '物品不足!', 2: '看视频次数已达上限!' },
      // Automatic restocks show no waiting sign.
      { silent: !isAddSpeed },
    );
    return ask(this, asked);
  }

  /** `searchType`: 1 uses a coupon, 2 the hired merchant. */
  async finishShopItem(searchType: number, itemId: number): Promise<readonly Shelf[] | null> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_shop_search_click);
    const found = await this.finishShopItemRequest(searchType, itemId);
    if (!found) return null;
    if (this.hireInfo) this.hireInfo = { ...this.hireInfo, items: found.items };
    return found.items;
  }

  finishShopItemRequest(searchType: number, itemId: number) {
    const names = ['C2S_FINSH_SHOP_ITEM', 'S2C_FINSH_SHOP_ITEM'] as const;
    const asked = claim(
      'manage_shop_cmd',
      names,
      { searchType, itemId },
      { 1: '搜索冷却中!', 2: '搜索道具不足!', 3: '雇佣结束!' },
    );
    return ask(this, asked);
  }

  shopHireRequest(hireType: number, id: number) {
    const names = ['C2S_SHOP_HIRE', 'S2C_SHOP_HIRE_RESULT'] as const;
    return ask(this, () => claim('manage_shop_cmd', names, { hireType, id }, { 1: '货币不足!' }));
  }

  async shopHire(hireType: number, id: number): Promise<boolean> {
    const hired = await this.shopHireRequest(hireType, id);
    if (hired?.hireInfo) this.hireInfo = hired.hireInfo;
    return hired !== null;
  }
}

export const manorShop = new ManorShop();

apc.defineVar('ManorShop', manorShop);
