// Sends the requests of the card game and its activities, one method each. The push handler of a reply runs before the
// method returns. After a timeout, the methods return null or false.

import { tableModel } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { FRIEND_ROOM } from '#protocol/cards.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { nobleControl } from '../../common/noble/NobleControl.ts';
import { mainSocket, type MessageRecord, READ, CLAIM, type SendOptions } from './TovrakSocketClient.ts';

const log = logger('socket');

declare global {
  interface ApcMembers {
    socketSend: ServerSend;
  }
}

export const socketType = { lua: 'lua', go: 'go' } as const;
export type SocketType = (typeof socketType)[keyof typeof socketType];

type Reply<F extends Family, N extends MessageName<F>> = Promise<MessageRecord<Message<F, N>> | null>;
type Data<F extends Family, N extends MessageName<F>> = Promise<Message<F, N> | null>;

const REPLY_TIMEOUT_MS = 3000;
/** For requests that change nothing but still have to be answered after a reconnect. */
const QUESTION: SendOptions = { ...CLAIM, isOrder: false };

const CHECK_IN_REFUSALS: Record<number, string> = {
  1: '已签到',
  2: '仓库负重',
  3: '补签次数不足',
  4: '补签只能是在当月',
  5: '看视频补签次数不足',
  6: '补签资源不足',
  7: '已领取',
  8: '礼包错误',
  9: '累计签到天数不足',
  10: '今日未签到',
  11: '已领取',
};

const send = <F extends Family, N extends RequestName<F>, G extends Family, M extends MessageName<G>>(
  request: readonly [F, N],
  fields: MessageFields<F, N> | null,
  reply: readonly [G, M],
  options?: SendOptions,
): Reply<G, M> => mainSocket.sendSync(request, fields, reply, options);

const data = async <F extends Family, N extends RequestName<F>, G extends Family, M extends MessageName<G>>(
  request: readonly [F, N],
  fields: MessageFields<F, N> | null,
  reply: readonly [G, M],
  options?: SendOptions,
): Data<G, M> => (await send(request, fields, reply, options))?.data ?? null;

/** Sends a claim: something that is paid or granted once. Retried with the same id, across reconnects. */
const claim = <F extends Family, N extends RequestName<F>, G extends Family, M extends MessageName<G>>(
  request: readonly [F, N],
  fields: MessageFields<F, N> | null,
  reply: readonly [G, M],
): Data<G, M> => data(request, fields, reply, CLAIM);

/** Requests data for a page. */
const read = <F extends Family, N extends RequestName<F>, G extends Family, M extends MessageName<G>>(
  request: readonly [F, N],
  fields: MessageFields<F, N> | null,
  reply: readonly [G, M],
): Data<G, M> => data(request, fields, reply, READ);

/** Shows the text of a refusal, if there is one, and returns null. */
function granted<T extends { errCode: number }>(reply: T | null, refusals: Record<number, string>): T | null {
  if (!reply || reply.errCode === 0) return reply;
  toast.show(refusals[reply.errCode]);
  return null;
}

export class ServerSend {
  // Account

  tovrakLogOut(): Promise<boolean> {
    return mainSocket.manorLogOut();
  }

  // Moves at the table

  openDeal(sid: number, multiple: number): Data<'common', 'S2C_OPEN_DEAL'> {
    return data(['common', 'C2S_OPEN_DEAL'], { sid, multiple }, ['common', 'S2C_OPEN_DEAL']);
  }

  callDZ(act: number): void {
    void send(['common', 'C2S_JDZ'], { act }, ['common', 'S2C_JDZ']);
  }

  /** The result arrives as the push `S2C_MULTIPLE`; the reply named here is ignored. */
  multiple(sid: number, multiple: number, type: number): void {
    void send(['common', 'C2S_MULTIPLE'], { sid, multiple, type }, ['common', 'S2C_JDZ']);
  }

  pokerOut(tzz: number, cards: number[]): void {
    void send(['common', 'C2S_CARDS_OUT'], { tzz, cards }, ['common', 'S2C_CARDS_OUT']);
  }

  noAuto(act: number): void {
    void send(['common', 'C2S_SOMEONE_AUTO'], { act }, ['common', 'S2C_SOMEONE_AUTO']);
  }

  getMultipleInfo(): void {
    void send(['common', 'C2S_MULTIPLE_INFO'], null, ['common', 'S2C_MULTIPLE_INFO']);
  }

