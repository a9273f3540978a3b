// Tasks, invitations and offers of the web API. Texts that prove a call are composed by the callers; their digest goes out.

import { user } from '#client/core/data/WxUserData.ts';
import { encodeUtils } from '#client/framework/shared/utils/encode-utils.ts';
import type { WebReply } from '#protocol/webApi.ts';
import { SessionCalls } from './SessionCalls.ts';
import { API_SALT, giftCodeProof, redPacketProof } from './signatures.ts';

const digest = encodeUtils.encodeMD5;

export class ActivityCalls extends SessionCalls {
  /** Until the server has heard it. */
  async dotTask(way: number, task: number, time: number, proof: string): Promise<void> {
    await this.call('vizTaskWx doTask', [way, task, time, digest(proof)], { block: 'vizTaskWx_dotask', retry: -1 });
  }

  // A friend's link is told of once: it has to arrive.

  dateTaskInvite(inviter: number, proof: string): Promise<WebReply<'newTask invite'>> {
    return this.claim('newTask invite', [inviter, digest(proof)], { block: 'newTask_invite', silent: true });
  }

  dailyInviteToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite help'>> {
    return this.claim('dayInvite help', [inviter, digest(proof)], { block: 'dayInvite_help', silent: true });
  }

  giveBeansToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite newHelp'>> {
    return this.claim('dayInvite newHelp', [inviter, digest(proof)], { block: 'giveBeans', silent: true });
  }

  skyRedPacketToPHP(proof: string, time: string): Promise<WebReply<'shareRedPacket setStatus'>> {
    return this.claim('shareRedPacket setStatus', [digest(proof), time], {
      block: 'shareRedPacket_setStatus',
      silent: true,
    });
  }

  inviteInit(): Promise<WebReply<'vizInviteFriend init'>> {
    return this.call('vizInviteFriend init', []);
  }
  inviteReward(item: number, count: number): Promise<WebReply<'vizInviteFriend reward'>> {
    return this.claim('vizInviteFriend reward', [item, count]);
  }
  inviteLog(page: number, size: number): Promise<WebReply<'vizInviteFriend logs'>> {
    return this.call('vizInviteFriend logs', [page, size]);
  }

  skyRedPacketInit(): Promise<WebReply<'shareRedPacket init'>> {
    return this.call('shareRedPacket init', [], { block: 'shareRedPacket_help' });
  }
  skyRedPacketReward(): Promise<WebReply<'shareRedPacket reward'>> {
    return this.claim('shareRedPacket reward', [redPacketProof(user.uid)], { block: 'shareRedPacket_reward' });
  }

  topic<S extends 'topicInit' | 'getTopic' | 'setTopic' | 'topicReward'>(step: S): Promise<WebReply<`share ${S}`>> {
    const isQuestion = step === 'topicInit' || step === 'getTopic';
    return isQuestion ? this.call(`share ${step}`, []) : this.claim(`share ${step}`, []);
  }

  welfareInit(): Promise<WebReply<'welfare welfareInit'>> {
    return this.call('welfare welfareInit', [], { block: 'welfare_init' });
  }
  guanzhuyouliGetReward(kind: number): Promise<WebReply<'welfare welfareReward'>> {
    const time = Date.now();
    const proof = digest([API_SALT, kind, user.uid, time].join('_'));
    return this.claim('welfare welfareReward', [kind, time, proof], { block: 'welfare_reward', order: `${kind}` });
  }
  intoGamefromApplets(): Promise<WebReply<'welfare enter'>> {
    return this.call('welfare enter', [digest(`${user.uid}|${API_SALT}`)], { block: 'enter', urlInfo: 'com' });
  }
  initBeansCollection(): Promise<WebReply<'welfare enterInit'>> {
    return this.call('welfare enterInit', [], { block: 'enterInit', urlInfo: 'com' });
  }
  getBeansCollectRewards(): Promise<WebReply<'welfare enterReward'>> {
    return this.claim('welfare enterReward', [], { block: 'enterReward', urlInfo: 'com' });
  }

  subscribeDialogInit(template: string): Promise<WebReply<'subscribe init'>> {
    return this.call('subscribe init', [template], { block: 'subscribe_init' });
  }
  subscribeDialogReward(template: string): Promise<WebReply<'subscribe reward'>> {
    return this.claim('subscribe reward', [template], { block: 'subscribe_reward' });
  }
  authRewardInit(): Promise<WebReply<'authorize init'>> {
    return this.call('authorize init', [], { block: 'authorize_init' });
  }
  authRewardGet(): Promise<WebReply<'authorize reward'>> {
    return this.claim('authorize reward', [], { block: 'authorize_reward' });
  }
  quendaInit(): Promise<WebReply<'vwSign init'>> {
    return this.call('vwSign init', [], { block: 'vwinit' });
  }
  quendaReward(): Promise<WebReply<'vwSign reward'>> {
    return this.claim('vwSign reward', [], { block: 'vwReward' });
  }
  meetGiftInit(): Promise<WebReply<'adventureBox init'>> {
    return this.call('adventureBox init', []);
  }
  meetGiftQuery(): Promise<WebReply<'adventureBox getQuery'>> {
    return this.call('adventureBox getQuery', []);
  }
  meetGiftReward(session: string, data: string, iv: string, query: string): Promise<WebReply<'adventureBox reward'>> {
    return this.claim('adventureBox reward', [session, data, iv, query]);
  }
  groupShown(group: number): Promise<WebReply<'wxGuide show'>> {
    return this.call('wxGuide show', [group]);
  }

  /** The next hand is shuffled, for one of the free times or for diamonds. */
  xipai(): Promise<WebReply<'shuffle shuffle'>> {
    return this.claim('shuffle shuffle', [], { block: 'xipai' });
  }

  // Gifts for videos

  initFreeGift(): Promise<WebReply<'freeGift init'>> {
    return this.call('freeGift init', []);
  }
  getRewardFreeGift(): Promise<WebReply<'freeGift reward'>> {
    return this.claim('freeGift reward', []);
  }
  initFreeFuQuan(): Promise<WebReply<'freeRedPacket init'>> {
    return this.call('freeRedPacket init', []);
  }
  getRewardFreeFuQuan(): Promise<WebReply<'freeRedPacket reward'>> {
    return this.claim('freeRedPacket reward', []);
  }
  getTurnplateData(): Promise<WebReply<'vizLuckyTrun init'>> {
    return this.call('vizLuckyTrun init', [], { block: 'luckyTurn1' });
  }
  getTurnplateRewardId(one: number): Promise<WebReply<'vizLuckyTrun draw'>> {
    return this.claim('vizLuckyTrun draw', [one], { block: 'luckyTurn2' });
  }
  getTurnplateReward_Multiple(zero: number, multiple: 0 | 1): Promise<WebReply<'vizLuckyTrun reward'>> {
    return this.claim('vizLuckyTrun reward', [zero, multiple], { block: 'luckyTurn3' });
  }
  getMultipleLotteryData(): Promise<WebReply<'bounsLottery init'>> {
    return this.call('bounsLottery init', []);
  }
  getMultipleLotteryReward(): Promise<WebReply<'bounsLottery reward'>> {
    return this.claim('bounsLottery reward', []);
  }
  millionsBeansActInit(): Promise<WebReply<'distribute init'>> {
    return this.call('distribute init', [], { block: 'distribute_init' });
  }
  millionsBeansActGet(): Promise<WebReply<'distribute reward'>> {
    return this.claim('distribute reward', [], { block: 'distribute_get' });
  }
  millionsBeansActRankReward(prize: number): Promise<WebReply<'distribute rankReward'>> {
    return this.claim('distribute rankReward', [prize], { block: 'distribute_RankReward' });
  }
  exchangeGiftCode(code: string): Promise<WebReply<'cdk reward'>> {
    const time = Date.now();
    return this.claim('cdk reward', [code, time, giftCodeProof(user.uid, code, time)], { order: code });
  }

  /** What the table's props cost a share: one at a time. */
  roomPropShareInit(): Promise<WebReply<'share shareInit'>> {
    return this.call('share shareInit', [], { block: 'share_shareInit' });
  }
  roomPropShareGet(prop: number): Promise<WebReply<'share shareReward'>> {
    return this.claim('share shareReward', [prop], { block: 'share_shareReward' });
  }

  // Blood coins

  exchangeXlCoinInit(): Promise<WebReply<'vizShop exchangeXlCoinInit'>> {
    return this.call('vizShop exchangeXlCoinInit', []);
  }
  exchangeXlCoin(gameType: number, id: number): Promise<WebReply<'vizShop exchangeXlCoin'>> {
    return this.claim('vizShop exchangeXlCoin', [gameType, id]);
  }
  xlBankruptGiftInit(): Promise<WebReply<'vizShop xlBankruptGiftInit'>> {
    return this.call('vizShop xlBankruptGiftInit', []);
  }
  xlBankruptGift(gameType: number, id: number): Promise<WebReply<'vizShop xlBankruptGift'>> {
    return this.claim('vizShop xlBankruptGift', [gameType, id]);
  }

  getFlashSaleData(): Promise<WebReply<'vizShop limitSale'>> {
    return this.call('vizShop limitSale', []);
  }

  /** What the host tells about the player's club, as it is. */
  getGameClubData(signature: string, data: string, vector: string): Promise<WebReply<'landlordAct gameClubTask'>> {
    return this.call('landlordAct gameClubTask', ['doClubTask', signature, data, vector]);
  }

  getSkyWildActive(): Promise<WebReply<'newTask lzTask'>> {
    return this.call('newTask lzTask', []);
  }

  getSkyWildReward(id: number): Promise<WebReply<'newTask lzReward'>> {
    return this.claim('newTask lzReward', [id]);
  }

  springWelfareInit(): Promise<WebReply<'springWelfare init'>> {
    return this.call('springWelfare init', []);
  }

  springWelfareGetReward(): Promise<WebReply<'springWelfare reward'>> {
    return this.claim('springWelfare reward', []);
  }

  gameCircleInit(): Promise<WebReply<'landlordAct gameClubTask'>> {
    return this.call('landlordAct gameClubTask', ['init']);
  }
  gameCircleReward(task: number): Promise<WebReply<'landlordAct gameClubTask'>> {
    return this.claim('landlordAct gameClubTask', ['reward', task]);
  }
  /** Nobody reads the answer. */
  _IenterGameClub(): Promise<WebReply<'landlordAct gameClubTask'>> {
    return this.call('landlordAct gameClubTask', ['enterGameClub']);
  }

  returnGiftInit(): Promise<WebReply<'vizRecurrence init'>> {
    return this.call('vizRecurrence init', []);
  }

  returnGiftGet(): Promise<WebReply<'vizRecurrence reward'>> {
    return this.claim('vizRecurrence reward', []);
  }
}
