// What the farm's currencies cost in yuan, as the store has loaded it last.

import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { XObject } from '#client/framework/x-object.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { FarmPackage, ShopPack } from '#protocol/webApi.ts';

/** An offer in the store: its currency, and where it stands in the two rows of the list. */
export type RechargeOffer = Pick<ShopPack, 'id' | 'use' | 'reward' | 'add' | 'applecfg'> & {
  firstDouble: number;
  currencyId: number;
  index: number;
};

/** An offer with things on top. */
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
  /** By currency. */
  readonly normalData = new Map<number, RechargeOffer[]>();
  readonly packageData = new Map<number, RechargePackage[]>();
  /** `onFirstCharge`: the player has bought something for the first time. */
  readonly event = { onFirstCharge: new TinyEvent() };
  /** What the analytics call them. */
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

  /** Gives the places of a currency's packages in the order in which they are shown. */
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
