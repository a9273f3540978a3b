// Tasks, invitations and offers of the web API. Texts that prove a call are composed by the callers; their digest goes out.
import type { WebReply } from '#client/protocol/webApi.ts';
import { encodeUtils } from '#client/framework/shared/utils/encode-utils.ts';
import { SessionCalls } from './SessionCalls.ts';

const digest = encodeUtils.encodeMD5;

export class ActivityCalls extends SessionCalls {
  /** Until the server has heard it. */
  async dotTask(way: number, task: number, time: number, proof: string): Promise<void> {
    await this.call('vizTaskWx doTask', [way, task, time, digest(proof)], { block: 'vizTaskWx_dotask', retry: -1 });
  }

  dateTaskInvite(inviter: number, proof: string): Promise<WebReply<'newTask invite'>> {
    return this.call('newTask invite', [inviter, digest(proof)], { block: 'newTask_invite' });
  }

  dailyInviteToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite help'>> {
    return this.call('dayInvite help', [inviter, digest(proof)], { block: 'dayInvite_help' });
  }

  giveBeansToPHP(inviter: number, proof: string): Promise<WebReply<'dayInvite newHelp'>> {
    return this.call('dayInvite newHelp', [inviter, digest(proof)], { block: 'giveBeans' });
  }

  skyRedPacketToPHP(proof: string, time: string): Promise<WebReply<'shareRedPacket setStatus'>> {
    return this.call('shareRedPacket setStatus', [digest(proof), time], { block: 'shareRedPacket_setStatus' });
  }

  /** The next hand is shuffled, for one of the free times or for diamonds. */
  xipai(): Promise<WebReply<'shuffle shuffle'>> {
    return this.call('shuffle shuffle', [], { block: 'xipai' });
  }

  getFlashSaleData(): Promise<WebReply<'vizShop limitSale'>> {
    return this.call('vizShop limitSale', []);
  }

  /** What the host tells about the player's club, as it is. */
  getGameClubData(signature: string, data: string, vector: string): Promise<WebReply<'landlordAct gameClubTask'>> {
    return this.call('landlordAct gameClubTask', ['doClubTask', signature, data, vector]);
  }
}
