import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { WarehouseID } from '#protocol/items.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import { GamePayUtil } from '../../framework/sdk/pay/GamePayUtil.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { manorRecharge } from '../core/recharge/ManorRecharge.ts';

export const CURRENCY_NAMES: Readonly<Record<number, string>> = {
  [WarehouseID.Bean]: '游戏豆',
  [WarehouseID.Money]: '纸币',
  [WarehouseID.Gold]: '金条',
};

interface Wares {
  id: number;
  use: number;
  applecfg: string;
  currencyId: number;
}

/** Starts the payment. Afterwards, `amount` flies into the money bar. */
export function purchase({ id, use, applecfg, currencyId }: Wares, amount: number, bought: () => void): void {
  playClickAudio();
  const buyText = `${calcValueZh(amount)}${CURRENCY_NAMES[currencyId]}`;
  const sucCb = (): void => {
    flyCoin2.showFly(currencyId, true, null, amount);
    BiReportMgr.reportPay(manorRecharge.BiReportObj[currencyId] ?? '', use);
    bought();
  };
  GamePayUtil.startPay({ id, use, applecfg, buyText, sucCb });
}
