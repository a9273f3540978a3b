import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit, simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { Gain, WebPayload } from '#protocol/webApi.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { showRewards } from '../shared/showRewards.ts';

type State = WebPayload<'distribute init'>;
/** The lobby's scrolling text. */
type Marquee = InstanceType<NonNullable<typeof apc.ScrollTextBar>>;

const SCENE = '免费抽奖';
const TITLE = '百万豆子大派送';
const NOT_DRAWN = '未抽取';
const PRIZES = ['', '一等奖', '二等奖', '三等奖'];
const FIGURES: Readonly<Record<string, string>> = { 1: '一', 2: '二', 3: '三' };
const IN_ORDER = 2;
const LONGEST_NAME = 8;
/** Rewards such as membership, for which the reward dialog has no picture. */
const NOT_SHOWN = 4;
const { reportName } = BiReportName;

/** A daily lucky number, drawn after a video. Three of them win the next day. */
export class millionsBeansActDialog extends XComponent {
  @bind(Node) btn_freeLottry!: Node;
  @bind(Node) btn_getAward!: Node;
  @bind(Node) btn_activityDetails!: Node;
  @bind(Node) classPanel!: Node;
  @bind(Node) move!: Node;
  @bind(Label) firstAward!: Label;
  @bind(Label) secendAward!: Label;
  @bind(Label) thirdAward!: Label;
  @bind(Label) noOpen!: Label;
  @bind(Label) lastDate!: Label;
  @bind(Label) yesterdayLuckyNumber!: Label;
  @bind(Label) todayLuckyNumber!: Label;
  @bind(Label) class!: Label;
  @bind(Label) rewardstateLabel!: Label;
  isClass = 0;

  override onLoad(): void {
    onTap(this.btn_freeLottry, () => this.onClickFreeLottry(), this);
    onTap(this.btn_getAward, () => this.onClickGetReward(), this);
    onTap(this.btn_activityDetails, this.onClcikRules, this);
    onNewDay(this, () => this.isShown && this.init());
  }

  private get isShown(): boolean {
    return this.isValid && this.node.activeInHierarchy;
  }

  async init(isFirst = false): Promise<void> {
    const state = await readWeb(this, () => httpSend.millionsBeansActInit());
    if (!state || !this.isShown) return;
    const { rankList, rankReward, yesterday, today } = state;
    this.lastDate.string = `(${rankList.date})`;
    [this.firstAward, this.secendAward, this.thirdAward].forEach((label, index) => {
      label.string = `x${calcCoinUnit(rankReward[index]?.reward[0]?.num ?? 0)}`;
    });
    showNumber(this.yesterdayLuckyNumber, yesterday.code);
    showNumber(this.todayLuckyNumber, today.code);
    this.btn_freeLottry.active = !today.code;
    if (!today.code && isFirst) reportOffer(SCENE);
    this.showPrize(yesterday);
    this.noOpen.node.active = rankList.list.length === 0;
    this.showWinners(state);
  }

  private showPrize({ rank, status }: State['yesterday']): void {
    this.isClass = rank;
    this.class.string = PRIZES[rank] ?? '';
    this.rewardstateLabel.string = status === 0 ? '未中奖' : '已领奖';
    this.btn_getAward.active = rank !== 0 && status === 0;
    this.classPanel.active = rank !== 0;
  }

  private showWinners({ rankList, rankReward }: State): void {
    const lines = rankList.list.map(({ name, rank }, index) => {
      const beans = calcCoinUnit(rankReward[index]?.reward[0]?.num ?? 0, 1);
      return `${FIGURES[rank] ?? '一'}等奖 ${simpleLongString(name, LONGEST_NAME, LONGEST_NAME)} 获得了${beans}豆子`;
    });
    const marquee = this.move.getComponent('ScrollTextBar') as Marquee | null;
    marquee?.put(lines, IN_ORDER);
    marquee?.restartScroll();
  }

  async onClickFreeLottry(): Promise<void> {
    BiReportMgr.replaceTipsReport({
      rData: reportName.activity_click,
      tipStr: ['百万豆子'],
      reportMode: ReportMode.next,
    });
    const way = await watchFor(SCENE, DotDateTask.millionBean);
    if (way !== null) {
      BiReportMgr.reportEvent(reportName.millionBean_Finish, null, ReportMode.next);
      this.showGains(await ask(this, () => httpSend.millionsBeansActGet(), {}, { late: true }));
    }
  }

  async onClickGetReward(): Promise<void> {
    this.showGains(await ask(this, () => httpSend.millionsBeansActRankReward(this.isClass), {}, { late: true }));
  }

  private showGains(gains: Gain[] | null): void {
    if (!gains || !this.isShown) return;
    const shown = gains.filter(({ rtp }) => rtp !== NOT_SHOWN);
    showRewards(
      TITLE,
      shown.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num })),
    );
    void this.init();
  }

  onClcikRules(): void {
    void ui.waitsOpen(Rules_Dialog, { actType: 'millionsBeans' });
  }
}

function showNumber(label: Label, code: string): void {
  label.string = code || NOT_DRAWN;
  label.fontSize = code ? 30 : 25;
}