  async callDZ_RANK(score: number): Promise<void> {
    await send(['common', 'C2S_JDZ_SCORE'], { score }, ['common', 'S2C_JDZ_SCORE'], { timeout: 4000 });
  }

  // The same by socket type; match servers accept no moves

  /** @outside */
  getSocketType(flag: boolean): SocketType {
    return flag ? socketType.lua : socketType.go;
  }

  /** @outside */
  async transferOpenDeal(
    kind: SocketType,
    _uid: number,
    sid: number,
    multiple: number,
  ): Data<'common', 'S2C_OPEN_DEAL'> {
    return kind === socketType.lua ? this.openDeal(sid, multiple) : null;
  }

  /** @outside */
  transferCallDz(kind: SocketType, act: number, _uid?: number): void {
    if (kind === socketType.lua) this.callDZ(act);
  }

  /** @outside */
  transferMultiple(kind: SocketType, _uid: number, sid: number, multiple: number, type: number): void {
    if (kind === socketType.lua) this.multiple(sid, multiple, type);
  }

  /** @outside */
  transferPokerOut(kind: SocketType, _uid: number, tzz: number, cards: number[]): void {
    if (kind === socketType.lua) this.pokerOut(tzz, cards);
  }

  /** @outside */
  transferNoAuto(kind: SocketType, act: number, _uid?: number): void {
    if (kind === socketType.lua) this.noAuto(act);
  }

  /** @outside */
  async transferMultipleInfo(kind: SocketType): Promise<void> {
    if (kind === socketType.lua) this.getMultipleInfo();
  }

  // Matchmaking, entering and leaving a room

  async quitRoom(gameType: number): Promise<boolean> {
    return (await data(['nuvocom', 'C2S_QUIT_ROOM'], { gameType }, ['nuvocom', 'S2C_QUITROOM']))?.errCode === 0;
  }

  /** In the stamina challenge, continues the round unless told otherwise. */
  nextMatch(
    gameType: number,
    isAuto: number,
    isEyMode = tableModel.isEyMode ? 1 : 0,
  ): Data<'common', 'S2C_ENTER_MATCH'> {
    tableModel.isFastGame = false;
    return data(['common', 'C2S_NEXT_MATCH'], { gameType, isAuto, isEyMode }, ['common', 'S2C_ENTER_MATCH']);
  }

  changeRoom(gameType: number): Reply<'common', 'S2C_ENTER_MATCH'> {
    tableModel.isFastGame = false;
    return send(['common', 'C2S_CHANGE_ROOM'], { gameType }, ['common', 'S2C_ENTER_MATCH'], { timeout: 2000 });
  }

  /** @outside */
  vizNewPlayerBeginMatch(type: number): void {
    void send(['nuvoRank', 'C2S_MATCH'], { type, isAuto: 1 }, ['common', 'S2C_ENTER_MATCH'], {
      retry: true,
      retry_interval: 4000,
    });
    tableModel.gametype = type;
  }

  beginMatch(type: number, isAuto = 0): Reply<'common', 'S2C_ENTER_MATCH'> {
    tableModel.gametype = type;
    tableModel.isFastGame = false;
    log.info('C2S_MATCH', type);
    return send(['nuvoRank', 'C2S_MATCH'], { type, isAuto }, ['common', 'S2C_ENTER_MATCH']);
  }

  /** @outside */
  cancelMatch(): void {
    void send(['nuvoRank', 'C2S_CANCEL_MATCH'], null, ['nuvoRank', 'S2C_CANCEL_MATCH']);
  }

  fastStartMatch(type: number, changeRoom: number): Reply<'common', 'S2C_ENTER_MATCH'> {
    tableModel.isFastGame = true;
    return send(['common', 'C2S_QUICK_START'], { type, changeRoom }, ['common', 'S2C_ENTER_MATCH'], { timeout: 4000 });
  }

  rankMatch(): Data<'common', 'S2C_ENTER_MATCH'> {
    tableModel.gametype = 1;
    tableModel.isFastGame = false;
    return data(['common', 'C2S_RANK_MATCH'], null, ['common', 'S2C_ENTER_MATCH'], { timeout: 4000 });
  }

