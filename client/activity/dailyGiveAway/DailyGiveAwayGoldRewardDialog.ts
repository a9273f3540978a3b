import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { RoomSystem } from '#client/src/system/RoomSystem.ts';
import { fillRules, oddsOf } from './bagRules.ts';
import type { BagDraw, OpenedBag } from './DailyGiveAwayDialog.ts';
import { DailyGiveAwayGoldPokerItem, Lock } from './DailyGiveAwayGoldPokerItem.ts';
import { DailyGiveAwayRewardRulesDialog } from './DailyGiveAwayRewardRulesDialog.ts';
import { showBeans } from './showBeans.ts';

const CARDS = 21;
const TURNS = 2;

/** The gold bag: the player turns two of 21 cards, which multiply its beans. */
export class DailyGiveAwayGoldRewardDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].dailyGiveAway.prefab.dailyGiveAwayGoldRewardDialog;

  declare extra: BagDraw;

  @bind(Label) lbl_startBean!: Label;
  @bind(Label) lbl_unit!: Label;
  @bind(List) comp_pokerList!: List;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_rule!: Node;
  filpCount = TURNS;
  /** Shared by all cards. */
  readonly lockState = { isLock: Lock.Open };
  _getRewardCache: OpenedBag['bagLotteryList'] = [];
  _rewardCoin = 0;
  /** Cards that already have their `entry`. */
  private handedOut = 0;
  readonly rulesTxt = [
    '1、累积领取{ZWF}次银钱袋后参与幸运扑克玩法',
    '2、幸运扑克为一副去掉J、Q、K的牌型组合，需要您在幸运扑克中翻动2张扑克，最终根据您翻动扑克的倍数来决定您最后可获得的金额。',
    '3、对应的倍数为，1-10分别为1-10倍，大小王为20倍。',
    '4、初始金额为{ZWF}游戏豆，最终可得金额计算方式=初始金额*扑克牌1的倍数*扑克牌2的倍数',
    '5、抽奖概率公示如下:',
  ];

  private get draw(): BagDraw {
    return this.extra;
  }

  override async onAsync(): Promise<void> {
    await RoomSystem.getIns().loadPokerAtlas();
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_rule, this.onClickRules, this);
    this.isLock = this.draw.isTv;
    const amount = calcValueZh(this.draw.initData.base);
    const [, count, unit] = /^([\d.,]+)(.*)$/.exec(amount) ?? ['', amount, ''];
    this.lbl_startBean.string = count!;
    this.lbl_unit.string = unit!;
  }

  override onOpen(): void {
    this.comp_pokerList.numItems = CARDS;
  }

  onRenderList(card: Node): void {
    const view = card.getComponent(DailyGiveAwayGoldPokerItem)!;
    view.initRender(this.lockState, this);
    view.setFilpPokerCallback(() => this.onTurned());
  }

  /** The value of the next card. The first one opens the bag. Null if the card has to stay face down. */
  async getDrawReward(): Promise<OpenedBag['bagLotteryList'][number] | null> {
    this.isLock = true;
    if (this._getRewardCache.length === 0 && !(await this.openBag())) return null;
    return this._getRewardCache[TURNS - ++this.handedOut] ?? null;
  }

  private async openBag(): Promise<boolean> {
    BiReportMgr.reportEvent(BiReportName.reportName.dailyGiveAway_goldReward_click);
    const { parentContext, initData } = this.draw;
    this.lockState.isLock = Lock.Asking;
    const opened = await parentContext.onGetReward(initData.type, () => void parentContext.init());
    this.lockState.isLock = Lock.Open;
    if (!opened) {
      this.isLock = false;
      return false;
    }
    this._getRewardCache = opened.bagLotteryList;
    this._rewardCoin = opened.coin;
    return true;
  }

  /** Whether the player may turn another card. */
  get hasTurns(): boolean {
    return this.handedOut < TURNS;
  }

  private onTurned(): void {
    if (--this.filpCount > 0) return;
    this.lockState.isLock = Lock.Over;
    this.isLock = false;
    showBeans('金钱袋奖励', this._rewardCoin);
  }

  private onClickRules(): void {
    const { initData } = this.draw;
    const probability = oddsOf(initData);
    const cards = initData.lotteryList.map(({ multiplier }) => ({
      rewardName: CARD_NAMES[multiplier] ?? String(multiplier),
      rate: String(multiplier),
    }));
    const lines = fillRules(this.rulesTxt, initData).map((info, index) => ({ pos: LINES[index]!, info }));
    const rulesInfo = [
      ...lines,
      { pos: 2, info: [{ rewardName: '扑克', rate: '倍数' }, ...cards] },
      { pos: 6, info: probability },
    ];
    void ui.waitsOpen(DailyGiveAwayRewardRulesDialog, { rulesInfo });
  }
}

/** Positions of text lines between the tables. */
const LINES = [0, 1, 3, 4, 5];
const CARD_NAMES: Readonly<Record<number, string>> = { 1: 'A', 20: '大小王' };
