// Handles pushes about money, props and offers.

import { game } from '#client/core/data/GameData.ts';
import { HELD_FOR_TITLE, initiaciveUpdateMoney, takeMoney } from '#client/core/data/purse.ts';
import { serverNow, serverSeconds } from '#client/core/data/serverTime.ts';
import { NO_BOX_LEFT, noOffer } from '#client/core/data/table/LuckBoxInfo.ts';
import type { PropCounter } from '#client/core/data/table/props.ts';
import { noAid } from '#client/core/data/table/RewardInfo.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { globle } from '#client/src/common/Globle.ts';
import { maySell } from '#client/src/common/selling.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { accountParse } from '#client/src/net/websocket/pushes/accountParse.ts';
import type { Message, MessageName } from '#protocol/messages.ts';
import { HandOffer, isResultOffer, Scene } from '#protocol/numbers.ts';
import { highFirst } from '../cardOrder.ts';
import { updatePropCount } from '../tableinfo/raiseProp.ts';
import { model } from '../tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    ActiveDataParse: typeof ActiveDataParse;
  }
}

type Common<N extends MessageName<'common'>> = Message<'common', N>;
type CounterName = keyof typeof model.propInfo;

/** Prop counters by the type in the push, which sets only their count. `DATED_COUNTS` also get a value and an end. */
const COUNTS: Readonly<Record<number, CounterName>> = { 1: 'count_double', 2: 'count_nolose', 104: 'keepWin' };
const DATED_COUNTS: Readonly<Record<number, CounterName>> = {
  3: 'count_supermulitiple',
  4: 'count_firstlook',
  53: 'count_firstlook',
  5: 'count_cardRecord',
  51: 'count_cardRecord',
  105: 'friendCardRecord',
  109: 'friendSuperDouble',
  113: 'friendFirstLook',
};
/** Props that run for the number of seconds in the push. */
const DAY_CARDS: Readonly<Record<number, CounterName>> = {
  6: 'count_cardRecord',
  7: 'count_firstlook',
  8: 'count_propdouble',
  106: 'friendCardRecord',
  107: 'friendCardRecord',
  108: 'friendCardRecord',
  110: 'friendSuperDouble',
  111: 'friendSuperDouble',
  112: 'friendSuperDouble',
  114: 'friendFirstLook',
  115: 'friendFirstLook',
  116: 'friendFirstLook',
};

/** Money that a seat shows, by type. */
const SEAT_MONEY: Readonly<Record<number, 'coin' | 'fujuan' | 'xlcoin'>> = { 0: 'coin', 1: 'fujuan', 6: 'xlcoin' };

const lower = (count: number): number => Math.max(0, count - 1);

