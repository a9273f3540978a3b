// The farm's friends: gifts, news, applications and requests for help. Screens read the lists and show the errors that
// requests return.

import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { react, val } from '#client/framework/reactive/react-index.ts';
import { ok } from '#client/framework/shared/task/result.ts';
import { DAY_SECONDS, HOUR_SECONDS, MINUTE_SECONDS } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { ApplyState, FriendGift, FriendPush, HelpPush } from '#protocol/numbers.ts';
import { claim, type Granted, read, type Refusals, request } from '../../../net/ask.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import type { ManorPlayer } from '../player/ManorPlayer.ts';
import { RedDotId } from '../RedDot/RedDotManager.ts';

export enum OperationType {
  Send = 1,
  Agree,
  Ignore,
  Delete,
}

export enum HelpOperationType {
  Request = 1,
  Help,
  reward,
}

type Friends = 'manage_friend_cmd';
type Home = NonNullable<Message<Friends, 'S2C_RET_FRIEND_HOME_INFO'>['friendHomeInfo']>;
/** Another player, with the gifts and applications between the two. */
export type FriendRecord = Home['userInfos'][number];
export type FriendNewsRecord = Home['friendDynamicInfo'][number];
export type FriendHelpRecord = Home['helpInfoList'][number];
export type Visit = NonNullable<Message<'manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO'>['manageInfo']>;
export type Rewards = Message<Friends, 'S2C_FRIEND_GIVE_GIFT'>['reward'];

/** Error codes for helping a friend and for the reward. */
export const ITEMS_SHORT = 6;
export const WAREHOUSE_FULL = 7;
/** Error code for ending a friendship that has already ended. */
const NO_LONGER_FRIENDS = 4;
/** Player ids are lower. A longer number can only be a farm's name. */
const UID_LIMIT = 2 ** 31;

const askFriends = <S extends RequestName<Friends>, G extends MessageName<Friends>>(
  names: readonly [S, G],
  fields: MessageFields<Friends, S>,
  refusals?: Refusals,
) => read('manage_friend_cmd', names, fields, refusals);

const isAmong = (refusals: Refusals, code = 0): boolean => code in refusals;

function merge<T extends object>(map: Map<number, T>, key: number | undefined, entry: T): void {
  if (key === undefined) return;
  const known = map.get(key);
  if (known) Object.assign(known, entry);
  else map.set(key, entry);
}

export class ManorFriend extends XObject {
  /** `newFarmer` creates the model of a visited farmer. */
  constructor(private readonly newFarmer: () => ManorPlayer) {
    super();
  }

  @val friendCntUp = 0;
  /** Gifts left today, and the daily limit. */
  @react giveInfo: number[] = [];
  /** Donations made today, and the daily limit. */
  @val helpCnt = 0;
  @val helpMaxCnt = 0;
  /** Server time in seconds from which the player may ask for help again. */
  @val nextTimeSeekHelpTime = 0;
  // Red points: 1 shows the point.
  @val friendRed = 0;
  @val applyRed = 0;
  @val dynamicRed = 0;
  @val helpCanGetRed = 0;
  @val newHelpInfoRed = 0;

  /** By player id. */
  @react friendInfos = new Map<number, FriendRecord>();
  @react requestInfos = new Map<number, FriendRecord>();
  @react recommendMap = new Map<number, FriendRecord>();
  @react friendMessageMap = new Map<number, FriendNewsRecord>();
  /** By request id. */
  @react helpInfoMap = new Map<number, FriendHelpRecord>();

  /** The last page with entries, and the page sizes. */
  seekNowPage = -1;
  applyPageSize = 0;
  seekPageSize = 0;

  init(): void {
    hearPushes(this, {
      manage_friend_cmd: {
        S2C_FRIEND_PUSH_MESSAGE: (data) => this.friendRedPush(data),
        S2C_HELP_PUSH_MESSAGE: (data) => this.helpPushMessage(data),
      },
    });
  }

  override destroy(): void {
    this.clear();
    super.destroy();
  }

  clear(): void {
    this.friendInfos.clear();
    this.clearSpecialData();
  }

  /** Clears the lists that are loaded again each time the dialog opens. */
  clearSpecialData(): void {
    for (const map of [this.helpInfoMap, this.recommendMap, this.requestInfos, this.friendMessageMap]) map.clear();
  }

  // ---- lists

  private takeHome({ giveInfo, friendCntUp, nextTimeSeekHelpTime, helpCnt, userInfos }: Home): void {
    this.giveInfo = giveInfo;
    this.friendCntUp = friendCntUp;
    this.nextTimeSeekHelpTime = Number(nextTimeSeekHelpTime);
    [this.helpCnt = 0, this.helpMaxCnt = 0] = helpCnt;
    this.refreshFriendInfo(userInfos);
  }