  requestPowerStartMatch(gameType: number): Reply<'common', 'S2C_ENTER_MATCH'> {
    tableModel.gametype = gameType;
    return send(['energy', 'C2S_EY_MATCH_REQUEST'], { gameType }, ['common', 'S2C_ENTER_MATCH'], { timeout: 4000 });
  }

  /** Sends a developer command. @outside */
  async settext(CMD: string, type: number[]): Promise<Message<'common', 'S2C_ENTER_MATCH'> | -1> {
    log.info('C2S_TEST', JSON.stringify({ CMD, type }));
    return (await data(['common', 'C2S_TEST'], { CMD, type }, ['common', 'S2C_ENTER_MATCH'])) ?? -1;
  }

  // Friend rooms

  prepare(gameType: number, type = 1): void {
    void send(['common', 'C2S_VIZ_PREPARE'], { gameType, type }, ['common', 'S2C_VIZ_PREPARE']);
  }

  async voteCloseRoom(state: number): Promise<void> {
    await send(['nuvoRoom', 'C2S_VOTE_CLOSE_ROOM'], { state }, ['nuvoRoom', 'S2C_VOTE_CLOSE_ROOM']);
  }

  /** The room's number arrives as a push; its handler enters the room. */
  async createFriendRoom(terms: MessageFields<'roomCard', 'C2S_CREATE_ROOM'>): Promise<void> {
    await send(['roomCard', 'C2S_CREATE_ROOM'], terms, ['nuvoRoom', 'S2C_CREATE_ROOM_RESULT']);
    tableModel.gametype = terms.gameType ?? FRIEND_ROOM;
  }

  friendEnterRoom(verifyCode: number): Reply<'roomCard', 'S2C_ENTER_ROOMCARD'> {
    return send(
      ['nuvoRoom', 'C2S_ENTER_ROOM'],
      { verifyCode, gameType: FRIEND_ROOM },
      ['roomCard', 'S2C_ENTER_ROOMCARD'],
      {
        timeout: 4000,
      },
    );
  }

  async closeRoom(): Promise<boolean> {
    return (
      (await data(['nuvoRoom', 'C2S_CLOSE_ROOM'], null, ['nuvoRoom', 'S2C_CLOSE_ROOM_RESULT'], { timeout: 4000 }))
        ?.errCode === 0
    );
  }

  async roomAgainGame(gameType: number): Promise<void> {
    await send(['roomCard', 'C2S_AGAIN_GAME'], { gameType }, ['common', 'S2C_VIZ_PREPARE'], { timeout: 4000 });
  }

  async getRecordInfo(): Promise<void> {
    await send(['roomCard', 'C2S_RECORD_INFO'], null, ['roomCard', 'S2C_RECORD_INFO']);
  }

  async getFriendRoomCheerData(): Data<'common', 'S2C_QUERY_ROOM_ACTIVITY_INFO'> {
    const reply = await data(['common', 'C2S_QUERY_ROOM_ACTIVITY_INFO'], null, [
      'common',
      'S2C_QUERY_ROOM_ACTIVITY_INFO',
    ]);
    if (reply) tableModel.cheerData = reply;
    return reply;
  }

  getFriendRoomBuyCheerData(id: number, buyNum: number): Data<'common', 'S2C_BUY_ZHUWEI'> {
    return claim(['common', 'C2S_BUY_ZHUWEI'], { id, buyNum }, ['common', 'S2C_BUY_ZHUWEI']);
  }

  // Stamina challenge

  getPowerInfo(timeout = REPLY_TIMEOUT_MS): Data<'energy', 'S2C_ENERGY_INFO'> {
    return data(['energy', 'C2S_ENERGY_INFO'], null, ['energy', 'S2C_ENERGY_INFO'], { timeout });
  }

  requestStartChallenge(gameType: number, timeout = REPLY_TIMEOUT_MS): Data<'energy', 'S2C_REQUEST_START_CHALLENGE'> {
    return data(['energy', 'C2S_REQUEST_START_CHALLENGE'], { gameType }, ['energy', 'S2C_REQUEST_START_CHALLENGE'], {
      timeout,
    });
  }

  requestGiveUpChallenge(timeout = REPLY_TIMEOUT_MS): Data<'energy', 'S2C_CONFIRM_CHALLENGE'> {
    return data(['energy', 'C2S_CONFIRM_CHALLENGE'], null, ['energy', 'S2C_CONFIRM_CHALLENGE'], { timeout });
  }