export const ActiveDataParse = {
  ...accountParse,
  initiaciveUpdateMoney,

  get activityId(): number[] {
    return accountParse.activityId;
  },

  /** @outside */
  updateMoney(data: Common<'S2C_UPDATE_MONEY'>): number {
    takeMoney(data);
    return this.updateSeatMoney(data);
  },

  /** Returns the seat whose money it is, or -1. */
  updateSeatMoney({ uid, type, code, money, chMoneyNew }: Common<'S2C_UPDATE_MONEY'>): number {
    const seat = model.getIndexByUid(uid);
    const info = model.getSeatInfo(seat)?.userInfo;
    const kind = SEAT_MONEY[type];
    if (info && kind) info[kind] = money;
    if (uid === user.uid && type === 0) {
      // After any other change, the balance already includes the beans of the title.
      const { titleReward } = model;
      if (code !== HELD_FOR_TITLE) titleReward.resetTmpMoney();
      else {
        titleReward.temporaryMoney += chMoneyNew;
        titleReward.temprarySum = money;
      }
    }
    return seat;
  },

  updateReward({ code, type, reward, grade, subGrade, star, winCnt }: Common<'S2C_ADD_REWARD'>): void {
    const granted = code === 0 ? reward : [];
    model.reward.code = code;
    model.reward.currenRewardInfo = { type, reward: granted };
    model.reward.reward.push(...granted);
    if (code !== 0) return;
    Object.assign(model.reward, { grade, subGrade, star });
    model.continueWin.currentWin = winCnt;
    model.reward.isGradeProtect = model.reward.rewardStarCount > 0;
    if (isResultOffer(type)) model.takeOffer();
  },

  /** Stores the prop that a button of the result panel has granted. */
  updateResProp(data: Common<'S2C_GET_PROP'>): void {
    const { type, count, rewardType } = data;
    model.reward.respropReward = data;
    if (type === HandOffer.BottomCards) model.isGetRewardInPower = model.isEndGame;
    else {
      model.takeOffer();
      model.resultIsShowLuckybox = false;
    }
    if (type === 1) model.propInfo.count_cardRecord.count += count;
    else if (type === 3) {
      model.propInfo.count_firstlook.count += count;
      model.lookCardCount = lower(model.lookCardCount);
    } else if ([2, 4, 5].includes(type) || (type === 6 && rewardType === 1)) flyCoin2.showFly(CoinType.Coin);
    else if (type === 6 && rewardType) updatePropCount(rewardType, count);
  },

  updatePropCount,

  updatePropCountOfMatch(code: number, count: number, time?: number): void {
    if (COUNTS[code]) model.propInfo[COUNTS[code]].count = count;
    else if (DATED_COUNTS[code]) setCounter(model.propInfo[DATED_COUNTS[code]], count, code < 100 ? time : 0);
    else if (DAY_CARDS[code] && time) model.propInfo[DAY_CARDS[code]].endtime = serverSeconds() + time;
    if ((code === 113 && count > 0) || (DAY_CARDS[code] === 'friendFirstLook' && time)) model.firstlook = true;
  },

  luckyBoxShowParse({ code, reward }: Common<'S2C_SHOW_LUCKY_REWARD'>): void {
    model.Luckybox.code = code;
    model.Luckybox.showReward = reward;
    if (code === NO_BOX_LEFT) model.Luckybox.rewardCount = 0;
  },

  luckyBoxGetRewardParse({ code, reward }: Common<'S2C_GET_LUCKY_REWARD'>): void {
    if (code !== 0) return;
    for (const { type, rValue } of reward) updatePropCount(type, rValue);
    model.Luckybox.dayCount = lower(model.Luckybox.dayCount);
    model.Luckybox.rewardCount = lower(model.Luckybox.rewardCount);
  },

  /** Stores the offers that follow the hand. */
  endGameRewardParse(data: Common<'S2C_END_GAME_REWARD'>): void {
    const { bounsReward, reward, Luckybox } = model;
    model.endGameRewardType = game.PFID === ChannelType.Steam ? 0 : data.type;
    model.isOldShow = data.isOleShow;
    keepOffer(data);
    if (data.rewardTipsNum) bounsReward.reward.rewardTipsNum = data.rewardTipsNum;
    const lucky = data.luckyInfo[0] ?? noOffer();
    Object.assign(Luckybox.endGameReward[0]!, {
      type: lucky.type,
      minReward: lucky.minReward,
      maxReward: lucky.maxReward,
    });
    reward.rewardStarCount = data.starCount;
    reward.isShowWinLottery = data.isShowWinLottery === 1;
    bounsReward.reward.mReward = data.mReward;
    const { baseScore, gameType, changeCoin, dayOffsetCount: noLoseCount } = data;
    Object.assign(bounsReward, { baseScore, gameType, changeCoin, noLoseCount });
    bounsReward.triRech = data.triRech === 1;
    bounsReward.isShowNoLose = data.isShowOffset === 1;
    if (!bounsReward.isShowNoLose && data.type === HandOffer.LostBeans) endLoss();
  },

  parseCommonInfo({ fsDayCount }: Common<'S2C_END_COMMON_INFO'>): void {
    model.lookCardCount = fsDayCount;
  },

  /** Ignored: the displays of the table's tasks request their data themselves. @outside */
  roomTaskInfoNewParse(_data: Common<'S2C_TASK_INFO_TIPS_NEW'>): void {},

  /** Stores the offers for a player without beans. */
  showRewardParse(data: Common<'S2C_SHOW_REWARD'>): void {
    model.reward.rewardShowInfo = { ...data, breakInfo: data.breakInfo ?? noAid() };
    if (!maySell()) {
      toast.show('豆子不足');
      return;
    }
    model.safeBoxHaveMoneyNoStart = data.code === 2;
    const helper = globle.gamePushHelper;
    if (model.endPanelIsShowing || !helper) return;
    helper.pushArr = data.popInfoList;
    if (data.isPlayLimitCnt && game.SCENE === Scene.Room) helper.checkPushInfoBelow();
    else helper.checkPushInfoMoreThan();
  },

  /** Returns the kind of prop. */
  propUseInfoParse({ type, totalCount, endTime, pubCards }: Common<'S2C_PROP_USE_INFO'>): number {
    const { count_firstlook, count_supermulitiple } = model.propInfo;
    if (type === 1) {
      Object.assign(count_firstlook, { count: totalCount, endtime: endTime });
      if (pubCards.length > 0) model.bottomPokers = highFirst(pubCards);
      model.firstlook = true;
    } else if (type === 2) Object.assign(count_supermulitiple, { count: totalCount, value: totalCount });
    return type;
  },

  getBankruptInfo({ errCode, used, left, coin }: Common<'S2C_BANKRUPT_INFO'>): void {
    Object.assign(model.bankruptinfo, { errcode: errCode, used, left, coin });
    model.reward.noteAid({ used, left, coin });
    user.userAssetsUi.coin = user.updateNewRich.coin;
    if (errCode === 0) model.bankruptIsGet = true;
  },

  redPacketParse({ isShow, time, redpacket, totalTime }: Common<'S2C_REDPACKET'>): void {
    model.redPacketData = { isShow, surplusTime: time, redpacket, totalTime, getTime: serverNow() };
    user.updateNewRich.redpacket = redpacket;
    user.userAssetsUi.redpacket = redpacket;
  },
};

/** The lost beans have been returned, and the title score with them. */
function endLoss(): void {
  model.takeOffer();
  model.offerDraw();
  model.resultScoreInfo.takeBack();
  RoomPayData.payOneShowType = 0;
  events.emit('LOSS_RETURNED');
}

function setCounter(counter: PropCounter, count: number, time?: number): void {
  counter.count = count;
  counter.value = count;
  if (time) counter.endtime = time;
}

function keepOffer(data: Common<'S2C_END_GAME_REWARD'>): void {
  const [offer] = data.rewardInfo;
  if (!offer) return;
  const { minReward, maxReward } = offer;
  if (data.type === 4) {
    Object.assign(model.Luckybox.showReward[0]!, { getType: data.getType, type: offer.type, minReward, maxReward });
  } else if (data.type === 1) {
    const { taskSubType, tasktype, taskInfo, taskEffective } = data;
    model.reward.dateTaskInfo = { taskSubType, tasktype, rewardinfo: taskInfo, haveText: taskEffective || 2 };
  } else {
    Object.assign(model.bounsReward.reward, { type: data.type, getType: data.getType, minReward, maxReward });
  }
}

apc.defineVar('ActiveDataParse', ActiveDataParse);