  /** Loads the friends and today's remaining gifts and donations. */
  async loadFriends(): Promise<Granted> {
    const names = ['C2S_GET_FRIEND_HOME_INFO', 'S2C_RET_FRIEND_HOME_INFO'] as const;
    const home = await request('manage_friend_cmd', names, {});
    if (!home.ok) return home;
    if (home.value.friendHomeInfo) this.takeHome(home.value.friendHomeInfo);
    return ok();
  }

  /** Loads everything that the friends dialog shows first. */
  async commandFriendHome(): Promise<Granted> {
    const loaded = await this.loadFriends();
    if (!loaded.ok) return loaded;
    await this.commandFriendAddApply(1);
    await this.commandFriendSeek(1);
    await this.commandFriendDynamic();
    return ok();
  }

  async commandFriend(): Promise<Granted> {
    const all = await askFriends(['C2S_FRIEND_LIST', 'S2C_FRIEND_LIST'], {});
    if (!all.ok) return all;
    const { friendList } = all.value;
    if (!friendList) return ok();
    this.takeHome(friendList);
    this.refreshRequestInfo(friendList.requestInfos);
    this.refreshDynamicInfo(friendList.friendDynamicInfo);
    this.refreshHelpInfo(friendList.helpInfoList);
    return ok();
  }

  /** Answered applications leave the list, so the next page follows from the current length. */
  get nextApplyPage(): number {
    return Math.floor(this.requestInfos.size / Math.max(1, this.applyPageSize)) + 1;
  }

  async commandFriendAddApply(page = 1): Promise<Granted<Message<Friends, 'S2C_RET_FRIEND_ADD_APPLY'>>> {
    const names = ['C2S_GET_FRIEND_ADD_APPLY', 'S2C_RET_FRIEND_ADD_APPLY'] as const;
    const loaded = await askFriends(names, { page });
    if (!loaded.ok) return loaded;
    const { requestInfos } = loaded.value;
    this.applyPageSize = Math.max(requestInfos.length, this.applyPageSize);
    this.refreshRequestInfo(requestInfos);
    return ok(loaded.value);
  }

  async commandFriendSeek(page = 1): Promise<Granted<Message<Friends, 'S2C_RET_FRIEND_SEEK_INFO'>>> {
    const names = ['C2S_GET_FRIEND_SEEK_INFO', 'S2C_RET_FRIEND_SEEK_INFO'] as const;
    const loaded = await askFriends(names, { page });
    if (!loaded.ok) return loaded;
    const { helpInfoList } = loaded.value;
    if (helpInfoList.length > 0) {
      this.seekNowPage = page;
      this.seekPageSize = Math.max(helpInfoList.length, this.seekPageSize);
    }
    this.refreshHelpInfo(helpInfoList);
    return ok(loaded.value);
  }

  async commandFriendDynamic(): Promise<Granted> {
    const names = ['C2S_GET_FRIEND_DYNAMIC_INFO', 'S2C_RET_FRIEND_DYNAMIC_INFO'] as const;
    const loaded = await askFriends(names, {});
    if (!loaded.ok) return loaded;
    this.refreshDynamicInfo(loaded.value.friendDynamicInfo);
    return ok();
  }

  /** Replaces the list: friends who are missing from it are removed. */
  refreshFriendInfo(list: readonly FriendRecord[]): void {
    const uids = new Set(list.map(({ uInfo }) => uInfo?.uid));
    for (const uid of this.friendInfos.keys()) if (!uids.has(uid)) this.friendInfos.delete(uid);
    for (const entry of list) merge(this.friendInfos, entry.uInfo?.uid, entry);
  }
  refreshRequestInfo(list: readonly FriendRecord[]): void {
    for (const entry of list) this.refreshSingleRecommendInfo(this.requestInfos, entry);
  }
  refreshRecommendInfo(list: readonly FriendRecord[]): void {
    for (const entry of list) this.refreshSingleRecommendInfo(this.recommendMap, entry);
  }
  refreshDynamicInfo(list: readonly FriendNewsRecord[]): void {
    for (const entry of list) this.refreshSingleDynamicInfo(entry);
  }
  refreshHelpInfo(list: readonly FriendHelpRecord[]): void {
    for (const entry of list) this.refreshSingleHelpInfo(entry);
  }
  refreshSingleRecommendInfo(map: Map<number, FriendRecord>, entry: FriendRecord): void {
    merge(map, entry.uInfo?.uid, entry);
  }
  refreshSingleDynamicInfo(entry: FriendNewsRecord): void {
    merge(this.friendMessageMap, entry.uInfo?.uid, entry);
  }
  refreshSingleHelpInfo(entry: FriendHelpRecord): void {
    merge(this.helpInfoMap, entry.id, entry);
  }

