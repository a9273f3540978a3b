import { bind, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { SocketKey, socketUtilsOld } from '#client/src/net/websocket/SocketUtils.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { GamePattern } from '#protocol/cards.ts';
import { openPropShop } from '../bottom/propShop.ts';
import { rData } from '../tableinfo/RData.ts';
import { RoomComponentUiMod } from './RoomComponentUiMod.ts';

/** Shortest time between two taps, and between two checks of the connection. */
const INTERVAL_MS = 1000;
const LOOK_SCENE = '优先看牌';
/** Number of the look at the bottom cards in requests for props. */
const LOOK_PROP = 3;
/** When no look is left, the shop offers card counters. */
const COUNTER_GOODS = 51;
const BY_VIDEO = 2;
const mark = (name: DotName): void => void Dot.pickDot(DotData.dotName[name]);

/** Buttons before a hand: start it, or start it with a look at the bottom cards. */
export class StandbyArea extends RoomComponentUiMod {
  @bind(Node) btn_startgame!: Node;
  @bind(Node) btn_lookcard!: Node;
  @bind(Node) bubble!: Node;

  private pointclick = false;
  private startX = 0;
  /** `isStarting`: a start waits for the connection. `wantsLook`: it includes a look at the bottom cards. */
  private isStarting = false;
  private wantsLook = false;

  override onLoad(): void {
    super.onLoad();
    this.startX = this.btn_startgame.x;
    onTap(this.btn_startgame, () => this.onTap(() => void this.startGame(false)), this);
    onTap(this.btn_lookcard, () => this.onTap(() => this.lookFirst()), this);
  }

  override onEnable(): void {
    this.refresh();
  }

  override show(): void {
    this.node.active = !rData.isEyMode;
  }

  /**
   * Shows the buttons when the player may start a hand, and returns whether they show. `suppress` hides them in any case.
   */
  conditionShow(suppress = false): boolean {
    const mayStart =
      rData.isReplay === 0 &&
      !suppress &&
      TabelState.getMainStatus() <= GameState.EnterMatch &&
      rData.getSelfUserInfo()?.prepare === false &&
      !rData.isThisPattern([GamePattern.MATCH, GamePattern.RANK]);
    if (mayStart) {
      if (!this.node.active) this.reportShown();
      this.show();
      this.refresh();
      return true;
    }
    this.hide();
    const { thingsLevelState, thingsTaskState } = user;
    const hasThing = thingsLevelState === 1 || thingsTaskState === 1;
    if (rData.isReplay === 0 && !rData.isResume && hasThing) events.emit('showTheCardThingAni');
    return false;
  }

  private reportShown(): void {
    mark('lookPoker_standby_tv_exposure');
    DotFunction.tvToShareExposure();
    if (rData.lookCardCount !== 0) BiReportMgr.reportVideo(LOOK_SCENE, 1);
  }

  private refresh(): void {
    const mayLook = rData.cardGame.hasLandlord && !SwitchControl.isNewApp && !SwitchControl.hideAllAdvert;
    this.btn_lookcard.active = mayLook;
    this.btn_startgame.x = mayLook ? this.startX : 0;
    this.bubble.active = rData.lookCardCount !== 0;
  }

  private onTap(act: () => void): void {
    if (this.pointclick || !this.node.active) return;
    this.pointclick = true;
    this.retainer.setTimeout(() => (this.pointclick = false), INTERVAL_MS);
    act();
  }

  private lookFirst(): void {
    mark('Room_FristLookPoker');
    if (SwitchControl.hideAllAdvert) {
      if (rData.lookCardCount > 0) this.grantLook(BY_VIDEO);
      else void openPropShop(COUNTER_GOODS);
      return;
    }
    if (rData.lookCardCount === 0) {
      toast.show('今日次数已用完');
      return;
    }
    BiReportMgr.reportVideo(LOOK_SCENE, 2);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    AdExtensions.showVideo('normal', {
      showDot: DotData.dotName.lookPoker_standby_click_tv,
      shareData: { title, imageUrl, shareDot: [DotData.dotName.lookPoker_standby_click_share] },
      listener: { onFinish: (isDone, way) => isDone && this.grantLook(way) },
    });
    BiReportMgr.reportVideo(LOOK_SCENE, 3);
  }

  private grantLook(way: number): void {
    BiReportMgr.reportVideo(LOOK_SCENE, 4);
    mark(way === BY_VIDEO ? 'lookPoker_standby_finish_tv' : 'lookPoker_standby_finish_share');
    void dotDateTaskDo(way, DotDateTask.lookcard);
    void this.startGame(true);
  }

  /** Waits for the connection as long as the table is open. Further taps meanwhile start no other hand. */
  private async startGame(withLook: boolean): Promise<void> {
    this.wantsLook ||= withLook;
    if (this.isStarting) return;
    if (!isOnline()) toast.show('准备开始游戏', true);
    this.isStarting = true;
    while (!isOnline()) {
      await sleep(INTERVAL_MS);
      if (!this.isValid) return;
    }
    this.isStarting = false;
    toast.hide();
    const { gametype } = rData;
    if (this.wantsLook) void socketSend.getProp(LOOK_PROP, gametype);
    this.wantsLook = false;
    void askForNextHand();
    mark('Room_StartGame');
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_room_function, tipStr: ['开始游戏'] });
  }
}

const isOnline = (): boolean => socketUtilsOld.AllSocketState[SocketKey.main] === true;