  requestBuyRevive(): Data<'energy', 'S2C_EY_EASTER_RESULT'> {
    return claim(['energy', 'C2S_EY_EASTER_REQUSET'], null, ['energy', 'S2C_EY_EASTER_RESULT']);
  }

  requestBuyPower(id: number, cnt: number): Data<'energy', 'S2C_EYSHOP_BUY'> {
    return claim(['energy', 'C2S_EYSHOP_BUY'], { id, cnt }, ['energy', 'S2C_EYSHOP_BUY']);
  }

  // Rewards, aid and offers in the card room

  /** @outside */
  getBankrupt(): void {
    void send(['common', 'C2S_BANKRUPT_INFO'], null, ['common', 'S2C_BANKRUPT_INFO']);
  }

  /** `silent`: the player continues playing, so no waiting view is shown. */
  getAddReward(gameType: number, type: number, isVideo: number, silent = false): Reply<'common', 'S2C_ADD_REWARD'> {
    const options = { ...CLAIM, silent };
    return send(['common', 'C2S_ADD_REWARD'], { gameType, type, isVideo }, ['common', 'S2C_ADD_REWARD'], options);
  }

  getShowReawrd(gameType: number): Data<'common', 'S2C_SHOW_REWARD'> {
    return data(['common', 'C2S_SHOW_REWARD'], { gameType }, ['common', 'S2C_SHOW_REWARD'], QUESTION);
  }

  getBankUpInfo(multiple: number): Data<'common', 'S2C_BANKRUPT_INFO'> {
    return claim(['common', 'C2S_BANKRUPT_INFO'], { multiple }, ['common', 'S2C_BANKRUPT_INFO']);
  }

  /** @outside */
  getExactRewardToSever(): void {
    void send(['common', 'C2S_PUSH_REWARD'], null, ['common', 'S2C_PUSH_REWARD']);
  }

  /**
   * Whether the player is waiting for the offer of a result. If the reply arrives later, the player was away, and the game
   * doesn't continue automatically.
   */
  awaitsProp = false;

  /** Doesn't show the waiting view, since the player can continue. */
  async getProp(type: number, gameType: number): Reply<'common', 'S2C_GET_PROP'> {
    log.info('C2S_GET_PROP:', type, gameType);
    this.awaitsProp = true;
    const reply = await send(['common', 'C2S_GET_PROP'], { type, gameType }, ['common', 'S2C_GET_PROP'], {
      ...CLAIM,
      silent: true,
    });
    this.awaitsProp = false;
    return reply;
  }

  async showLuckyBox(gameType: number): Promise<void> {
    await send(['common', 'C2S_SHOW_LUCKY_REWARD'], { gameType }, ['common', 'S2C_GET_LUCKY_REWARD']);
  }

  async getLuckyBoxReward(gameType: number): Promise<void> {
    await send(['common', 'C2S_GET_LUCKY_REWARD'], { gameType }, ['common', 'S2C_GET_LUCKY_REWARD'], CLAIM);
  }

  async giveUp(): Promise<void> {
    await send(['xl', 'C2S_GIVEUP'], null, ['xl', 'S2C_GIVEUP']);
  }

  getExchangePropInRoom(): Data<'exchange', 'S2C_ROOM_CANBUY_PROP_INFO'> {
    const answer = ['exchange', 'S2C_ROOM_CANBUY_PROP_INFO'] as const;
    return data(['exchange', 'C2S_ROOM_CANBUY_PROP_INFO'], null, answer, QUESTION);
  }

  getWinDouData(retry = false): Data<'dayActivity', 'S2C_YJG_HOME_INFO'> {
    return data(['dayActivity', 'C2S_YJG_HOME_INFO'], null, ['dayActivity', 'S2C_YJG_HOME_INFO'], {
      timeout: 5000,
      retry,
    });
  }

  getWinDouBegin(id: number): Data<'dayActivity', 'S2C_YJG_OPEN_CHALLENGE'> {
    return claim(['dayActivity', 'C2C_YJG_OPEN_CHALLENGE'], { id }, ['dayActivity', 'S2C_YJG_OPEN_CHALLENGE']);
  }

  getWinDouReward(id: number): Data<'dayActivity', 'S2C_YJG_OPEN_REWARD'> {
    return claim(['dayActivity', 'C2C_YJG_OPEN_REWARD'], { id }, ['dayActivity', 'S2C_YJG_OPEN_REWARD']);
  }

