import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';

interface BeanPack {
  id: number | string;
  /** Yuan. */
  price: number;
  applecfg: string;
  /** The beans are the first item. */
  reward: readonly { num: number }[];
}

/** Sells a pack of beans. `scene` is its name in reports; `onBought` runs when the beans have arrived. */
export function buyBeans({ id, price, applecfg, reward }: BeanPack, scene: string, onBought: () => void): void {
  BiReportMgr.reportPay(scene, price);
  GamePayUtil.startPay({
    use: price,
    id: Number(id),
    applecfg,
    isNeedShowTips: true,
    buyText: `${calcValueZh(reward[0]?.num ?? 0)}豆`,
    sucCb() {
      flyCoin2.showFly(CoinType.Coin);
      onBought();
    },
  });
}
