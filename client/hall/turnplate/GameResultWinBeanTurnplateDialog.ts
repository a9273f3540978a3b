import { bind, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { playDraw } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { mathUtils } from '#client/framework/shared/utils/MathUtils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { askForDiamonds, GO_SHOPPING } from '#client/src/common/askForDiamonds.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType, ManorRewardPropType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { NO_REPLY, ask, read } from '#client/src/net/ask.ts';
import { mainSocket, CLAIM } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { LuckyTurnplateRulesDialog } from './LuckyTurnplateRulesDialog.ts';
import { PrizeWheel } from './PrizeWheel.ts';

declare global {
  interface Doors {
    GameResultWinBeanTurnplateDialog?: typeof GameResultWinBeanTurnplateDialog;
  }
}

const NAME = '豆子翻倍转盘';
const RULES = [
  '胜利金额小于1亿可触发获胜翻倍奖励，完成一次视频观看即可免费抽奖，每日只能免费抽取一次，第二次起抽取需要消耗钻石，抽奖次数每日24点刷新',
  '抽到倍数奖励后，根据您所获得的获胜游戏豆进行翻倍获取',
  '抽奖概率如下:',
];
/** For each picture, the lowest multiple as a part of the largest one. */
const HEAPS = [0.75, 0.45, 0];

enum Way {
  Diamonds,
  Video,
}
const POOR = 3;
const CLOSED: Readonly<Record<number, string>> = { 1: '抽奖失败，请稍后再试', 2: '抽奖未开放' };
const REFUSED: Readonly<Record<number, string>> = { 1: '抽奖失败，请重试', 2: '抽奖次数用完了', [POOR]: '钻石不足' };

/** The wheel after a won hand. Its prizes are multiples of the beans won. */
export class GameResultWinBeanTurnplateDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].gameResultWinBeanTurnplate.prefab.gameResultWinBeanTurnplateDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_rules!: Node;
  @bind(Node) btn_draw!: Node;
  @bind(Node) btn_hub!: Node;
  @bind(PrizeWheel) nd_prizes!: PrizeWheel;
  @bind(Node) nd_video!: Node;
  @bind(Label) lbl_tvCount!: Label;
  @bind(Node) nd_price!: Node;
  @bind(Label) lbl_drawPrice!: Label;
  /** Heaps of beans, the largest first. */
  pictures: SpriteFrame[] = [];

  _cacheData: Message<'common', 'S2C_WIN_LOTTERY_INFO'> | null = null;
  _isRunningStatus = false;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_rules, this.openRules, this);
    for (const button of [this.btn_draw, this.btn_hub]) onTap(button, this.draw, this);
  }

  override onOpen(): void {
    const { dialog_show, resultWinDouble_exposure } = BiReportName.reportName;
    BiReportMgr.replaceTipsReport({ rData: dialog_show, tipStr: [NAME] });
    BiReportMgr.reportEvent(resultWinDouble_exposure);
    void this.load();
  }

  private async load(): Promise<void> {
    const names = ['C2S_WIN_LOTTERY_INFO', 'S2C_WIN_LOTTERY_INFO'] as const;
    const data = await ask(this, read('common', names, null, CLOSED));
    if (!data || !this.node.activeInHierarchy) return;
    const { videoCnt, costDiamond, itemLotteryList } = data;
    this._cacheData = data;
    this.lbl_tvCount.string = String(videoCnt);
    this.lbl_drawPrice.string = String(costDiamond);
    this.nd_video.active = videoCnt > 0;
    this.nd_price.active = videoCnt === 0;
    itemLotteryList.forEach(({ base }, at) => {
      const multiple = mathUtils.parsePercentage(base);
      const heap = HEAPS.findIndex((least) => multiple >= least);
      this.nd_prizes.nd_items[at]?.initRewardNode(this.pictures[heap] ?? null, `${multiple}倍`);
    });
  }

  // ---- a turn

  private draw(): void {
    if (this._isRunningStatus || !this._cacheData) return;
    const { videoCnt, costDiamond } = this._cacheData;
    if (videoCnt > 0) this.watchVideo();
    else if (!canPay(costDiamond)) askForDiamonds(undefined, undefined, GO_SHOPPING);
    else void this.turn(Way.Diamonds);
  }

  private watchVideo(): void {
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    const onFinish = (isSeen: boolean): void => {
      if (!isSeen || !this.isValid) return;
      void dotDateTaskDo(2, DotDateTask.luckyturn);
      void this.turn(Way.Video);
    };
    AdExtensions.showVideo('normal', { listener: { onFinish }, shareData: { title, imageUrl } });
  }

  private async turn(type: Way): Promise<void> {
    if (this._isRunningStatus) return;
    playDraw();
    this.setRunning(true);
    const drawing = ['common', 'C2S_DO_WIN_LOTTERY'] as const;
    const options = { ...CLAIM, timeout: 10_000, retry_interval: 3000 };
    const reply = await mainSocket.sendSync(drawing, { type }, ['common', 'S2C_DO_WIN_LOTTERY'], options);
    if (!this.isValid) return;
    const sector = reply?.data.itemLotteryList[0];
    if (!reply || reply.data.errCode !== 0 || !sector) {
      this.setRunning(false);
      if (reply) this.refuse(reply.data.errCode);
      else toast.show(NO_REPLY);
      return;
    }
    await this.nd_prizes.turnTo(sector.id - 1);
    this.setRunning(false);
    this.showPrize(reply.data.lotteryCoin);
    ui.close(this);
  }

  private setRunning(isRunning: boolean): void {
    this._isRunningStatus = this.isLock = isRunning;
    this.btn_draw.getComponent(Button)!.disable = isRunning;
    if (!isRunning) events.emit('DAILY_GIFT_FROZEN', false);
  }

  private refuse(code: number): void {
    if (REFUSED[code]) toast.show(REFUSED[code]);
    if (code === POOR) askForDiamonds(undefined, undefined, GO_SHOPPING);
  }

  private showPrize(num: number): void {
    void apc.DailyGiftDt!.updateHallWelfareState();
    ManorRewardDialog.showUI({
      propInfo: [{ id: WarehouseID.Bean, num }],
      propType: ManorRewardPropType.PROP,
      dialogData: { title: NAME, btnType: BtnType.COMMON },
    });
  }

  // ---- the rules

  private openRules(): void {
    if (!this._cacheData) return;
    const { itemLotteryList: sectors } = this._cacheData;
    const all = sectors.reduce((sum, { rate }) => sum + rate, 0);
    const beans = warehouseConfigTable.get(WarehouseID.Bean)?.name;
    const perData = sectors.map(({ base, rate }) => ({
      name: `${beans}${mathUtils.parsePercentage(base)}倍`,
      per: `${Math.floor((rate * 100) / all)}%`,
    }));
    const text = RULES.map((rule, at) => `${at + 1}. ${rule}`).join('\n');
    void ui.waitsOpen(LuckyTurnplateRulesDialog, { text, perData: beans ? perData : [] });
  }
}

apc.defineVar('GameResultWinBeanTurnplateDialog', GameResultWinBeanTurnplateDialog);
