import {
  bind,
  bindAll,
  Label,
  Node,
  ProgressBar,
  RichText,
  type SpriteFrame,
  stopTweens,
  tween,
  type Vec2,
} from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { HallPage } from '#client/core/data/lobby.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { view } from '#client/framework/view/View.ts';
import { classicLevel, getNowPatternRightType } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { TitleBadgeView } from '#client/src/common/visual/TitleBadgeView.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { TitleRulesDialog } from '../../titleRules/TitleRulesDialog.ts';
import { hallData } from '../HallData.ts';
import { PowerChangeItem } from './PowerChangeItem.ts';
import type { RoomLevel } from './ScreenItem.ts';

declare global {
  interface ApcMembers {
    PowerSelectHall: typeof PowerSelectHall;
  }
}

/** X of the list, from the middle of the level changer. */
const LIST_LEFT = -450;
const HIGH_LEVEL = 4;
const RULES = 6;
const NO_STAMINA = 1;
const REFUSED_FOR_STAMINA = [2, 3];

/** The stamina hall. It shows the levels to start a round, or the state of the running one. */
export class PowerSelectHall extends UIDialog {
  static override PrefabRoute = R['hall-assets'].secondHall.prefab.powerHall;

  @bind(Node) btn_quit!: Node;
  @bind(Node) btn_help!: Node;
  @bind(Node) btn_powerInfo!: Node;
  @bind(Node) btn_upPoints!: Node;
  @bind(Node) btn_bonusGiftBag!: Node;
  @bind(Node) badge_click_area!: Node;
  @bind(TitleBadgeView) sp_badge!: TitleBadgeView;
  @bind(Label) lbl_titlePrimt!: Label;
  @bind(Node) node_schedule!: Node;
  /** The dialog that changes the level. */
  @bind(Node) nd_changer!: Node;
  @bind(List) changeScroll!: List;
  /** The panel with the running round. */
  @bind(Node) node_power!: Node;
  @bind(Node) label_lv!: Node;
  @bind(Node) btn_change!: Node;
  @bind(Node) btn_giveUp!: Node;
  @bind(Node) btn_continue!: Node;
  @bindAll(Node, 'node_heart') heart_arr!: Node[];
  @bind(RichText) label_loseCount!: RichText;
  @bind(Label) label_score!: Label;
  @bind(Label) label_needScore!: Label;
  @bind(ProgressBar) pb_upStar!: ProgressBar;
  @bind(Node) power_ani!: Node;
  /** By level. */
  sp_sessionName: SpriteFrame[] = [];
  spf_guest: SpriteFrame[] = [];
  /** Backgrounds of lower and higher levels. */
  sp_sessionBg: SpriteFrame[] = [];
  /** Full and empty heart. */
  heartSp_arr: SpriteFrame[] = [];

  override touchMask = false;
  override readonly isPage = true;
  /** It fills the window, so it opens without the scaling animation. */
  override needTween = false;
  private pageBelow: number = GamePattern.CLASSIC;
  private isPlaying = false;
  /** True from the tap on a level until the request for a table is sent. Further taps are ignored meanwhile. */
  private isBeginning = false;
  vazArr: RoomLevel[] = [];
  curGameType = 0;
  curItemWorldPos: Vec2 | null = null;
  /** Seconds until the next point of stamina. */
  leftTime = 0;
  /** The time of the next point in milliseconds. Hidden pages have no timers, so it is compared with the clock. */
  private nextAt = 0;

  override onInit(): void {
    const { retainer } = this;
    retainer.on('CUR_SELECT_SCREEN', this.onLevel, this);
    // After a reconnect, loads the stamina again: the reply to a purchase may have been lost.
    retainer.on('S2C_USERINFO', () => void socketSend.getPowerInfo());
    retainer.on('S2C_ENERGY_INFO', () => game.SCENE === Scene.Lobby && this.draw(), this);
    retainer.on('S2C_REQUEST_START_CHALLENGE', this.onStarted, this);
    retainer.on('S2C_EY_MATCH_REQUEST', ({ errCode }) => REFUSED_FOR_STAMINA.includes(errCode) && this.buy(), this);
    retainer.on('S2C_END_TITLE_INFO', this.onRoundOver, this);
    retainer.on('BEAN_TOO_MORE', this.takeLevel, this);
    retainer.on('NO_BEAN_FAST', () => this.takeLevel(), this);
    retainer.on('SHOP_ENTER', () => (this.node.active = false), this);
    retainer.on('SHOP_QUIT', () => (this.node.active = game.SCENE === Scene.Lobby), this);
    retainer.on('S2C_ENTER_MATCH', ({ errCode }) => this.onMatch(errCode), this);
    retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
    this.fit();
    this.bindTaps();
  }

