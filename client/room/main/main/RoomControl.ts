// The card room. What it shows depends only on the table's state, and is refreshed after every event.

import { bind, instantiate, Label, makeAhead, Node, Prefab, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { Vote } from '#client/room/openRoom/vote/Vote.ts';
import { claimEarnedBeans } from '#client/src/common/earnedBeans.ts';
import { roomRewardGetTypeDot, wxReportScene } from '#client/src/common/mod/functions/reports.ts';
import { getAddRewardToasTips } from '#client/src/common/mod/functions/rewards.ts';
import { getRoomGameName } from '#client/src/common/mod/functions/rooms.ts';
import { WxSceneReport } from '#client/src/common/mod/kinds.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { FlyCoinKey } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { HandReward, Scene } from '#protocol/numbers.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { RoomBubbleView } from '../../newMain/layer_bubble/RoomBubbleView.ts';
import { RoomPlayerView } from '../../newMain/player/RoomPlayerView.ts';
import { DissoluRoomDialog } from '../../openRoom/dissolu/DissoluRoomDialog.ts';
import { GameRankDialog, standings } from '../../openRoom/records/GameRankDialog.ts';
import { GameRecordDialog } from '../../openRoom/records/GameRecordDialog.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame, isFriendGame, isMatchGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { ClockArea } from '../ui/ClockArea.ts';
import { RemeberPoker } from '../ui/RemeberPoker.ts';
import { RoomTipsInfoArea } from '../ui/RoomTipsInfoArea.ts';
import { TipsArea } from '../ui/TipsArea.ts';
import { aidText } from './aidText.ts';
import { layCloth } from './cloth.ts';
import * as gridAds from './gridAds.ts';
import { HandEnding } from './HandEnding.ts';
import { MatchSearch } from './MatchSearch.ts';
import { RoomOperateBtnCrl } from './RoomOperateBtnCrl.ts';
import { resultPanel, RoomUIControl } from './RoomUIControl.ts';

declare global {
  interface Doors {
    RoomControl?: typeof RoomControl;
  }
}

const PLAYER_CARD_Z = 1000;
const COUNTER_Z = 1001;

const AID_TIPS_SECONDS = 4;
/** How long the opening table waits for the effects of big plays. */
const EFFECTS_WAIT_MS = 500;
/** Rewards that leave open dialogs alone. After the others, the dialogs close and the result or the next hand follows. */
const KEEPS_DIALOGS: readonly number[] = [HandReward.LostStar, HandReward.TitlePrizes, HandReward.LostTitle];

const { reportName } = BiReportName;

export class RoomControl extends UIScene {
  static override PrefabRoute = R['room-coreAssets'].prefab.newRoom;

  easyPlayerInfo: Prefab | null = null;
  cardRecord: Prefab | null = null;
  replayArea: Prefab | null = null;
  @bind(Node) nd_cloth!: Node;
  @bind(Label) logo_label!: Label;
  @bind(Node) logo!: Node;
  @bind(RoomTipsInfoArea, 'nd_layer_game/layer_gameTips') tipsArea!: RoomTipsInfoArea;
  @bind(RoomOperateBtnCrl, 'layer_operateBtn') comp_operateBtnCrl!: RoomOperateBtnCrl;
  @bind(Vote) nd_vote!: Vote;

  uiCrl!: RoomUIControl;
  private search!: MatchSearch;
  private ending!: HandEnding;
  /** A vote has ended the series. The player leaves after reading the final ranking. */
  private showsLastRanking = false;
  pokerAniNode: Node | null = null;
  _cardRecordComp: RemeberPoker | null = null;
  _easyPlayerInfo: PlayerCard | null = null;
  winDouScheduleFun: (() => void) | null = null;

  private readonly onShow = (): void => {
    if (!rData.isEndGame) this.initGame();
  };

  // Opening and closing

  override async onAsync(): Promise<void> {
    const effects = Promise.race([this.loadEffects(), sleep(EFFECTS_WAIT_MS)]);
    await Promise.all([layCloth(this, this.nd_cloth.sprite!), this.makeSeats(), effects]);
  }

  /**
   * The effects are as large a download as the rest of the table. On a slow connection the first hand begins without them.
   */
  private async loadEffects(): Promise<void> {
    const { value: prefab } = await this.retainer.load(R['room-coreAssets'].prefab.Animation);
    if (this.isValid && prefab) this.addEffects(instantiate(prefab));
  }

  /** Creates the parts of every seat while the table loads. All at once would take longer than a frame. */
  private async makeSeats(): Promise<void> {
    const seats = roomClassics.getSeatLen();
    const tips = this.node.getComponentInChildren(TipsArea);
    const ofEach = [
      this.node.getComponentInChildren(RoomPlayerView)?.pre_playerItem,
      this.node.getComponentInChildren(ClockArea)?.pre_clock,
      this.node.getComponentInChildren(RoomBubbleView)?.pre_bubbleChat,
      tips?.pre_playTips,
      tips?.pre_replayThink,
    ];
    for (const prefab of ofEach) if (prefab) await makeAhead(prefab, seats);
    if (this.cardRecord) await makeAhead(this.cardRecord, 1);
  }

  /** Puts the effects below the buttons, so that they don't hide the player's turn. */
  private addEffects(node: Node): void {
    this.pokerAniNode = node;
    this.node.addChild(
      node,
      this.node.children.findIndex(({ name }) => name === 'layer_operateBtn'),
    );
  }

  override onInit(): void {
    BiReportMgr.reportEvent(reportName.inToRoom, null, ReportMode.direct);
    wxReportScene(WxSceneReport.ToRoom);
    flyCoin2.setNewKey(FlyCoinKey.Room);
    roomClassics.initRootView(this);
    this.uiCrl = this.node.getComponent(RoomUIControl)!;
    this.search = this.node.getComponent(MatchSearch)!;
    this.ending = this.node.getComponent(HandEnding)!;
    this.setScreen();
    this.comp_operateBtnCrl.registerComp();
    audio.playMusic(R.gameSound.music.bgm_room);
    rData.enterRoom();
    game.SCENE = Scene.Room;
    void socketSend.getSecondHallInfo();
    this.listen();
    application.ins.onShow(this.onShow);
    gridAds.setUp(this);
  }

  private setScreen(): void {
    const { ratio_type: ratio } = view;
    if (ratio === RatioType.x18_9) this.uiCrl.sceen189();
    else if (ratio === RatioType.Pad) this.uiCrl.sceenIpad();
    else this.uiCrl.sceen169();
  }

  private onResized(shape: RatioType): void {
    rData.fitScreen(shape); // screen shapes and ratio types share their numbers
    void layCloth(this, this.nd_cloth.sprite!);
  }

  private listen(): void {
    const { retainer } = this;
    retainer.on(view.adapter.event.ON_RESIZED, this.onResized, this);
    retainer.on('SHOW_PLAYER_CARD', this.showEasyPlayerInfo, this);
    retainer.on('S2C_VIZ_PREPARE', this.onShowStandby, this);
    retainer.on('S2C_START_GAME', this.onStartGame, this);
    retainer.on('S2C_QUITROOM', this.quitRoom, this);
    retainer.on('S2C_WHO_FIRST', this.s2c_whoFrist, this);
    retainer.on('S2C_JDZ', () => this.onJDZ(), this);
    retainer.on('S2C_OVER_JDZ', this.onJDZ, this);
    retainer.on('OVER_JDZ_ANI_UPDATE', this.onDouble, this);
    retainer.on('S2C_FIRST_OUTCARDS', this.onDouble, this);
    retainer.on('SHOW_WILD', this.onShowWild, this);
    retainer.on('S2C_ENTER_MATCH', this.onEnterMatch, this);
    retainer.on('S2C_SOMEONE_MATCH', this._showVipTips, this);
    retainer.on('S2C_SOMEONE_ENTERROOM', this._showVipTips, this);
    retainer.on('NEXT_GAME', this.onNextGame, this);
    retainer.on('S2C_END_GAME', (isFriendRoom) => this.onEndGame(isFriendRoom), this);
    retainer.on('S2C_RECOVER_GAME', this.recoverGame, this);
    retainer.on('REP_RECOVER_OVERREPLAY', this.recoverGame, this);
    retainer.on('S2C_ADD_REWARD', this.addRewardCallback, this);
    retainer.on('S2C_BANKRUPT_INFO', this.bankruptTips, this);
    retainer.on('HIDE_RESULTPANEL', this.onHideResultPanel, this);
    retainer.on('S2C_PLAYBACK_INFO', this.s2c_playBackInfo, this);
    retainer.on('GO_NEXT', this._goNext, this);
    retainer.on('S2C_ROOM_ID', this.stateToHall, this);
    retainer.on('AGAIN_POST', this.againPostDO, this);
    retainer.on('GET_RESULTREWARD_LATER', this.getRewardLater, this);
    retainer.on('WIN_DOU_LEFT_TIME', this.reciveWinDouTime, this);
    retainer.on('REP_S2C_START_GAME', this.newReplayGame, this);
    retainer.on('REP_S2C_OVER_JDZ', this.onShowBottomPoker, this);
    retainer.on('REP_INGAME_BOTTOMPOKER', this.onShowBottomPoker, this);
    retainer.on('REP_INGAME_WILDPOKER', this.onShowWild, this);
    retainer.on('REP_OVERPLAY', this.overReplayShow, this);
  }

  override onOpen(): void {
    this.addDynamicNodes();
    this.initGame();
    this.updateRoomLogoLabel();
    // The hand had ended before the room opened.
    if (rData.isEndGame && !isMatchGame(rData.gamePattern)) {
      this.scheduleOnce(() => this.onEndGame(isFriendGame(rData.gamePattern)), 0);
      void claimEarnedBeans();
    }
    if (TabelState.getMainStatus() === GameState.StartGame) this._showRoomPlayTips();
    this._showVipTips();
    ui.closeAs(UIDialog);
    // Asks a player who returns during a vote.
    this.nd_vote.registerComp();
    if (isFriendGame(rData.gamePattern)) void socketSend.getShopPropInfo(-1);
  }

  private addDynamicNodes(): void {
    const add = (prefab: Prefab | null, zIndex = 0): Node | null => {
      if (!prefab) return null;
      const node = instantiate(prefab);
      node.zIndex = zIndex;
      this.node.addChild(node);
      return node;
    };
    this._cardRecordComp = add(this.cardRecord, COUNTER_Z)?.getComponent(RemeberPoker) ?? null;
    this._cardRecordComp?.onInstantiate();
    this.uiCrl.makeReplayArea = () => add(this.replayArea);
    void res.preloadDir(R['room-coreAssets'].intoDir('texture/emoji')).then(() => res.preload(resultPanel()));
  }

  override onClose(): void {
    roomClassics.cancelRootView();
    events.offThisArg(this);
    application.ins.offShow(this.onShow);
    this._cardRecordComp?.offEvent();
    gridAds.dispose(this);
  }

  /** Opens the small card of a player beside the seat. */
  showEasyPlayerInfo(seat: number, at: Vec2): void {
    if (!this._easyPlayerInfo && this.easyPlayerInfo) {
      const node = instantiate(this.easyPlayerInfo);
      node.zIndex = PLAYER_CARD_Z;
      this.node.addChild(node);
      this._easyPlayerInfo = node.getComponent('EasyPlayerInfoPanel') as PlayerCard | null;
      this._easyPlayerInfo?.onInstantiate();
    }
    this._easyPlayerInfo?.show(seat, at);
  }

  // Areas for each state of the table

  initGame(): void {
    this.updatePrepareBox();
    this.refreshGameState();
    if (rData.isReplay === 1) this.uiCrl.showReplayPanel();
    else this.uiCrl.hideReplayPanel();
    this.search.show();
  }

  private updatePrepareBox(isSuppressed = false): void {
    this.comp_operateBtnCrl.comp_perpareCom?.conditionShow(isSuppressed);
  }

  refreshGameState(): void {
    this.onShowHandPoker();
    this.onJDZ();
    this.onShowBottomPoker();
    this.onShowWild();
    this.onDouble();
  }

  onShowHandPoker(): void {
    const isDealt = rData.compareState([GameState.StartGame, GameState.GameOver], ['>=', '<']);
    if (rData.isReplay === 1 || isDealt) this.uiCrl.showHandPokerArea();
    else this.uiCrl.hideHandPokerArea();
  }

  /** Shows the bidding buttons when the player has to call or grab. */
  onJDZ(): void {
    if (!rData.cardGame.hasLandlord || isBreakThroughGame(rData.gamePattern)) return;
    const isBidding = rData.compareState([GameState.TurnCallDZ, GameState.GrabDZ], ['>=', '<=']);
    const isAsked = isBidding && rData.dzInfo.turnSid !== 0 && rData.nowTurnId === 0;
    if (rData.isReplay === 0 && isAsked) this.uiCrl.showSnatchArea();
    else this.uiCrl.hideSnatchArea();
  }

  onShowBottomPoker(): void {
    if (TabelState.getMainStatus() > GameState.StartGame) rData.endDealing();
    const state = rData.isReplay === 1 ? TabelState.getReplayMainStatus() : TabelState.getMainStatus();
    if (state >= GameState.StartGame && rData.isOverPostPoker) this.uiCrl.showBottomPokerArea();
    else this.uiCrl.hideBottomPokerArea();
  }

  onShowWild(): void {
    const isShown =
      rData.isReplay === 1
        ? TabelState.getReplayMainStatus() >= GameState.ShowBottomPoker &&
          rpData.isThisPattern([GamePattern.WILD, GamePattern.WILD_SKYFLOOR])
        : TabelState.getMainStatus() > GameState.StartGame && rData.isWildPattern();
    if (isShown) this.uiCrl.showWildPokerArea();
    else this.uiCrl.hideWildPokerArea();
  }

  onDouble(): void {
    const isDoubling = rData.compareState([GameState.ShowBottomPoker, GameState.InGame], ['>=', '<']);
    if (rData.isReplay === 0 && isDoubling) this.uiCrl.showDoubleArea();
    else this.uiCrl.hideDoubleArea();
  }

  updateRoomLogoLabel(): void {
    const isWaiting = isMatchGame(rData.gamePattern) && TabelState.getMainStatus() <= GameState.EnterRoom;
    this.logo_label.string = isWaiting ? '' : getRoomGameName(rData.gametype, rData.isEyMode);
    this.logo.opacity = isWaiting ? 0 : 255;
  }

  _showRoomPlayTips(): void {
    if (!rData.postAagin && !isFriendGame(rData.gamePattern)) this.tipsArea.showRoomInfoTips();
  }

  _showRoomTips(): void {
    this.tipsArea.showTaskTips();
  }

  _showVipTips(): void {
    this.tipsArea.showVipTips();
  }

  // A hand begins

  onShowStandby(uid: number): void {
    if (isFriendGame(rData.gamePattern)) {
      if (uid !== user.uid) return;
      if (rData.leaveFriendHand()) events.emit('NEXT_GAME');
    }
    this.updatePrepareBox();
  }

  onStartGame(): void {
    if (isFriendGame(rData.gamePattern)) this.comeToTable();
    this.onShowHandPoker();
    this._showRoomPlayTips();
    this.updatePrepareBox();
  }

  s2c_whoFrist(): void {
    if (!rData.cardGame.hasLandlord) {
      this.onDouble();
      return;
    }
    this.onJDZ();
    this.onShowBottomPoker();
    this.onShowWild();
    this._showRoomTips();
  }

  /** Nobody has called: the cards are dealt again. */
  againPostDO(): void {
    this.uiCrl.hideBottomPokerArea();
    this.uiCrl.hideSnatchArea();
    this.uiCrl.hideWildPokerArea();
    toast.show('没有人叫地主，重新发一次牌');
  }

  /** The friends have started the next hand: closes the dialogs about earlier ones. */
  private leaveLastHand(): void {
    popQueueIns.clearTagUi(GameRankDialog);
    for (const dialog of [GameRecordDialog, GameRankDialog]) ui.closeAs(dialog);
  }

  /** Also closes the dialogs that the player opened while waiting, except the question whether to end the series. */
  private comeToTable(): void {
    this.leaveLastHand();
    ui.closeAllDialog(ui.getDialogs().filter((dialog) => dialog instanceof DissoluRoomDialog));
  }

  recoverGame(): void {
    this.leaveLastHand();
    this.updatePrepareBox();
    // The player's choice may have been lost with the connection, and the clock has run on: both start again.
    this.uiCrl.hideSnatchArea();
    this.uiCrl.hideDoubleArea();
    this.refreshGameState();
    this.updateRoomLogoLabel();
  }

  // Matching

  onEnterMatch({ errCode }: Message<'common', 'S2C_ENTER_MATCH'>): void {
    this.clearEndGameSchule();
    this.newGame(false);
    this.updatePrepareBox();
    if (errCode !== 0) {
      this.unscheduleAllCallbacks();
      this.winDouScheduleFun = null;
      gridAds.endAidTips();
      this.search.hide();
    }
    this._showVipTips();
  }

  newGame(isSuppressed: boolean): void {
    if (rData.isCanReplay) return;
    this.updatePrepareBox(isSuppressed);
    this.refreshGameState();
    this.updateRoomLogoLabel();
    this.search.show();
  }

  /** Requests the next match until there is a reply. */
  async nextMatching(): Promise<void> {
    if (await this.search.ask()) return;
    TabelState.setMainStatus(GameState.None);
    this.search.hide();
    rData.endReady();
    this.updatePrepareBox();
    this.search.offerLeaving();
  }

  // Leaving

  quitRoom(): void {
    if (rData.ErrCode !== 0 || rData.blcokEventQuitRoom) return;
    if (isFriendGame(rData.gamePattern)) void this.leaveClosedRoom();
    else void rData.quitRoom();
  }

  /** After a vote has ended the series, its final ranking shows first. */
  private async leaveClosedRoom(): Promise<void> {
    this.clearEndGameSchule();
    const isVoted = rData.voteData.retcode === 0;
    if (!isVoted && !rData.isStart) return rData.leaveFriends();
    this.showsLastRanking = isVoted && rData.gameSession.roomResult.length > 0;
    const ranking = this.showsLastRanking && (await ui.waitsOpen(GameRankDialog, standings()));
    // The session may have ended meanwhile, and the room with it.
    if (ranking) ui.whenClosed(ranking, () => void (this.isValid && rData.quitRoom()));
    else void rData.quitRoom();
  }

  /** The server no longer holds a table for the player. */
  stateToHall({ rid }: Message<'nuvocom', 'S2C_ROOM_ID'>): void {
    // The connection may return just as the farm opens. This room is about to close then.
    if (this.showsLastRanking || game.SCENE !== Scene.Room) return;
    // After a hand the player has no seat, but may still be reading the result.
    if (game.STATE !== 0 || rData.isNextGame === 1 || rData.isEndGame || isMatchGame(rData.gamePattern)) return;
    // No hand is lost: matchmaking goes on.
    if (TabelState.getMainStatus() === GameState.EnterMatch && !isFriendGame(rData.gamePattern)) {
      void this.nextMatching();
      return;
    }
    // The player is on the way to the farm.
    if (rData.quitType !== 0) return;
    // While the player was away, the friends may have begun another series.
    if (isFriendGame(rData.gamePattern) && (!rData.isStart || rid > 0)) return void rData.leaveFriends();
    toast.show('本局已中断，为您返回大厅');
    void rData.quitRoom();
  }

  // The end of a hand

  onEndGame(isFriendRoom = false): void {
    // The end of a missed hand arrives right after matchmaking has started.
    this.search.hide();
    void this.ending.begin(isFriendRoom);
  }

  clearEndGameSchule(): void {
    this.ending.stop();
  }

  gameOverLater(): void {
    this.ending.showResult();
  }

  // The next hand

  _goNext(): void {
    this.clearEndGameSchule();
    this.uiCrl.hideWildPokerArea();
    this.uiCrl.hideResultPanel();
    this.newGame(true);
    if (!rData.fleshPoker) {
      void this.nextMatching();
      return;
    }
    this.comp_operateBtnCrl.comp_perpareCom?.hide();
    this.search.hide();
    roomClassics.helper.topInfo.view?.showXipai(() => {
      rData.shuffleNext(false);
      if (this.isValid) void this.nextMatching();
    });
  }

  onNextGame(): void {
    this.clearEndGameSchule();
    this.initGame();
    this.search.offerLeaving();
  }

  onHideResultPanel(): void {
    this.uiCrl.hideResultPanel();
  }

  // A replay of the last hand

  s2c_playBackInfo(): void {
    this.uiCrl.showReplayPanel();
    this.comp_operateBtnCrl.comp_perpareCom?.hide();
    this.uiCrl.hideDoubleArea();
    this.uiCrl.hideSnatchArea();
    ui.closeAs(UIDialog);
    this.uiCrl.hideResultPanel();
  }

  newReplayGame(): void {
    this.onShowHandPoker();
    this.onShowBottomPoker();
    this.onShowWild();
    if (rpData.reGamePattern === GamePattern.WILD_SKYFLOOR) this.uiCrl.showWildSky();
  }

  overReplayShow(): void {
    this.ending.endReplay();
  }

  // Rewards and aid

  addRewardCallback(): void {
    const { type, reward } = rData.reward.currenRewardInfo;
    roomRewardGetTypeDot(type);
    const tips = getAddRewardToasTips(type, reward[0]?.reward);
    if (tips) toast.show(tips);
    // The player wanted the beans for a pack of blood coins, whose dialog stays open.
    if (type === HandReward.Beans && apc.BloodPackDialog && ui.get(apc.BloodPackDialog)) return;
    if (!KEEPS_DIALOGS.includes(type) && !rData.bounsReward.triRech) ui.closeAs(UIDialog);
    if (type === HandReward.Beans) void askForNextHand();
    else if (type === HandReward.TitlePrizes)
      for (const entry of reward) rData.titleReward.updateProp(entry.type, entry.reward);
    else if (type !== HandReward.LostTitle) this.getRewardLater();
  }

  getRewardLater(): void {
    this.gameOverLater();
    BiReportMgr.reportEvent(reportName.resultActToResPanel, null, ReportMode.direct);
  }

  /** Tells a bankrupt player about the beans that the server has given. */
  bankruptTips(): void {
    rData.noteAidSeen();
    toast.showRich(aidText(rData.bankruptinfo));
    gridAds.startAidTips();
    this.scheduleOnce(() => {
      gridAds.endAidTips();
      if (TabelState.getMainStatus() >= GameState.StartGame && !rData.isEndGame) gridAds.show();
    }, AID_TIPS_SECONDS);
  }

  /** Counts down the time in which the jar of won beans can be opened, also while its dialog is closed. */
  reciveWinDouTime(seconds: number): void {
    if (seconds <= 0 || this.winDouScheduleFun) return;
    let left = seconds;
    const count = (): void => {
      if (--left > 0) return;
      this.unschedule(count);
      this.winDouScheduleFun = null;
      events.emit('WIN_DOU_LEFT_TIME', 0);
    };
    this.winDouScheduleFun = count;
    this.schedule(count, 1);
  }
}

interface PlayerCard {
  onInstantiate(): void;
  show(seat: number, at: Vec2): void;
}

apc.defineVar('RoomControl', RoomControl);
