import { bind, Label, Node, type SpriteFrame } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playDraw } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { GameJsonMgr } from '#client/src/gameJson/main/GameJsonManager.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType, ManorRewardPropType, UITransform } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { logger } from '#engine/log.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { LuckyTurnplateRulesDialog, readWheelRules } from './LuckyTurnplateRulesDialog.ts';
import { PrizeWheel } from './PrizeWheel.ts';
import type { TurnplateItem } from './TurnplateItem.ts';

const log = logger('lobby');

declare global {
  interface ApcMembers {
    LucklyTurnplateDialog: typeof LuckyTurnplateDialog;
  }
}

/** The price of a turn. */
enum Condition {
  None,
  Share,
  VideoOrShare,
  Video,
}

const SCENE = '幸运转盘';
const AGAIN = '奖励界面再领一次';
const PROPS = 5;
const { reportName } = BiReportName;

/** The daily wheel with eight prizes, a page of the daily gifts. */
export class LuckyTurnplateDialog extends XComponent {
  @bind(Node) btn_rules!: Node;
  @bind(Node) btn_draw!: Node;
  @bind(Node) btn_hub!: Node;
  @bind(Label) lbl_count!: Label;
  @bind(Label) lbl_tips!: Label;
  @bind(Node) nd_video!: Node;
  @bind(PrizeWheel) nd_prizes!: PrizeWheel;
  /** Beans from few to many, then coupons and props. */
  pictures: SpriteFrame[] = [];