  // ---- gifts

  /** After a refusal, reloads the list: an earlier try may have succeeded with its reply lost. */
  private refused<T>(answer: T): T {
    void this.commandFriend();
    return answer;
  }

  /** Sends a gift. The reward goes to the sender. */
  async commandSendGift(uid: number): Promise<Granted<Rewards>> {
    const names = ['C2S_FRIEND_GIVE_GIFT', 'S2C_FRIEND_GIVE_GIFT'] as const;
    const given = await claim(
      'manage_friend_cmd',
      names,
      { uid },
      {
        1: '您与对方已不是好友，无法赠送',
        2: '同个玩家1天只可赠送1次礼物',
        3: '同一天赠送次数已达上限',
        4: '仓库容量不足',
      },
    );
    if (!given.ok) return this.refused(given);
    const friend = this.friendInfos.get(uid);
    if (friend) friend.giveState = FriendGift.Done;
    const [left = 0, ...most] = this.giveInfo;
    this.giveInfo = [left - 1, ...most];
    return ok(given.value.reward);
  }

  async commandGetGift(uid: number): Promise<Granted<Rewards>> {
    const taken = await claim(
      'manage_friend_cmd',
      ['C2S_GET_FRIEND_GIFT', 'S2C_GETGIFT_INFO'],
      { uid },
      {
        1: '已收取好友礼物，请勿重复操作',
        2: '无礼物可领取',
        3: '该玩家不是你的好友',
      },
    );
    if (!taken.ok) return this.refused(taken);
    const friend = this.friendInfos.get(uid);
    if (friend) friend.giftState = FriendGift.Done;
    return ok(taken.value.reward);
  }

  // ---- applications

  private operate(uid: number, operationType: OperationType, refusals: Refusals) {
    const names = ['C2S_FRIEND_OPERATION', 'S2C_FRIEND_OPERATION'] as const;
    return claim('manage_friend_cmd', names, { uid, operationType }, refusals);
  }

  async commandDelete(uid: number): Promise<Granted> {
    const done = await this.operate(uid, OperationType.Delete, { [NO_LONGER_FRIENDS]: '已删除' });
    if (done.ok || done.code === NO_LONGER_FRIENDS) this.forget(uid);
    return done.ok ? ok() : done;
  }

  /** Removes a friend and this friend's requests for help. */
  private forget(uid: number): void {
    this.friendInfos.delete(uid);
    for (const [id, { helpedUserInfo }] of this.helpInfoMap)
      if (helpedUserInfo?.uid === uid) this.helpInfoMap.delete(id);
    // Gifts from a former friend arrive by mail.
    if (this.isShown) this.updateRedPoint();
  }

  /** Applies for a friendship. Returns the recommended player if the list has one. */
  async commandSend(uid: number): Promise<Granted<FriendRecord | undefined>> {
    const done = await this.operate(uid, OperationType.Send, {
      1: '此玩家已经是您的好友，请勿重复操作',
      2: '已发送申请',
      3: '好友数量已达到当前上限',
    });
    if (!done.ok) return done;
    const entry = this.recommendMap.get(uid);
    if (entry) entry.applyState = ApplyState.Applied;
    return ok(entry);
  }

  async commandIgnore(uid: number): Promise<Granted> {
    const done = await this.operate(uid, OperationType.Ignore, {});
    if (!done.ok) return done;
    this.requestInfos.delete(uid);
    return ok();
  }

  async commandAgree(uid: number): Promise<Granted> {
    const gone = { 4: '申请已过实效', 7: '该玩家账号已注销' };
    const done = await this.operate(uid, OperationType.Agree, {
      3: '好友数量达到上限，无法添加好友',
      5: '对方好友已达上限',
      ...gone,
    });
    if (done.ok || isAmong(gone, done.code)) this.requestInfos.delete(uid);
    if (!done.ok) return done;
    if (done.value.friendData) this.friendInfos.set(uid, done.value.friendData);
    return ok();
  }

  async commandChangeBatch(): Promise<Granted> {
    const names = ['C2S_CHANGE_A_BATCH_INFO', 'S2C_CHANGE_A_BATCH_INFO'] as const;
    const batch = await askFriends(names, {}, { 1: '暂无好友推荐 ' });
    if (!batch.ok) return batch;
    this.recommendMap.clear();
    this.refreshRecommendInfo(batch.value.userInfo);
    return ok();
  }

