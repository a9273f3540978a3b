import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { UITransform } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { HandReward } from '#protocol/numbers.ts';
import { updatePropCount } from './raiseProp.ts';

type Reward = Message<'common', 'S2C_TITLE_REWARD'>['rInfo'][number];

/** For each kind of reward: the item that shows it, and the code of its prop counter. */
const KINDS: Readonly<Record<number, { item: number; prop?: number }>> = {
  1: { item: 50 },
  2: { item: 53, prop: 53 },
  3: { item: 51, prop: 51 },
  4: { item: 52, prop: 52 },
};

const OWN_SEAT = 0;
const BEANS = 0;
const ONE_BUTTON = 1;
const WITH_DOUBLE = 2;
const VIDEO_SCENE = '奖励界面再领一次';
const BY_VIDEO = 1;

/** Reward for reaching a title for the first time. Its beans are held back until the dialog shows them. */
export class TitleRewardInRoom {
  level = 0;
  preLevel = 0;
  name = '';
  rInfo: Reward[] = [];
  /** The beans held back, and the player's balance with them. */
  temporaryMoney = 0;
  temprarySum = 0;

  take({ level, name, preLevel, rInfo }: Message<'common', 'S2C_TITLE_REWARD'>): void {
    Object.assign(this, { level, name, preLevel, rInfo });
    for (const { type, count } of rInfo) this.updateProp(type, count);
  }

  /** Drops prizes that the player has already seen. The server sends them again with the result after a reload. */
  endReading(): void {
    this.rInfo = [];
  }

  updateProp(kind: number, count: number): void {
    const code = KINDS[kind]?.prop;
    if (code) updatePropCount(code, count);
  }

  addTmpMoneyInNewRich(): void {
    if (this.temporaryMoney > 0) user.updateNewRich.coin = this.temprarySum;
    this.resetTmpMoney();
  }

  /** Adds the beans to the balance, which the seat shows as well. */
  private payOut(): void {
    const { temporaryMoney } = this;
    this.addTmpMoneyInNewRich();
    events.emit('S2C_UPDATE_MONEY', OWN_SEAT, BEANS, temporaryMoney);
  }

  resetTmpMoney(): void {
    this.temporaryMoney = this.temprarySum = 0;
  }

  /**
   * Shows the reward once, if the hand has raised the title. `goOn` runs when it has been read. Returns false without a
   * reward.
   */
  showReward(isRaised = false, goOn?: () => void): boolean {
    if (this.rInfo.length === 0 || !isRaised) return false;
    this.payOut();
    const propInfo = this.rInfo.flatMap(({ type, count: num }) => (KINDS[type] ? { id: KINDS[type].item, num } : []));
    this.rInfo = [];
    ManorRewardDialog.showUI({
      propInfo,
      dialogData: {
        title: `首次获得头衔“${this.name}”奖励`,
        multiple: '翻倍领取',
        isShowBanner: false,
        btnType: SwitchControl.hideAllAdvert ? ONE_BUTTON : WITH_DOUBLE,
        callBack: {
          normalGetFunc(dialog) {
            toast.show('领取成功');
            dialog.hideSelf();
          },
          multipleGetFunc: (dialog) => this.watchForMore(dialog),
          callBack: () => goOn?.(),
        },
      },
    });
    return true;
  }

  private watchForMore(dialog: ManorRewardDialog): void {
    BiReportMgr.reportVideo(VIDEO_SCENE, 2, '', ReportMode.next);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    const onFinish = (isFinished: boolean): void => void (isFinished && this.claimMore(dialog));
    AdExtensions.showVideo('normal', { listener: { onFinish }, shareData: { title, imageUrl } });
    BiReportMgr.reportVideo(VIDEO_SCENE, 3, '', ReportMode.next);
  }

  private async claimMore(dialog: ManorRewardDialog): Promise<void> {
    BiReportMgr.reportVideo(VIDEO_SCENE, 4, '', ReportMode.next);
    void dotDateTaskDo(2, DotDateTask.dailywatch);
    const gain = await ask(dialog, socketSend.getAddReward(table.gametype, HandReward.TitlePrizes, BY_VIDEO));
    if (!gain || gain.reward.length === 0) return;
    this.payOut();
    toast.show('领取成功');
    if (!dialog.isValid) return;
    // The dialog shows the amounts that fly to the purse.
    const more = new Map(gain.reward.map(({ type, reward }) => [KINDS[type]?.item, Number(reward)]));
    const { rewardInfo } = dialog;
    rewardInfo.propInfo = rewardInfo.propInfo.map((entry) => ({
      ...entry,
      num: Number(entry.num) + (more.get(entry.id) ?? 0),
    }));
    dialog.changeUI(UITransform.MULTIPLE_TO_OK);
  }
}
