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
  /** 1: came and was not shown yet. */
  payOneShowType: 0,
  /** Its icon shows in the room; no further offer is taken. */
  isShowIcon: false,

  /** The pack that makes up for the hand. */
  getInit(baseScore: number, lost: number): Promise<WebReply<'preference returnSend'>> {
    return httpSend.returnSend(baseScore, lost);
  },

  reset(): void {
    this.payOneShowType = 0;
    this.isShowIcon = false;
  },
};

apc.defineVar('RoomPayData', RoomPayData);