  // Lobby, profile, money and chat

  chat(
    type: number,
    msg: MessageFields<'nuvocom', 'C2S_CHAT'>['msg'],
    srcUid: number,
    destUid?: number,
  ): Reply<'nuvocom', 'S2C_CHAT'> {
    return send(['nuvocom', 'C2S_CHAT'], { type, msg, srcUid, destUid }, ['nuvocom', 'S2C_CHAT']);
  }

  getMedalWallInfo(uid: number): Data<'common', 'S2C_MEDAL_INFO'> {
    return read(['common', 'C2S_MEDAL_INFO'], { uid }, ['common', 'S2C_MEDAL_INFO']);
  }

  requestTitleScore(): Data<'common', 'S2C_TITLE_SCORE'> {
    return data(['common', 'C2S_TITLE_SCORE'], null, ['common', 'S2C_TITLE_SCORE']);
  }

  getSecondHallInfo(retry = false, timeout = REPLY_TIMEOUT_MS): Data<'common', 'S2C_HALL_INFO'> {
    return data(['common', 'C2S_HALL_INFO'], null, ['common', 'S2C_HALL_INFO'], { timeout, retry });
  }

  /** @outside */
  async c2sUnlockState(id: number): Promise<void> {
    await send(['common', 'C2S_UNLOCK_STATE'], { id }, ['common', 'S2C_UNLOCK_STATE']);
  }

  async getMyMoney(): Promise<void> {
    await send(['common', 'C2S_GET_MONEY'], null, ['common', 'S2C_GET_MONEY']);
  }

  async roomAuthorize(name: string, head: string, sex: number): Promise<void> {
    await send(['common', 'C2S_AUTHORIZE'], { name, head, sex }, ['common', 'S2C_AUTHORIZE']);
  }

  showSafeBox(): Reply<'common', 'S2C_SHOW_SAFEBOX'> {
    return send(['common', 'C2S_SHOW_SAFEBOX'], null, ['common', 'S2C_SHOW_SAFEBOX'], READ);
  }

  handleSafeBox(type: number, changeMoney: number): Reply<'common', 'S2C_HANDLE_SAFEBOX'> {
    return send(['common', 'C2S_HANDLE_SAFEBOX'], { type, changeMoney }, ['common', 'S2C_HANDLE_SAFEBOX'], CLAIM);
  }

  getTheCardInfo(uid: number): Data<'common', 'S2C_HAVE_GENERAL_INFO'> {
    return data(['common', 'C2S_HAVE_GENERAL_INFO'], { uid }, ['common', 'S2C_HAVE_GENERAL_INFO']);
  }

  /** @outside */
  changeCardId(cid: number): Data<'common', 'S2C_CHANGE_GENERAL'> {
    return data(['common', 'C2S_CHANGE_GENERAL'], { cid }, ['common', 'S2C_CHANGE_GENERAL'], { timeout: 2000 });
  }

  getSkinInfo(uid: number): Data<'common', 'S2C_ALL_SKIN_INFO'> {
    return read(['common', 'C2S_ALL_SKIN_INFO'], { uid }, ['common', 'S2C_ALL_SKIN_INFO']);
  }

  changeSkin(type: number, skinId: number): Data<'common', 'S2C_CHANGE_SKIN'> {
    return data(['common', 'C2S_CHANGE_SKIN'], { type, skinId }, ['common', 'S2C_CHANGE_SKIN'], { timeout: 2000 });
  }

  getSeasonEndInfo(): Data<'common', 'S2C_SEASON_END_TITLEINFO'> {
    return claim(['common', 'C2S_SEASON_END_TITLEINFO'], null, ['common', 'S2C_SEASON_END_TITLEINFO']);
  }

  changeRootName(name: string): Data<'common', 'S2C_CHANGE_NAME'> {
    return claim(['common', 'C2S_CHANGE_NAME'], { name }, ['common', 'S2C_CHANGE_NAME']);
  }

  checkRootName(name: string): Data<'common', 'S2C_NAME_CHECK'> {
    return data(['common', 'C2S_NAME_CHECK'], { name }, ['common', 'S2C_NAME_CHECK']);
  }

  getGotFlower(): Data<'common', 'S2C_TODAY_GET_FLOWER'> {
    return data(['common', 'C2S_TODAY_GET_FLOWER'], null, ['common', 'S2C_TODAY_GET_FLOWER']);
  }