  _count = 0;
  multipleArr = { cond: 0, multiple: 0, multipleCond: 0 };
  _isRunningStatus = false;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_rules, () => this._onClickRules(), this);
    for (const button of [this.btn_draw, this.btn_hub]) onTap(button, this.luckDraw, this);
    onNewDay(this, () => this._isRunningStatus || this.init());
    BiReportMgr.reportVideo(SCENE, 1);
  }

  onOpen(): void {
    BiReportMgr.replaceTipsReport({ rData: reportName.activity_exposure, tipStr: [SCENE] });
    void this.init();
  }

  async init(): Promise<void> {
    const reply = await readWeb(this, () => httpSend.getTurnplateData());
    if (!reply) return;
    const { maxTimes, free, multipleArr, reward } = reply;
    this.lbl_tips.string = `幸运转盘每日参与次数上限为${maxTimes}次\n凌晨0点刷新`;
    this.lbl_count.string = String(free);
    this._count = free;
    if (free > 0) {
      this.multipleArr = multipleArr;
      this.contorlLotteryBtn(!this._isRunningStatus);
      user.redPointStatus.turnplate = 1;
    } else this.noLotteryChance();
    this.nd_video.active = free > 0 && this.condition !== Condition.None;
    if (this.condition === Condition.VideoOrShare) DotFunction.tvToShareExposure();
    this.nd_prizes.nd_items.forEach((item, at) => this.fillItem(item, reward[at]!));
  }

  private fillItem(item: TurnplateItem, { name, rtp, tid }: WebPayload<'vizLuckyTrun init'>['reward'][number]): void {
    const isBeans = rtp === 1;
    const picture = isBeans ? tid - 1 : rtp === 2 || rtp === 3 ? PROPS + rtp - 2 : -1;
    item.initRewardNode(this.pictures[picture] ?? null, isBeans ? `${name}游戏豆` : name);
  }

  noLotteryChance(): void {
    user.redPointStatus.turnplate = 0;
    this.contorlLotteryBtn(false);
  }

  contorlLotteryBtn(enabled: boolean): void {
    this.btn_draw.getComponent(Button)!.disable = !enabled;
  }

  // ---- a turn

  private get condition(): Condition {
    const { cond } = this.multipleArr;
    return cond !== 0 && game.ISAPP === 1 ? Condition.Video : cond;
  }

  luckDraw(): void {
    if (this._count <= 0) {
      log.info('次数不足');
      return;
    }
    if (this._isRunningStatus) return;
    if (this.condition === Condition.None) void this.turnplateReward(true, 0);
    else {
      this.earn(this.condition, 'normal', SCENE, '免费领取', (way) => void this.turnplateReward(true, way));
    }
  }

  /** Gets a turn for a share or a video. */
  private earn(
    condition: Condition,
    key: 'normal' | 'luckyDraw',
    scene: string,
    tip: string,
    done: (way: number) => void,
  ): void {
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key });
    const shareData = { title, imageUrl };
    const finish = (ok: boolean, way: number): void => {
      if (ok) done(way);
    };
    BiReportMgr.reportVideo(scene, 2, '', ReportMode.next);
    BiReportMgr.replaceTipsReport({
      rData: reportName.click_free_coin,
      tipStr: [SCENE, tip],
      reportMode: ReportMode.next,
    });
    if (condition === Condition.Share) ShareExtensions.share(shareData, finish);
    else {
      const fallBack = condition === Condition.Video ? {} : { shareData };
      AdExtensions.showVideo('normal', { listener: { onFinish: finish }, ...fallBack });
    }
    BiReportMgr.reportVideo(scene, 3);
  }

  async turnplateReward(ok: boolean, way: number): Promise<void> {
    if (!ok || this._isRunningStatus) return;
    BiReportMgr.reportVideo(SCENE, 4);
    void dotDateTaskDo(way, DotDateTask.luckyturn);
    playDraw();
    this.setRunning(true);
    const prize = await ask(this, httpSend.getTurnplateRewardId(1));
    if (!this.isValid) {
      events.emit('DAILY_GIFT_FROZEN', false);
      return;
    }
    if (prize) {
      await this.nd_prizes.turnTo(prize.id);
      this.showPrize(prize);
    }
    this.setRunning(false);
    if (prize) void this.init();
  }

  private setRunning(isRunning: boolean): void {
    this._isRunningStatus = isRunning;
    events.emit('DAILY_GIFT_FROZEN', isRunning);
    this.contorlLotteryBtn(!isRunning);
  }

  // ---- the prize

  private showPrize({ rtp, tid, bouns, multiple }: WebPayload<'vizLuckyTrun draw'>): void {
    void apc.DailyGiftDt!.updateHallWelfareState();
    ManorRewardDialog.showUI({
      propInfo: [{ id: calculateUnitID(rtp, tid), num: bouns }],
      propType: ManorRewardPropType.PROP,
      dialogData: {
        title: SCENE,
        multiple: `${multiple}倍奖励`,
        btnType: BtnType.MULTIPLE,
        isShowBanner: false,
        callBack: {
          normalGetFunc: (dialog) => this._normalGetReward(dialog),
          multipleGetFunc: (dialog) => this._multipleGetReward(dialog),
        },
      },
    });
  }

  async _normalGetReward(dialog: ManorRewardDialog): Promise<void> {
    if (await ask(dialog, httpSend.getTurnplateReward_Multiple(0, 0))) ui.close(dialog);
  }

  _multipleGetReward(dialog: ManorRewardDialog): void {
    const { cond } = this.multipleArr;
    const condition = cond === Condition.None ? Condition.VideoOrShare : cond;
    this.earn(condition, 'luckyDraw', AGAIN, '2倍领取', (way) => void this.takeTwice(dialog, way));
  }

  private async takeTwice(dialog: ManorRewardDialog, way: number): Promise<void> {
    BiReportMgr.reportVideo(AGAIN, 4);
    BiReportMgr.reportEvent(reportName.LuckyTurn_MoreGet);
    void dotDateTaskDo(way, DotDateTask.luckyturn);
    const reply = await ask(dialog, httpSend.getTurnplateReward_Multiple(0, 1));
    if (!reply) return;
    dialog.rewardInfo.propInfo[0]!.num = reply.reward.bouns;
    dialog.changeUI(UITransform.MULTIPLE_TO_OK);
  }

  // ---- the rules

  async _onClickRules(): Promise<void> {
    const file = await GameJsonMgr.loadRemoteJsonData(ConfigMgr.serverCfg.cfgNew, 'gameCommonJson');
    const { luckyTurn = {} } = (file?.json ?? {}) as { luckyTurn?: Record<string, string> };
    if (this.isValid) void ui.waitsOpen(LuckyTurnplateRulesDialog, readWheelRules(luckyTurn));
  }
}

apc.defineVar('LucklyTurnplateDialog', LuckyTurnplateDialog);
