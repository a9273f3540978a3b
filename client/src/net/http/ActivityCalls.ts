// Calls of the web API for tasks, invitations and offers. Callers build the proof texts; their MD5 hash is sent.

import { user } from '#client/core/data/WxUserData.ts';
import { encodeUtils } from '#client/framework/shared/utils/encode-utils.ts';
import type { WebReply } from '#protocol/webApi.ts';
import { call, claim } from './call.ts';
import { API_SALT, giftCodeProof, redPacketProof } from './signatures.ts';

const digest = encodeUtils.encodeMD5;

export const activityCalls = {
  /** Retries without a limit. */
  async dotTask(way: number, task: number, time: number, proof: string): Promise<void> {
    await call('vizTaskWx doTask', [way, task, time, digest(proof)], { block: 'vizTaskWx_dotask', retry: -1 });
  },

  // A friend's link is reported only once, so these calls must arrive: send them as claims.

  dateTaskInvite(inviter: number, proof: string): Promise<WebReply<'newTask invite'>> {
    return claim('newTask invite', [inviter, digest(proof)], { block: 'newTask_invite', silent: true });
  },

  dailyInviteToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite help'>> {
    return claim('dayInvite help', [inviter, digest(proof)], { block: 'dayInvite_help', silent: true });
  },

  giveBeansToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite newHelp'>> {
    return claim('dayInvite newHelp', [inviter, digest(proof)], { block: 'giveBeans', silent: true });
  },

  skyRedPacketToPHP(proof: string, time: string): Promise<WebReply<'shareRedPacket setStatus'>> {
    return claim('shareRedPacket setStatus', [digest(proof), time], {
      block: 'shareRedPacket_setStatus',
      silent: true,
    });
  },

  inviteInit(): Promise<WebReply<'vizInviteFriend init'>> {
    return call('vizInviteFriend init', []);
  },
  inviteReward(item: number, count: number): Promise<WebReply<'vizInviteFriend reward'>> {
    return claim('vizInviteFriend reward', [item, count]);
  },
  inviteLog(page: number, size: number): Promise<WebReply<'vizInviteFriend logs'>> {
    return call('vizInviteFriend logs', [page, size]);
  },

  skyRedPacketInit(): Promise<WebReply<'shareRedPacket init'>> {
    return call('shareRedPacket init', [], { block: 'shareRedPacket_help' });
  },
  skyRedPacketReward(): Promise<WebReply<'shareRedPacket reward'>> {
    return claim('shareRedPacket reward', [redPacketProof(user.uid)], { block: 'shareRedPacket_reward' });
  },

  topic<S extends 'topicInit' | 'getTopic' | 'setTopic' | 'topicReward'>(step: S): Promise<WebReply<`share ${S}`>> {
    const isQuestion = step === 'topicInit' || step === 'getTopic';
    return isQuestion ? call(`share ${step}`, []) : claim(`share ${step}`, []);
  },

  welfareInit(): Promise<WebReply<'welfare welfareInit'>> {
    return call('welfare welfareInit', [], { block: 'welfare_init' });
  },
  guanzhuyouliGetReward(kind: number): Promise<WebReply<'welfare welfareReward'>> {
    const time = Date.now();
    const proof = digest([API_SALT, kind, user.uid, time].join('_'));
    return claim('welfare welfareReward', [kind, time, proof], { block: 'welfare_reward', order: `${kind}` });
  },
  intoGamefromApplets(): Promise<WebReply<'welfare enter'>> {
    return call('welfare enter', [digest(`${user.uid}|${API_SALT}`)], { block: 'enter', urlInfo: 'com' });
  },
  initBeansCollection(): Promise<WebReply<'welfare enterInit'>> {
    return call('welfare enterInit', [], { block: 'enterInit', urlInfo: 'com' });
  },
  getBeansCollectRewards(): Promise<WebReply<'welfare enterReward'>> {
    return claim('welfare enterReward', [], { block: 'enterReward', urlInfo: 'com' });
  },

  subscribeDialogInit(template: string): Promise<WebReply<'subscribe init'>> {
    return call('subscribe init', [template], { block: 'subscribe_init' });
  },
  subscribeDialogReward(template: string): Promise<WebReply<'subscribe reward'>> {
    return claim('subscribe reward', [template], { block: 'subscribe_reward' });
  },
  authRewardInit(): Promise<WebReply<'authorize init'>> {
    return call('authorize init', [], { block: 'authorize_init' });
  },
  authRewardGet(): Promise<WebReply<'authorize reward'>> {
    return claim('authorize reward', [], { block: 'authorize_reward' });
  },
  quendaInit(): Promise<WebReply<'vwSign init'>> {
    return call('vwSign init', [], { block: 'vwinit' });
  },
  quendaReward(): Promise<WebReply<'vwSign reward'>> {
    return claim('vwSign reward', [], { block: 'vwReward' });
  },
  meetGiftInit(): Promise<WebReply<'adventureBox init'>> {
    return call('adventureBox init', []);
  },
  meetGiftQuery(): Promise<WebReply<'adventureBox getQuery'>> {
    return call('adventureBox getQuery', []);
  },
  meetGiftReward(session: string, data: string, iv: string, query: string): Promise<WebReply<'adventureBox reward'>> {
    return claim('adventureBox reward', [session, data, iv, query]);
  },
  groupShown(group: number): Promise<WebReply<'wxGuide show'>> {
    return call('wxGuide show', [group]);
  },

  /** Has the next hand shuffled, with a free try or for diamonds. */
  xipai(): Promise<WebReply<'shuffle shuffle'>> {
    return claim('shuffle shuffle', [], { block: 'xipai' });
  },

  // Gifts for watching videos

  initFreeGift(): Promise<WebReply<'freeGift init'>> {
    return call('freeGift init', []);
  },
  getRewardFreeGift(): Promise<WebReply<'freeGift reward'>> {
    return claim('freeGift reward', []);
  },
  initFreeFuQuan(): Promise<WebReply<'freeRedPacket init'>> {
    return call('freeRedPacket init', []);
  },
  getRewardFreeFuQuan(): Promise<WebReply<'freeRedPacket reward'>> {
    return claim('freeRedPacket reward', []);
  },
  getTurnplateData(): Promise<WebReply<'vizLuckyTrun init'>> {
    return call('vizLuckyTrun init', [], { block: 'luckyTurn1' });
  },
  getTurnplateRewardId(one: number): Promise<WebReply<'vizLuckyTrun draw'>> {
    return claim('vizLuckyTrun draw', [one], { block: 'luckyTurn2' });
  },
  getTurnplateReward_Multiple(zero: number, multiple: 0 | 1): Promise<WebReply<'vizLuckyTrun reward'>> {
    return claim('vizLuckyTrun reward', [zero, multiple], { block: 'luckyTurn3' });
  },
  getMultipleLotteryData(): Promise<WebReply<'bounsLottery init'>> {
    return call('bounsLottery init', []);
  },
  getMultipleLotteryReward(): Promise<WebReply<'bounsLottery reward'>> {
    return claim('bounsLottery reward', []);
  },
  millionsBeansActInit(): Promise<WebReply<'distribute init'>> {
    return call('distribute init', [], { block: 'distribute_init' });
  },
  millionsBeansActGet(): Promise<WebReply<'distribute reward'>> {
    return claim('distribute reward', [], { block: 'distribute_get' });
  },
  millionsBeansActRankReward(prize: number): Promise<WebReply<'distribute rankReward'>> {
    return claim('distribute rankReward', [prize], { block: 'distribute_RankReward' });
  },
  exchangeGiftCode(code: string): Promise<WebReply<'cdk reward'>> {
    const time = Date.now();
    return claim('cdk reward', [code, time, giftCodeProof(user.uid, code, time)], { order: code });
  },

  /** Props of the table that are paid by sharing */
  roomPropShareInit(): Promise<WebReply<'share shareInit'>> {
    return call('share shareInit', [], { block: 'share_shareInit' });
  },
  roomPropShareGet(prop: number): Promise<WebReply<'share shareReward'>> {
    return claim('share shareReward', [prop], { block: 'share_shareReward' });
  },

  // Blood coins

  exchangeXlCoinInit(): Promise<WebReply<'vizShop exchangeXlCoinInit'>> {
    return call('vizShop exchangeXlCoinInit', []);
  },
  exchangeXlCoin(gameType: number, id: number): Promise<WebReply<'vizShop exchangeXlCoin'>> {
    return claim('vizShop exchangeXlCoin', [gameType, id]);
  },
  xlBankruptGiftInit(): Promise<WebReply<'vizShop xlBankruptGiftInit'>> {
    return call('vizShop xlBankruptGiftInit', []);
  },
  xlBankruptGift(gameType: number, id: number): Promise<WebReply<'vizShop xlBankruptGift'>> {
    return claim('vizShop xlBankruptGift', [gameType, id]);
  },

  getFlashSaleData(): Promise<WebReply<'vizShop limitSale'>> {
    return call('vizShop limitSale', []);
  },

  /** Passes on the host's data about the player's club. */
  getGameClubData(signature: string, data: string, vector: string): Promise<WebReply<'landlordAct gameClubTask'>> {
    return call('landlordAct gameClubTask', ['doClubTask', signature, data, vector]);
  },

  getSkyWildActive(): Promise<WebReply<'newTask lzTask'>> {
    return call('newTask lzTask', []);
  },

  getSkyWildReward(id: number): Promise<WebReply<'newTask lzReward'>> {
    return claim('newTask lzReward', [id]);
  },

  springWelfareInit(): Promise<WebReply<'springWelfare init'>> {
    return call('springWelfare init', []);
  },

  springWelfareGetReward(): Promise<WebReply<'springWelfare reward'>> {
    return claim('springWelfare reward', []);
  },

  gameCircleInit(): Promise<WebReply<'landlordAct gameClubTask'>> {
    return call('landlordAct gameClubTask', ['init']);
  },
  gameCircleReward(task: number): Promise<WebReply<'landlordAct gameClubTask'>> {
    return claim('landlordAct gameClubTask', ['reward', task]);
  },
  /** The reply is ignored. */
  _IenterGameClub(): Promise<WebReply<'landlordAct gameClubTask'>> {
    return call('landlordAct gameClubTask', ['enterGameClub']);
  },

  returnGiftInit(): Promise<WebReply<'vizRecurrence init'>> {
    return call('vizRecurrence init', []);
  },

  returnGiftGet(): Promise<WebReply<'vizRecurrence reward'>> {
    return claim('vizRecurrence reward', []);
  },
};