  // Shop, exchange, backpack and noble ranks

  getShopPropInfo(groupId: number): Data<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'> {
    return read(['exchange', 'C2S_SHOW_EXCHANGE_INFO_NEW'], { groupId }, ['exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW']);
  }

  getExchangeProp(id: number, count: number): Data<'exchange', 'S2C_EXCHANGE_INFO'> {
    return claim(['exchange', 'C2S_EXCHANGE_INFO'], { id, count }, ['exchange', 'S2C_EXCHANGE_INFO']);
  }

  getScoreExchangeInfo(): Data<'exchange', 'S2C_SHOW_SCORE_EXCHANGE_INFO'> {
    return read(['exchange', 'C2S_SHOW_SCORE_EXCHANGE_INFO'], null, ['exchange', 'S2C_SHOW_SCORE_EXCHANGE_INFO']);
  }

  getScoreExchange(id: number, exchCount: number): Data<'exchange', 'S2C_SCORE_EXCHANGE_INFO'> {
    return claim(['exchange', 'C2S_SCORE_EXCHANGE_INFO'], { id, exchCount }, ['exchange', 'S2C_SCORE_EXCHANGE_INFO']);
  }

  getKnapsackInfo(): Data<'knapsack', 'S2C_SHOW_KNAPSACK_INFO'> {
    return read(['knapsack', 'C2S_SHOW_KNAPSACK_INFO'], null, ['knapsack', 'S2C_SHOW_KNAPSACK_INFO']);
  }

  reqPropUse(id: number, subId: number, count: number): Data<'knapsack', 'S2C_USE_KNAPSACK'> {
    return claim(['knapsack', 'C2S_USE_KNAPSACK'], { id, subId, count }, ['knapsack', 'S2C_USE_KNAPSACK']);
  }

  async getNobleCfg(): Data<'common', 'S2C_RET_NOBLE_CONFIG'> {
    const reply = await read(['common', 'C2S_GET_NOBLE_CONFIG'], null, ['common', 'S2C_RET_NOBLE_CONFIG']);
    if (reply) nobleControl.setNobleConf(reply.nobleConf);
    return reply;
  }

  getNobleData(): Data<'common', 'S2C_RET_NOBLE_HOME_INFO'> {
    return read(['common', 'C2S_GET_NOBLE_HOME_INFO'], null, ['common', 'S2C_RET_NOBLE_HOME_INFO']);
  }

  async getNobleRewardData(nobleLv: number): Data<'common', 'S2C_RET_NOBLE_LV_REWARD'> {
    const reply = await claim(['common', 'C2S_GET_NOBLE_LV_REWARD'], { nobleLv }, [
      'common',
      'S2C_RET_NOBLE_LV_REWARD',
    ]);
    return granted(reply, { 1: '不满足等级条件' });
  }

  // Activities

  getAccrualRewInfo(): Data<'dayActivity', 'S2C_ACCRUAL_RECHARGE'> {
    return read(['dayActivity', 'C2S_ACCRUAL_RECHARGE'], null, ['dayActivity', 'S2C_ACCRUAL_RECHARGE']);
  }

  getAccrualRew(id: number): Data<'dayActivity', 'S2C_RECHARGE_REWARD'> {
    return claim(['dayActivity', 'C2S_RECHARGE_REWARD'], { id }, ['dayActivity', 'S2C_RECHARGE_REWARD']);
  }

  getActAccrualRewInfo(): Data<'dayActivity', 'S2C_ACTIV_ACCRUAL_RECHARGE'> {
    return read(['dayActivity', 'C2S_ACTIV_ACCRUAL_RECHARGE'], null, ['dayActivity', 'S2C_ACTIV_ACCRUAL_RECHARGE']);
  }

  getActAccrualRew(id: number): Data<'dayActivity', 'S2C_ACTIV_RECHARGE_REWARD'> {
    return claim(['dayActivity', 'C2S_ACTIV_RECHARGE_REWARD'], { id }, ['dayActivity', 'S2C_ACTIV_RECHARGE_REWARD']);
  }

  getDayAccrualRewInfo(): Data<'dayActivity', 'S2C_DAY_RECHARGE'> {
    return read(['dayActivity', 'C2S_DAY_RECHARGE'], null, ['dayActivity', 'S2C_DAY_RECHARGE']);
  }

  getDayActAccrualRew(id: number): Data<'dayActivity', 'S2C_DAY_RECHARGE_REWARD'> {
    return claim(['dayActivity', 'C2S_DAY_RECHARGE_REWARD'], { id }, ['dayActivity', 'S2C_DAY_RECHARGE_REWARD']);
  }

  getDayCousumeRewInfo(): Data<'dayActivity', 'S2C_ACTIV_CONSUME'> {
    return read(['dayActivity', 'C2S_ACTIV_CONSUME'], null, ['dayActivity', 'S2C_ACTIV_CONSUME']);
  }

  getDayCousumeRew(id: number, taskID: number): Data<'dayActivity', 'S2C_ACTIV_CONSUME_REWARD'> {
    return claim(['dayActivity', 'C2S_ACTIV_CONSUME_REWARD'], { taskID, id }, [
      'dayActivity',
      'S2C_ACTIV_CONSUME_REWARD',
    ]);
  }

  /** @outside */
  getNewPlayerSevenDayAct(): Data<'dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT'> {
    return data(['dayActivity', 'C2S_NEW_PLAYER_7DAY_ACT'], null, ['dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT']);
  }

  /** @outside */
  getNewPlayerSevenDayActReward(day: number, id: number): Data<'dayActivity', 'S2C_FINSH_NP7D_TASK'> {
    return claim(['dayActivity', 'C2S_FINSH_NP7D_TASK'], { day, id }, ['dayActivity', 'S2C_FINSH_NP7D_TASK']);
  }

  getLuckyContinuationInfo(): Data<'dayActivity', 'S2C_HYLL_ACTIVITY_INFO'> {
    return read(['dayActivity', 'C2S_HYLL_ACTIVITY_INFO'], null, ['dayActivity', 'S2C_HYLL_ACTIVITY_INFO']);
  }

  getLuckyContinuationReward(cnt: number): Data<'dayActivity', 'S2C_HYLL_OPEN_REWARD'> {
    return claim(['dayActivity', 'C2S_HYLL_OPEN_REWARD'], { cnt }, ['dayActivity', 'S2C_HYLL_OPEN_REWARD']);
  }

  getPreferentialPropData(): Data<'dayActivity', 'S2C_DISCOUNT_SHOP_INFO'> {
    return read(['dayActivity', 'C2S_DISCOUNT_SHOP_INFO'], null, ['dayActivity', 'S2C_DISCOUNT_SHOP_INFO']);
  }

  getPreferentialPropGoods(gid: number, cnt: number): Data<'dayActivity', 'S2C_BUY_DIS_SHOP_GOODS'> {
    return claim(['dayActivity', 'C2S_BUY_DIS_SHOP_GOODS'], { gid, cnt }, ['dayActivity', 'S2C_BUY_DIS_SHOP_GOODS']);
  }

  getSkyWildPokerAreaData(): Data<'dayActivity', 'S2C_TDLZ_ACT_INFO'> {
    return read(['dayActivity', 'C2S_TDLZ_ACT_INFO'], null, ['dayActivity', 'S2C_TDLZ_ACT_INFO']);
  }

  getSkyWildPokerAreaReward(taskID: number): Data<'dayActivity', 'S2C_TDLZ_ACT_REWARD'> {
    return claim(['dayActivity', 'C2S_TDLZ_ACT_REWARD'], { taskID }, ['dayActivity', 'S2C_TDLZ_ACT_REWARD']);
  }

  getVizAManorCheckInData(): Data<'common', 'S2C_VIZ_AND_MANAGE_CHECK_IN'> {
    return read(['common', 'C2S_VIZ_AND_MANAGE_CHECK_IN'], null, ['common', 'S2C_VIZ_AND_MANAGE_CHECK_IN']);
  }

  async getVizAManorFillCheckIn(
    operationType: number,
    checkInDate: number,
    checkActDay = 0,
  ): Data<'common', 'S2C_CHECK_IN'> {
    const fields = { operationType, checkInDate, checkActDay };
    const options = { ...CLAIM, timeout: 8000, retry_interval: 3000 };
    return granted(
      await data(['common', 'C2S_CHECK_IN'], fields, ['common', 'S2C_CHECK_IN'], options),
      CHECK_IN_REFUSALS,
    );
  }
}

export const socketSend = new ServerSend();

apc.defineVar('socketSend', socketSend);
