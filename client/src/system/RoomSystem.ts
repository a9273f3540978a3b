// Takes the player to a table: loads what the card room needs, requests a match (matchmaking), and opens the room when the
// server answers.

import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { dropUrlParams } from '#client/framework/shared/utils/page-address.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { logger } from '#engine/log.ts';
import { FRIEND_ROOM, GamePattern, patternOf } from '#protocol/cards.ts';
import { RoomState, Scene } from '#protocol/numbers.ts';
import { globle } from '../common/Globle.ts';
import { tipsUI } from '../common/mod/TipsDialog.ts';
import BiReportMgr from '../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../framework/BI_report/BiReportName.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { GameSystemBase, type OpenViewOptions } from './base/GameSystemBase.ts';
import { showMatchResult } from './matchResults.ts';

const log = logger('table');

declare global {
  interface ApcMembers {
    RoomSystem: typeof RoomSystem;
  }
  interface HubEvents {
    /** The player wants to play at a table. */
    PREPARE_TO_ROOM: [RoomRequest];
  }
}

export interface RoomRequest {
  /** With `isFast`: a quick-start type from 0 to 5. Otherwise pattern × 10 + level; 1 is the ranked match. */
  gameType: number;
  isFast?: boolean;
  /** For the stamina challenge. */
  isPower?: boolean;
  /** For quick start. 1: choose another table. */
  changeRoom?: number;
  /** Called after the answer or the timeout. */
  finishCallback?: () => void;
}

export interface DirectRoom {
  pattern: number;
  txt: string;
  finishCallback?: (room: UILayer | null) => void;
}

const STAY_MARKS = [5, 10, 15, 20];
const ATLAS_OPTIONS = { retry: 5 };
const ROOM_OPTIONS = { retry: 3 };
const LOAD_FAILED = '加载资源出小差啦';

/** The friend room is full, perhaps only for a moment. */
const FULL = 2;
const ROOM_REFUSALS: Readonly<Record<number, string>> = { 1: '房间不存在', [FULL]: '房间人数已满', 3: '游戏豆不足' };

const VOTE_RESULTS: Readonly<Record<number, string>> = {
  0: '超过半数人员同意解散房间',
  1: '发起失败，投票进行中',
  2: '解散失败，多数人不同意',
  3: '解散失败，正在进行最后一局',
  4: '发起失败，房主不在房间',
  5: '解散失败，房主不同意解散',
  7: '再点一次“解散”，您可以独自离开',
};

/** Number of the friend room in which the player had a seat at the login, or 0. */
function seatAtLogin(): number {
  const { rid = 0, state } = loginData.roomIdInfo ?? {};
  return state === RoomState.None ? 0 : rid;
}

/** True if an invitation may replace the player's seat in another friend room, since its series hasn't started. */
const makesWayFor = (invitation: number): boolean =>
  invitation > 0 && invitation !== seatAtLogin() && apc.rData?.isStart === false;

function askToEnter(room: number): ReturnType<typeof socketSend.friendEnterRoom> {
  user.verifyCode = room;
  return socketSend.friendEnterRoom(room);
}

/** Enters the friend room of a link that was opened during a hand, once the player has left the table. */
export function followInvitation(): void {
  if (game.VERIFYCODE) void waits.for(askToEnter(Number(game.VERIFYCODE)));
}

/**
 * Offers to return to a friend room that the player had to leave for not being ready in time. The offer is needed because
 * nothing else shows the room's number.
 */
export function offerReturn(room: number): void {
  const follow = async (): Promise<void> => {
    const answer = await waits.for(askToEnter(room));
    if (!answer || answer.data.errCode === FULL) offerReturn(room);
  };
  // Leave the room for good, or the next login would ask again.
  const stay = (): void => void socketSend.quitRoom(FRIEND_ROOM);
  tipsUI.askLater('您长时间未准备，已离开房间。是否返回？', follow, stay);
}

/** Closes the layers of all classes that are loaded. */
const closeLayers = (...types: (LayerClass | undefined)[]): void => {
  for (const type of types) if (type) ui.closeAs(type);
};

export class RoomSystem extends GameSystemBase {
  _isPrepareing = false;
  /** 1: the retainer holds the loaded assets. 2: they are released. */
  _retainerState = 1;
  /** The friend room was closed while it was still loading. */
  private isClosed = false;

