// Prices of the farm's currencies in yuan, as last loaded by the store.

import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { XObject } from '#client/framework/x-object.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { FarmPackage, ShopPack } from '#protocol/webApi.ts';

/** An offer in the store: its currency and its index in the list. */
export type RechargeOffer = Pick<ShopPack, 'id' | 'use' | 'reward' | 'add' | 'applecfg'> & {
  firstDouble: number;
  currencyId: number;
  index: number;
};

/** An offer with extra items. */
export type RechargePackage = FarmPackage & { currencyId: number };

class ManorRecharge extends XObject {
  readonly beanKey = WarehouseID.Bean;
  readonly diamondKey = WarehouseID.Diamond;
  readonly moneyKey = WarehouseID.Money;
  readonly goldKey = WarehouseID.Gold;

  BeanData: RechargeOffer[] = [];
  DiamondData: RechargeOffer[] = [];
  MoneyData: RechargeOffer[] = [];
  GoldData: RechargeOffer[] = [];
  BeanPackageData: RechargePackage[] = [];
  DiamondPackageData: RechargePackage[] = [];
  MoneyPackageData: RechargePackage[] = [];
  GoldPackageData: RechargePackage[] = [];
  /** By currency id. */
  readonly normalData = new Map<number, RechargeOffer[]>();
  readonly packageData = new Map<number, RechargePackage[]>();
  /** `onFirstCharge`: the player has made the first purchase. */
  readonly event = { onFirstCharge: new TinyEvent() };
  /** Names of the currencies in analytics. */
  readonly BiReportObj: Readonly<Record<number, string>> = {
    [WarehouseID.Bean]: '模拟经营游戏豆',
    [WarehouseID.Money]: '模拟经营纸币',
    [WarehouseID.Gold]: '模拟经营金条',
  };

  initData(): void {
    const { beanKey, diamondKey, moneyKey, goldKey } = this;
    this.normalData.clear();
    this.packageData.clear();
    const offers = [
      [beanKey, this.BeanData, this.BeanPackageData],
      [diamondKey, this.DiamondData, this.DiamondPackageData],
      [moneyKey, this.MoneyData, this.MoneyPackageData],
      [goldKey, this.GoldData, this.GoldPackageData],
    ] as const;
    for (const [currency, normal, packages] of offers) {
      if (normal.length > 0) this.normalData.set(currency, [...normal]);
      if (packages.length > 0)
        this.packageData.set(
          currency,
          packages.toSorted((a, b) => a.id - b.id),
        );
    }
  }

  /** Returns a function that lists the indexes of a currency's packages by priority. */
  showPackageIndexs(currency: number): () => number[] {
    return () => {
      const packages = this.packageData.get(currency) ?? [];
      return packages.map((_, index) => index).sort((a, b) => packages[a]!.priority - packages[b]!.priority);
    };
  }

  /** @outside */
  deletePackage(currency: number, id: number): boolean {
    return drop(this.packageData.get(currency), id);
  }
  /** @outside */
  deleteNormal(currency: number, id: number): boolean {
    return drop(this.normalData.get(currency), id);
  }
}

function drop(offers: { id: number }[] | undefined, id: number): boolean {
  const at = offers?.findIndex((offer) => offer.id === id) ?? -1;
  if (at < 0) return false;
  offers!.splice(at, 1);
  return true;
}

export const manorRecharge = new ManorRecharge();
