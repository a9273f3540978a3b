import { apc } from '#client/framework/apc.ts';
import type { WebReply } from '#protocol/webApi.ts';
import { httpSend } from '../../net/http/HttpSend.ts';

declare global {
  interface Doors {
    RoomPayData?: typeof RoomPayData;
  }
}

/** The offer to buy back the beans of a lost hand. */
export const RoomPayData = {
  payOneData: { baseScore: 0, changeMoney: 0 },
  /** 1: received and not shown yet. */
  payOneShowType: 0,
  /** Whether its icon is shown in the room. Further offers are then ignored. */
  isShowIcon: false,

  /** Gets the pack that refunds the hand. */
  getInit(baseScore: number, lost: number): Promise<WebReply<'preference returnSend'>> {
    return httpSend.returnSend(baseScore, lost);
  },

  reset(): void {
    this.payOneShowType = 0;
    this.isShowIcon = false;
  },
};

apc.defineVar('RoomPayData', RoomPayData);