  private bindTaps(): void {
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_quit, () => ui.close(this)],
      [this.btn_help, () => ui.waitsOpen(apc.PatternRulesDialog, RULES)],
      [this.btn_powerInfo, () => this.buy()],
      [this.btn_change, () => this.showChanger(true)],
      [this.btn_continue, () => this.goOn()],
      [this.btn_giveUp, () => this.askToGiveUp()],
      [this.btn_upPoints, () => ui.waitsOpen(apc.powerUpDialog)],
      [this.btn_bonusGiftBag, () => this.openBonusBag()],
      [this.badge_click_area, () => ui.waitsOpen(TitleRulesDialog, { openNum: 0 })],
    ];
    for (const [button, action] of taps) {
      const tap = (): void => {
        void action();
      };
      onTap(button, tap, this);
    }
  }

  /** The list of levels reaches to the right edge of the window. */
  private fit(): void {
    const { node, content } = this.changeScroll;
    const width = view.win_size.width / 2 - this.nd_changer.x - LIST_LEFT;
    node.width = content.parent!.width = width;
    node.x = LIST_LEFT + width / 2;
    for (const name of ['lbl_choose', 'nd_price']) this.nd_changer.getChildByName(name)!.x = node.x;
    content.parent!.x = -width / 2;
  }

  override onOpen(): void {
    if (hallData.secondhallType !== HallPage.Stamina) this.pageBelow = hallData.secondhallType;
    hallData.secondhallType = HallPage.Stamina;
    this.power_ani.active = this.node_power.active = this.nd_changer.active = false;
    this.drawTitle();
    this.vazArr = ModData.matchInfoObj.filter(({ gameType }) => patternOf(gameType) === GamePattern.CLASSIC);
    void socketSend.getPowerInfo();
  }

  /** Shows the lobby's page again. If a game begins, the player returns to this hall afterwards. */
  override onClose(): void {
    if (!this.isPlaying) hallData.secondhallType = this.pageBelow;
  }

  private onRoundOver(): void {
    this.drawTitle();
    void ui.waitsOpen(R['room-activityAssets'].premoteHall.prefab.promotedHall);
  }

  private onMatch(errCode: number): void {
    this.isPlaying = errCode === 0;
    if (!this.isPlaying) void socketSend.getPowerInfo();
  }

  // ---- display

  private get round(): Message<'energy', 'S2C_ENERGY_INFO'>['eInfo']['eyInfo'] | undefined {
    return ModData.energyInfo?.eyInfo;
  }

  private draw(): void {
    const { round } = this;
    if (round?.leftEy === 0) void socketSend.requestGiveUpChallenge();
    if (this.curGameType === 0) this.curGameType = classicLevel();
    this.showChanger(!round);
    if (round) this.drawRound(round);
    this.drawStamina();
    this.drawTitle();
  }

  private showChanger(isShown: boolean): void {
    this.nd_changer.active = isShown;
    this.node_power.active = !isShown;
    if (!isShown) return;
    const isRunning = Boolean(this.round);
    const heading = this.nd_changer.getChildByName('lbl_choose');
    NodeTool.setLabel(heading, isRunning ? '选一个场次，继续本轮' : '选一个场次，开始新的一轮');
    this.nd_changer.getChildByName('nd_price')!.active = !isRunning;
    this.changeScroll.numItems = this.vazArr.length;
    // Scrolls to the highlighted level, with the lower one still visible.
    const { gType } = getNowPatternRightType();
    this.changeScroll.scrollTo(this.vazArr.findIndex(({ gameType }) => gameType === gType) - 1);
    events.emit('SHOW_SECOND_HALL_SELECT_LIGHT');
  }

  private drawRound({ leftEy, gameCount, tScores }: NonNullable<PowerSelectHall['round']>): void {
    const [full, empty] = this.heartSp_arr;
    this.heart_arr.forEach((heart, index) => NodeTool.setSpriteFrame(heart, (index < leftEy ? full : empty)!));
    const [losses = 0, limit = 0] = gameCount;
    this.label_loseCount.node.active = limit > 1;
    this.label_loseCount.string = `再输 <color=#e4573f>${limit - losses}</color> 局 扣体力`;
    const [score = 0, target = 0] = tScores;
    this.label_score.string = String(score);
    this.label_needScore.string = String(Math.max(0, target - score));
    this.pb_upStar.progress = target > 0 ? Math.min(1, score / target) : 0;
    this.drawLevel();
  }

  private drawLevel(): void {
    NodeTool.setSpriteFrame(this.label_lv, this.sp_sessionName[this.curGameType % 10] ?? null);
  }

  private drawStamina(): void {
    const { energyVal, cdTime } = ModData.energyInfo!;
    this.stamina = energyVal[0] ?? 0;
    this.leftTime = cdTime;
    this.nextAt = serverNow() + cdTime * 1000;
    this.unschedule(this.countDown);
    this.node_schedule.active = cdTime > 0;
    if (cdTime <= 0) return;
    this.showTime();
    this.schedule(this.countDown, 1);
  }

  private set stamina(count: number) {
    NodeTool.setLabelForChild(this.btn_powerInfo, count);
  }

  private showTime(): void {
    NodeTool.setLabelForChild(this.node_schedule, utils.secondTimestamp2Time(this.leftTime));
  }

  private readonly countDown = (): void => {
    this.leftTime = Math.round((this.nextAt - serverNow()) / 1000);
    if (this.leftTime > 0) return this.showTime();
    this.unschedule(this.countDown);
    this.node_schedule.active = false;
    void socketSend.getPowerInfo();
  };

  private drawTitle(): void {
    const { titleLevel, titlePrint } = user;
    this.lbl_titlePrimt.string = `x ${titlePrint}`;
    void this.sp_badge.show(Math.max(1, titleLevel));
  }

  onChangeRender(item: Node, index: number): void {
    const level = this.vazArr[index]!;
    const digit = level.gameType % 10;
    const view = item.getComponent(PowerChangeItem)!;
    view.index = index;
    view.initData(level, {
      sessionName: this.sp_sessionName[digit] ?? null,
      guest: this.spf_guest[digit] ?? null,
      sp: this.sp_sessionBg[digit < HIGH_LEVEL ? 0 : 1] ?? null,
    });
    view.showSuitLight();
  }

  // ---- a round

  /** Starts a round on this level, or continues the running one there. */
  private onLevel(_name: string, gameType: number, place: Vec2 | null): void {
    if (this.isBeginning) return;
    this.curGameType = gameType;
    this.curItemWorldPos = place;
    if (this.round) {
      this.showChanger(false);
      this.drawLevel();
    } else void this.begin(gameType);
  }

  private async begin(gameType: number): Promise<void> {
    this.isBeginning = true;
    const reply = await socketSend.requestStartChallenge(gameType);
    if (reply?.errCode !== 0) this.isBeginning = false;
  }

  /** Starts or continues the round on the level that a refusal has named, or on the best one for the player's beans. */
  private takeLevel(gameType = classicLevel()): void {
    const index = this.vazArr.findIndex((level) => level.gameType === gameType);
    if (index < 0) return;
    const isPlaying = Boolean(this.round);
    table.choose(gameType);
    this.onLevel('', gameType, this.changeScroll.getItemByListId(index)?.toWorld() ?? null);
    if (isPlaying) this.goOn();
  }

  private onStarted({ errCode, eInfo }: Message<'energy', 'S2C_REQUEST_START_CHALLENGE'>): void {
    if (errCode === NO_STAMINA) return this.buy();
    if (errCode !== 0) return this.play(false);
    this.stamina = eInfo.energyVal[0] ?? 0;
    if (!this.curItemWorldPos) return this.play(true);
    const mark = this.power_ani;
    const { x, y } = mark.parent!.toLocal(this.curItemWorldPos);
    stopTweens(mark);
    mark.setPosition(x, y);
    mark.active = true;
    tween(mark)
      .by(0.5, { y: 100 })
      .delay(0.5)
      .call(() => (mark.active = false))
      .delay(0.5)
      .call(() => this.play(true))
      .start();
  }

  /**
   * Requests a table. The hall closes when the table opens. If the request is refused, the player is back in the lobby, or
   * with too many beans is offered another level here.
   */
  private play(isFresh: boolean): void {
    const TOO_RICH = 7;
    this.isBeginning = false; // the waiting view blocks taps from here on
    const finishCallback = (): void => {
      if (this.isValid && !this.isPlaying && table.enterCode !== TOO_RICH) ui.close(this);
    };
    const request = { gameType: this.curGameType, isFast: false, isPower: true };
    events.emit('PREPARE_TO_ROOM', isFresh ? { ...request, finishCallback } : request);
  }

  private goOn(): void {
    if (this.round?.leftEy === 0) void socketSend.requestGiveUpChallenge();
    else this.play(false);
  }

  private askToGiveUp(): void {
    tipsUI.ask('现在退出比赛将会扣除印记和剩余参赛体力哦，确定退出？', () => void socketSend.requestGiveUpChallenge());
  }

  private buy(): void {
    void ui.waitsOpen(apc.PowerNotEnoughDialog);
  }

  private async openBonusBag(): Promise<void> {
    const reply = await socketSend.getShopPropInfo(1);
    if (this.isValid) void ui.waitsOpen(apc.bonusGiftBagDialog, reply?.rInfo);
  }
}

apc.defineVar('PowerSelectHall', PowerSelectHall);
