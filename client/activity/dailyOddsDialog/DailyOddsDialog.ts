import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { withBonus } from '#client/src/common/BonusTag.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { Gain, WebPayload } from '#protocol/webApi.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { showRewards } from '../shared/showRewards.ts';
import { OddsItem } from './OddsItem.ts';

type Offer = WebPayload<'preference dayInit'>;
type Tab = Offer['data'][number];
export type OddsGoods = Tab['list'][number];

/** Price in yuan times this is the price in diamonds. */
const DIAMONDS = 10;
const CURRENT = 1;
const BEANS = [1, 50];
const PROP = 3;
/** Pictures of props, by kind. */
const PROP_PICTURES: Readonly<Record<number, number>> = { 1: 2, 2: 3, 5: 4, 6: 5 };

function pictureOf({ rtp, tid = 0 }: Gain): number {
  if (rtp === PROP) return PROP_PICTURES[tid] ?? 2;
  return rtp === 2 ? 1 : 0;
}

/** Two discounted packs on each of three days. */
export class DailyOddsDialog extends XComponent {
  @bind(Node) btn_question!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Node) lbl_bought!: Node;
  @bindAll(Node) selectBtn!: Node[];
  @bindAll(OddsItem) showItem!: OddsItem[];
  reward_spf: SpriteFrame[] = [];
  /** Pictures for days that aren't today, and for today. */
  itembg_spf: SpriteFrame[] = [];
  curSelect = -1;
  lastSelect = -1;
  firstSelect = 0;
  initDT: Tab[] = [];
  add: Offer['add'] = null;
  /** The pack that the buy button sells. Null if the tab has none for today. */
  buyInfo: { use: number; id: number; applecfg: string; num: number } | null = null;
  rewardData: Gain[] = [];

  override onLoad(): void {
    onTap(this.btn_question, this.onQuestion, this);
    onTap(this.btn_buy, this.onBuy, this);
    this.selectBtn.forEach((tab, index) => onTap(tab, () => this.onClickSelectBtn(index, true, true), this));
    onNewDay(this, () => this.initShowData());
  }

  init(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.odds_exposure);
    void this.initShowData();
  }

  async initShowData(): Promise<void> {
    const offer = await readWeb(this, () => httpSend.dailyOddsInit());
    if (!offer) return;
    this.initDT = offer.data;
    this.add = offer.add;
    this.initBtnShow();
    const tab = this.firstSelect === -1 ? this.curSelect : this.firstSelect;
    this.firstSelect = -1;
    this.onClickSelectBtn(tab, false, false);
  }

  private initBtnShow(): void {
    const inDiamonds = isThisPfid([ChannelType.Xiaomi]);
    const textOf = (yuan: number): string => (inDiamonds ? `${yuan * DIAMONDS}钻石` : `每日${yuan}元`);
    this.selectBtn.forEach((tab, index) => {
      const { price = 0, origin = 0 } = this.initDT[index] ?? {};
      NodeTool.setLabel(tab.getChildByName('nowPrice'), textOf(price));
      NodeTool.setLabel(tab.getChildByName('originalPrice'), textOf(origin));
    });
  }

  onClickSelectBtn(index: number, withSound: boolean, isTap: boolean): void {
    if (withSound) playClickAudio();
    if (index === this.curSelect) {
      if (!isTap) this.initItemShow(index);
      return;
    }
    this.curSelect = index;
    this.mark(this.lastSelect, false);
    this.mark(index, true);
    this.lastSelect = index;
    this.initItemShow(index);
  }

  private mark(index: number, isOn: boolean): void {
    NodeTool.setActivity(this.selectBtn[index]?.getChildByName('currentSelect'), isOn);
  }

  initItemShow(index: number): void {
    const tab = this.initDT[index];
    this.btn_buy.active = tab?.isbuy === 0;
    this.lbl_bought.active = tab?.isbuy === 1;
    this.buyInfo = null;
    tab?.list.forEach((dt, day) => {
      const isCurrent = dt.status === CURRENT;
      if (isCurrent) this.offer(dt);
      const rewardspfArr = dt.reward.map((gain) => this.reward_spf[pictureOf(gain)] ?? null);
      this.showItem[day]?.init({ dt, rewardspfArr, bgspf: this.itembg_spf[isCurrent ? 1 : 0] ?? null }, this.add);
    });
  }

  private offer({ price, id, applecfg, reward }: OddsGoods): void {
    const first = reward[0];
    const num = first && BEANS.includes(first.rtp) ? first.num : 0;
    this.buyInfo = { use: price, id: Number(id), applecfg, num };
    this.rewardData = reward;
  }

  private onQuestion(): void {
    void ui.waitsOpen(Rules_Dialog, { actType: 'dailyOdds' });
  }

  private onBuy(): void {
    if (!this.buyInfo) return;
    const { num, ...goods } = this.buyInfo;
    const { rewardData: rewards, add } = this;
    BiReportMgr.reportPay('每日特惠', goods.use);
    GamePayUtil.startPay({
      ...goods,
      isNeedShowTips: true,
      buyText: `${calcValueZh(num)}豆`,
      sucCb: () => {
        this.showReward(rewards, add);
        if (this.isValid) void this.initShowData();
      },
    });
  }

  private showReward(rewards: readonly Gain[], add: Offer['add']): void {
    showRewards(
      '每日特惠奖励',
      withBonus(
        rewards.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num })),
        add,
      ),
    );
  }
}
