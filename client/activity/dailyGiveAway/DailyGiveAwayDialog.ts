import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ask, claim, read } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { DailyGiveAwayGoldRewardDialog } from './DailyGiveAwayGoldRewardDialog.ts';
import { DailyGiveAwayPurseItem } from './DailyGiveAwayPurseItem.ts';
import { DailyGiveAwayRewardRulesDialog } from './DailyGiveAwayRewardRulesDialog.ts';
import { DailyGiveAwaySilverRewardDialog } from './DailyGiveAwaySilverRewardDialog.ts';
import { showBeans } from './showBeans.ts';

declare global {
  interface Doors {
    DailyGiveAwayDialog?: typeof DailyGiveAwayDialog;
  }
}

export type Bag = Message<'common', 'S2C_DAILY_GIFT'>['bagInfoList'][number];
export type OpenedBag = Message<'common', 'S2C_DAILY_GIFT_OPEN'>;

export interface PurseRow {
  initData: Bag | null;
  /** `isTv`: after a video. */
  clickCb(isTv: boolean): void;
}

/** What the dialogs of the silver and gold bag are opened with. */
export interface BagDraw {
  initData: Bag;
  parentContext: DailyGiveAwayDialog;
  isTv: boolean;
}

export const COPPER = 1;
export const BEANS = 50;
const { reportName } = BiReportName;

/** Three money bags, which fill each other: copper fills silver, silver fills gold. */
export class DailyGiveAwayDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].dailyGiveAway.prefab.dailyGiveAwayDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_rules!: Node;
  /** Gold, silver, copper. */
  @bindAll(DailyGiveAwayPurseItem) nd_purseList!: DailyGiveAwayPurseItem[];

  readonly simulationData: [gold: PurseRow, silver: PurseRow, copper: PurseRow] = [
    {
      initData: null,
      clickCb: (isTv) => {
        BiReportMgr.reportEvent(reportName.dailyGiveAway_gold_click);
        void ui.waitsOpen(DailyGiveAwayGoldRewardDialog, this.drawOf(0, isTv));
      },
    },
    {
      initData: null,
      clickCb: (isTv) => {
        BiReportMgr.reportEvent(reportName.dailyGiveAway_silver_click);
        void ui.waitsOpen(DailyGiveAwaySilverRewardDialog, this.drawOf(1, isTv));
      },
    },
    {
      initData: null,
      clickCb: () => {
        BiReportMgr.reportEvent(reportName.dailyGiveAway_copper_click);
        void this.onGetReward(COPPER, () => void this.init());
      },
    },
  ];
  _serverInitData: Message<'common', 'S2C_DAILY_GIFT'> | null = null;
  readonly rulesTxt = [
    '1、铜钱袋，每过1个小时，可领取一次铜钱袋，里面包含了大量游戏豆。',
    '2、银钱袋，每领取1次铜钱袋，银钱袋的进度会增加1，领取5次铜钱袋可以领取一次银钱袋，银钱袋内包含大量游戏豆。',
    '3、金钱袋，每领取一次银钱袋，金钱袋的进度会增加1，领取5次银钱袋可以领取1次金钱袋，获得大量的游戏豆。',
  ];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_rules, this.onClickRules, this);
    onNewDay(this, () => this.init());
    this.retainer.on('S2C_USERINFO', () => void this.init());
  }

  override onOpen(): void {
    void this.init();
  }

  private drawOf(row: 0 | 1, isTv: boolean): BagDraw {
    return { initData: this.simulationData[row].initData!, parentContext: this, isTv };
  }

  async init(): Promise<void> {
    const told = await ask(this, read('common', ['C2S_DAILY_GIFT', 'S2C_DAILY_GIFT'], null));
    if (!told) return;
    this._serverInitData = told;
    const bags = [...told.bagInfoList].sort((a, b) => b.type - a.type);
    this.simulationData.forEach((row, index) => {
      row.initData = bags[index] ?? null;
      const view = this.nd_purseList[index]!;
      view.node.active = true;
      view.initRender(row);
    });
  }

  /** Null if the server refused. The player has been told why. */
  async onGetReward(type: number, onDone?: () => void): Promise<OpenedBag | null> {
    const names = ['C2S_DAILY_GIFT_OPEN', 'S2C_DAILY_GIFT_OPEN'] as const;
    const bag = await ask(
      this,
      () => claim('common', names, { type }, {}, { failure: '领奖失败' }),
      {},
      { late: true },
    );
    if (!bag) return null;
    if (bag.type === COPPER) showBeans('铜钱袋奖励', bag.coin);
    onDone?.();
    return bag;
  }

  private onClickRules(): void {
    const rulesInfo = this.rulesTxt.map((info, pos) => ({ pos, info }));
    void ui.waitsOpen(DailyGiveAwayRewardRulesDialog, { rulesInfo });
  }
}

apc.defineVar('DailyGiveAwayDialog', DailyGiveAwayDialog);