  /** Searches by farm name or player id. */
  async commandSearch(text: string): Promise<Granted> {
    const number = /^\d+$/.test(text) ? Number(text) : 0;
    const fields = { manageName: text, uid: number < UID_LIMIT ? number : 0 };
    const found = await askFriends(['C2S_FIND_USER_INFO', 'S2C_FIND_USER_INFO'], fields, {
      [-1]: '操作频繁',
      1: 'uid错误',
      2: '玩家不存在',
      3: '对方还没有庄园',
    });
    if (!found.ok) return found;
    this.recommendMap.clear();
    const { userInfo } = found.value;
    if (userInfo) this.refreshRecommendInfo([{ ...userInfo, giveState: FriendGift.None, applyTime: 0 }]);
    return ok();
  }

  // ---- help

  private help(id: number, itemId: number, operationType: HelpOperationType, refusals: Refusals) {
    const names = ['C2S_HELP_FRIEND_OPERATION', 'S2C_HELP_FRIEND_OPERATION'] as const;
    return claim('manage_friend_cmd', names, { id, itemId, operationType }, refusals);
  }

  async commandAskForHelp(id: number, itemId: number): Promise<Granted> {
    const asked = await this.help(id, itemId, HelpOperationType.Request, { 12: '物品ID错误', 13: '求助处于冷却中' });
    if (!asked.ok) return asked;
    this.nextTimeSeekHelpTime = Number(asked.value.seekHelpCD);
    if (asked.value.seekHelpInfo) this.refreshSingleHelpInfo(asked.value.seekHelpInfo);
    return ok();
  }

  /** `itemId`: the requested item, or the coupon used instead. */
  async commandHelp(id: number, itemId: number): Promise<Granted<Rewards>> {
    const gone = { 1: '求助信息不存在', 3: '消息过期', 4: '重复帮助', 5: '其他已经帮助了' };
    const given = await this.help(id, itemId, HelpOperationType.Help, {
      2: '不能帮助自己',
      [ITEMS_SHORT]: '物品不足',
      [WAREHOUSE_FULL]: '仓库上限',
      11: '捐助次数用完了',
      12: '物品ID错误',
      ...gone,
    });
    if (given.ok || isAmong(gone, given.code)) this.helpInfoMap.delete(id);
    if (!given.ok) return given;
    this.helpCnt++;
    return ok(given.value.reward);
  }

  async commandGetReward(id: number, itemId: number): Promise<Granted<Rewards>> {
    const gone = { 1: '求助信息不存在', 2: '消息过期了' };
    const got = await this.help(id, itemId, HelpOperationType.reward, {
      [WAREHOUSE_FULL]: '仓库上限',
      8: '其他人的求助信息',
      9: '还没有人捐助',
      10: '重复领取',
      ...gone,
    });
    if (got.ok || isAmong(gone, got.code)) this.helpInfoMap.delete(id);
    if (!got.ok) return got;
    this.updateRedPoint();
    return ok(got.value.reward);
  }

  // ---- pushes

  private get isShown(): boolean {
    return Boolean(apc.FriendsDialog && ui.get(apc.FriendsDialog));
  }

  /** Lists change only while the player sees them. Opening the dialog or visiting a farm loads them first. */
  friendRedPush(push: Message<Friends, 'S2C_FRIEND_PUSH_MESSAGE'>): void {
    const { messageType, uid, userInfo, friendDynamicInfo } = push;
    const { isShown } = this;
    const isSeen = isShown || farm.manor?.accessPlayer !== undefined;
    if (messageType === FriendPush.Accepted && isSeen && userInfo) {
      if (!this.friendInfos.has(uid)) this.friendInfos.set(uid, userInfo);
      // Both had applied to each other.
      this.requestInfos.delete(uid);
      const entry = this.recommendMap.get(uid);
      if (entry) entry.applyState = ApplyState.Friends;
    }
    if (messageType === FriendPush.Applied) {
      if (isShown && userInfo && !this.requestInfos.has(uid)) this.requestInfos.set(uid, userInfo);
      this.applyRed = 1;
    }
    if (messageType === FriendPush.Ended && isSeen) this.forget(uid);
    if (messageType === FriendPush.Gift) {
      const friend = isShown ? this.friendInfos.get(uid) : undefined;
      if (friend) friend.giftState = FriendGift.Open;
      this.friendRed = 1;
    }
    if (messageType === FriendPush.News) {
      if (isShown && friendDynamicInfo) this.refreshSingleDynamicInfo(friendDynamicInfo);
      this.dynamicRed = 1;
    }
    if (messageType !== FriendPush.Ended) this.light(1);
  }

