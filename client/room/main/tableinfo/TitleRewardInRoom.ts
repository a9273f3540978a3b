import { apc } from '#client/framework/apc.ts';
import type { Message } from '#client/protocol/messages.ts';

type Reward = Message<'common', 'S2C_TITLE_REWARD'>['rInfo'][number];

/** Of each kind: the item that shows it, and the code that raises its prop counter. */
const KINDS: Readonly<Record<number, { item: number; prop?: number }>> = {
  1: { item: 50 },
  2: { item: 53, prop: 53 },
  3: { item: 51, prop: 51 },
  4: { item: 52, prop: 52 },
};

/** The reward for a title reached for the first time. Its beans stay out of the purse until the dialog shows them. */
export class TitleRewardInRoom {
  level = 0;
  preLevel = 0;
  name = '';
  rInfo: Reward[] = [];
  /** The beans held back, and the purse with them. */
  temporaryMoney = 0;
  temprarySum = 0;

  updateProp(kind: number, count: number): void {
    const code = KINDS[kind]?.prop;
    if (code) apc.ActiveDataParse.updatePropCount(code, count);
  }

  addTmpMoneyInNewRich(): void {
    if (this.temporaryMoney > 0) apc.user.updateNewRich.coin = this.temprarySum;
    this.resetTmpMoney();
  }

  resetTmpMoney(): void {
    this.temporaryMoney = 0;
    this.temprarySum = 0;
  }
}