  /** Additional assets by game pattern. The room opens without waiting for them. */
  readonly _premisePatternLoadCfg: Partial<Record<GamePattern, () => void>> = {
    2: () => this.loadWildOpening(),
    4: () => this.loadWildOpening(),
  };
  /** Game pattern by quick-start type. */
  readonly _fastToPatternCfg: Readonly<Record<number, GamePattern>> = { 0: 1, 1: 2, 2: 5, 3: 3, 4: 4 };

  /** Loads the bundle with the views of the card room. */
  private async loadViews(): Promise<boolean> {
    if (!apc.RoomControl) await res.loadBundle({ bundleName: 'room-coreAssets' }, ROOM_OPTIONS);
    this.viewType = apc.RoomControl;
    return this.viewType !== undefined;
  }

  override async openView(options: OpenViewOptions<UILayer> = {}): Promise<UILayer | null> {
    if (!this.viewType) await waits.for(this.loadViews());
    return super.openView(options);
  }

  /** Called after each login, so it first removes the old listeners. */
  override onStart(): void {
    events.offThisArg(this);
    events.on('PREPARE_TO_ROOM', this.prepareToRoom, this);
    events.on('S2C_ENTER_MATCH', this.handleMatchResult, this);
    events.on('S2C_ENTER_ROOMCARD', this._enterFriendRoom, this);
    events.on('NO_MONEY_CREATE_ROOM', this.noMoneyOpenRoomShow, this);
    events.on('S2C_VOTE_CLOSE_ROOM_RESULT', this._voteTips, this);
    events.on('S2C_QUITROOM', () => (this.isClosed = game.SCENE !== Scene.Room), this);
  }

  override onDestroy(): void {
    events.offThisArg(this);
  }

  /** Loads the room and requests a match. The room opens when the server answers. Further requests are ignored meanwhile. */
  async prepareToRoom(request: RoomRequest): Promise<void> {
    if (this._isPrepareing || game.SCENE === Scene.Room) return;
    this._isPrepareing = true;
    try {
      if (!(await this.loadRoom(request)) || game.SCENE === Scene.Login) return;
      const isAnswered = await waits.for(askForMatch(request));
      if (!isAnswered && game.SCENE !== Scene.Login) toast.show('网络异常，请重新发起匹配');
    } finally {
      this._isPrepareing = false;
    }
    request.finishCallback?.();
  }