  helpPushMessage({ messageType, helpInfo }: Message<Friends, 'S2C_HELP_PUSH_MESSAGE'>): void {
    if (messageType === HelpPush.Asked) this.newHelpInfoRed = 1;
    if (messageType === HelpPush.Given && this.helpCanGetRed !== 1) {
      this.helpCanGetRed = 1;
      this.light(1);
    }
    if (helpInfo && this.isShown) this.refreshSingleHelpInfo(helpInfo);
  }

  private light(state: 0 | 1): void {
    const dots = farm.manor?.RedDotMgr;
    if (dots && dots.get(RedDotId.friend)?.state !== state) dots.set(RedDotId.friend, state);
  }

  updateRedPoint(): void {
    const canGet = [...this.helpInfoMap.values()].some(
      ({ helpedUserInfo, beHelpedTime }) => helpedUserInfo?.uid === user.uid && Number(beHelpedTime) > 0,
    );
    this.friendRed = this.getAllFriendGift() ? 1 : 0;
    this.applyRed = this.requestInfos.size > 0 ? 1 : 0;
    this.helpCanGetRed = canGet ? 1 : 0;
    this.light(this.friendRed || this.applyRed || this.helpCanGetRed || this.dynamicRed ? 1 : 0);
  }

  // ---- state

  getAllFriendGift(): boolean {
    return [...this.friendInfos.values()].some(({ giftState }) => giftState === FriendGift.Open);
  }
  /** @outside */
  getAllFriendApply(): boolean {
    return [...this.recommendMap.values()].some(({ applyState }) => applyState === ApplyState.None);
  }
  checkISFriend(uid: number): boolean {
    return this.friendInfos.has(uid);
  }

  /** Keeps only the latest entries. */
  limitDynamicData(most: number): FriendNewsRecord[] {
    const news = [...this.friendMessageMap];
    if (news.length > most) {
      const level = ({ uInfo }: FriendNewsRecord): number => uInfo?.manorLevel ?? 0;
      news.sort(([, a], [, b]) => Number(b.recordTime) - Number(a.recordTime) || level(b) - level(a));
      for (const [uid] of news.slice(most)) this.friendMessageMap.delete(uid);
    }
    return [...this.friendMessageMap.values()];
  }

  /** Formats an age in seconds. */
  secondTimestampTimeDHM(seconds: number): string {
    const units = [
      [DAY_SECONDS, '天前'],
      [HOUR_SECONDS, '小时前'],
      [MINUTE_SECONDS, '分钟前'],
    ] as const;
    const [length, name] = units.find(([unit]) => seconds >= unit) ?? [];
    return length ? Math.floor(seconds / length) + name! : '刚刚';
  }

  // ---- visits

  async commandLookFriend(uid: number): Promise<Granted<Message<'manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO'>>> {
    const names = ['C2S_GET_PLAYER_MANAGE_INFO', 'S2C_RET_PLAYER_MANAGE_INFO'] as const;
    const seen = await request('manage_hall_cmd', names, { uid }, { 1: '不能查看自己!', 2: '玩家不存在!' });
    return seen;
  }

  /** Creates the model of another visited farm. It becomes `accessPlayer` once it is complete. */
  async changeAccessPlayer(visit: Visit): Promise<void> {
    const manor = farm.manor!;
    manor.mapCompFinishFriend = false;
    const owner = this.newFarmer();
    await owner.reLoadMap();
    manor.friendCoreData = visit;
    owner.takeVisit(visit);
    manor.accessPlayer = owner;
    manor.mapCompFinishFriend = true;
  }

  async commandLikeFriend(
    uid: number,
    operation: number,
  ): Promise<Granted<Message<'manage_hall_cmd', 'S2C_PLAYER_LIKE_RESULT'>>> {
    const names = ['C2S_PLAYER_LIKE_OPERATION', 'S2C_PLAYER_LIKE_RESULT'] as const;
    const refusals = { 1: '不能给自己点赞!', 2: '重复点赞!', 3: '重复操作!' };
    const liked = await claim('manage_hall_cmd', names, { uid, operation }, refusals);
    if (!liked.ok) return liked;
    const owner = farm.manor?.accessPlayer;
    if (owner?.uid === uid) {
      owner.likeState = 1;
      owner.likeNum = Math.max(owner.likeNum + 1, liked.value.likeNum);
    }
    return ok(liked.value);
  }
}