  /** Loads what every table needs. If that fails, tells the player and returns false. */
  private async loadRoom({ gameType, isFast }: RoomRequest): Promise<boolean> {
    const pattern = isFast ? this._fastToPatternCfg[gameType] : patternOf(gameType);
    globle.stayTimeReportStart('inToRoom_staySumTime', STAY_MARKS, 'room');
    this.resetRetainer();
    const common = this._premiseCommmonLoad();
    this._premisePatternLoad(pattern);
    const isLoaded = (await waits.for(common)) && (await waits.for(this.loadRoomPrefab()));
    globle.stayTimeReportStop('inToRoom_staySumTime', STAY_MARKS);
    if (isLoaded) return true;
    toast.show(LOAD_FAILED);
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.inToRoom_err, tipStr: ['room'] });
    return false;
  }

  private async loadRoomPrefab(): Promise<boolean> {
    return (await this.retainer.load(R['room-coreAssets'].prefab.newRoom, ROOM_OPTIONS)).ok;
  }

  /** Loads the card pictures and the chat phrases. The room also opens without the phrases. */
  private async _premiseCommmonLoad(): Promise<boolean> {
    globle.stayTimeReportStart('inToRoom_stayOtherTime', STAY_MARKS, '前置资源');
    const [hasCards, hasViews] = await Promise.all([this.loadPokerAtlas(), this.loadViews()]);
    await apc.roomChatDataCfg?.loadRemoteJson();
    globle.stayTimeReportStop('inToRoom_stayOtherTime', STAY_MARKS);
    return hasCards && hasViews;
  }

  private _premisePatternLoad(pattern: number | undefined): void {
    this._premisePatternLoadCfg[pattern as GamePattern]?.();
  }

  private loadWildOpening(): void {
    const route = R['room-coreAssets'].prefab.spine_laiziOpen;
    void this.retainer.load(route, { retry: -1 });
  }

  async loadPokerAtlas(): Promise<boolean> {
    this.resetRetainer();
    const atlas = await this.retainer.load(R.common.poker.Poker, ATLAS_OPTIONS);
    if (atlas.ok) tableModel.pokerAtlas = atlas.value;
    return atlas.ok;
  }

  /** Enters a room where a hand is already running. */
  async directToRoom({ pattern, txt, finishCallback }: DirectRoom): Promise<void> {
    globle.stayTimeReportStart('inToRoom_staySumTime', STAY_MARKS, txt);
    if (!(await this.loadUntilThere())) return;
    this._premisePatternLoad(pattern);
    await this.openView({ showWait: true, finishCallback });
    globle.stayTimeReportStop('inToRoom_staySumTime', STAY_MARKS);
  }

  /** Retries without a limit, since a hand is waiting. The player is told about each failure. */
  private async loadUntilThere(): Promise<boolean> {
    this.resetRetainer();
    while (!(await this._premiseCommmonLoad())) {
      if (this._retainerState !== 1) return false;
      toast.show(LOAD_FAILED);
    }
    return true;
  }

  private async handleMatchResult(message: { errCode: number; isEyMode: number }, gameType: number): Promise<void> {
    if (message.errCode !== 0) return showMatchResult(message, gameType);
    // At a table or during the login, other code handles the answer.
    if (game.SCENE === Scene.Room || game.SCENE === Scene.Login) return;
    if (await this.openView({ showWait: true })) closeLayers(apc.newHall, apc.ConversationsDialog);
  }

  private async _enterFriendRoom(errCode: number): Promise<void> {
    const scene = game.SCENE;
    if (scene === Scene.Room) return;
    const invitation = Number(game.VERIFYCODE);
    game.VERIFYCODE = null;
    if (invitation > 0) dropUrlParams('roomid', 'tag');
    if (scene === Scene.Login && errCode === 0 && makesWayFor(invitation)) void askToEnter(invitation);
    else if (errCode === 0) await this.openFriendRoom(scene);
    else await this.refuseFriendRoom(errCode, scene);
  }

  private async openFriendRoom(scene: number): Promise<void> {
    const records = R['room-activityAssets'].gamerecordsDialog.prefab.friendGameRecordsDialog;
    this.resetRetainer();
    this.isClosed = false;
    const [isThere] = await waits.for(Promise.all([this.loadUntilThere(), this.retainer.load(records)]));
    // The session may have ended meanwhile.
    if (!isThere || loginData.isBackToLogin || !(await this.openView({ showWait: true }))) return;
    if (scene === Scene.Login) events.emit('LOGIN_LEFT');
    closeLayers(apc.newHall, apc.JoinRoomDialog, apc.OpenRoomDialog);
    if (this.isClosed) events.emit('S2C_QUITROOM');
  }

  /**
   * Shows why the friend room was refused. If the player came by a link at the login, returns to the seat in another friend
   * room, or opens the lobby.
   */
  private async refuseFriendRoom(errCode: number, scene: number): Promise<void> {
    toast.show(ROOM_REFUSALS[errCode]);
    if (scene !== Scene.Login) return;
    const seat = seatAtLogin();
    if (seat > 0 && seat !== Number(user.verifyCode)) {
      void askToEnter(seat);
      return;
    }
    const hall = R['hall-coreAssets'].newFirstHall.prefab.hall;
    if (await ui.waitsOpen(hall)) events.emit('LOGIN_LEFT');
  }

  /** Shows the result of a vote to close the friend room. */
  private _voteTips(): void {
    const { retcode } = tableModel.voteData;
    if (retcode === 0) tableModel.ErrCode = 0; // lets the players leave
    if (retcode !== undefined) toast.show(VOTE_RESULTS[retcode]);
  }

  private noMoneyOpenRoomShow(): void {
    toast.show('您的游戏豆不足');
  }

  override closeView(options: { finishCallback?: () => void } = {}): void {
    super.closeView(options);
    this.disposeRetainer();
  }

  resetRetainer(): void {
    if (this._retainerState !== 2) return;
    log.info('resetRetainer');
    this.retainer.reset();
    this._retainerState = 1;
  }

  disposeRetainer(): void {
    this.retainer.dispose();
    this._retainerState = 2;
  }
}

/** Requests the match. Returns the answer or null. */
function askForMatch({ gameType, isFast, isPower, changeRoom }: RoomRequest): Promise<object | null> {
  if (isFast) return socketSend.fastStartMatch(gameType, changeRoom ?? 0);
  if (isPower) return socketSend.requestPowerStartMatch(gameType);
  return patternOf(gameType) === GamePattern.RANK ? socketSend.rankMatch() : socketSend.beginMatch(gameType);
}

apc.defineVar('RoomSystem', RoomSystem);
