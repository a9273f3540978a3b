import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { Message } from '#protocol/messages.ts';
import { highFirst } from '../cardOrder.ts';
import { SeatMap } from '../SeatMap.ts';
import { model } from '../tableinfo/RData.ts';
import type { SeatInfo } from '../tableinfo/SeatInfo.ts';
import { rpData } from './ReplayInfo.ts';

declare global {
  interface ApcMembers {
    ReplayParse: typeof ReplayParse;
  }
}

type Playback = Message<'common', 'S2C_PLAYBACK_INFO'>;

/** Copies a recorded hand into the model of the replay. The three steps have to run in this order. */
export const ReplayParse = {
  ParseNormalSeatInfo(data: Playback): void {
    model.gametype = data.gameType;
    rpData.re_gameType = data.gameType;
    rpData.re_Score.baseScore = data.baseScore;
    rpData.re_Score.baseMultiple = data.baseMultiple;
    rpData.re_doubleSpeed = data.doubleSpeed;
    rpData.re_startIndex = data.startIndex;
    rpData.re_totalIndex = data.totalIndex;
    rpData.re_pubCards = highFirst(data.pubCards);
    rpData.re_laizi = data.laizi;
    rpData.reWildInfo = [data.laizi, data.dLaizi];
    // The hand is over. A player who was away learns these only now.
    model.bottomPokers = rpData.re_pubCards;
    model.wildInfo = rpData.reWildInfo;
  },

  /** Leaves the seats empty when the player is not among them. */
  ParseSeatInfo({ seatsInfo }: Playback): void {
    rpData.createSeatInfo();
    const own = seatsInfo.find(({ uid }) => uid === user.uid);
    if (!own) return;
    SeatMap.initSeatView(own.sid, rpData.reGamePattern, true);
    for (const entry of seatsInfo) {
      const at = SeatMap.getReLocalSid(entry.sid);
      const seat = rpData.getReSeatInfo(at);
      if (!seat) continue;
      if (at === 0) model.gametype = entry.gameType;
      if (entry.isDZ) model.landLordIndex = at;
      fillSeat(seat, entry);
    }
  },

  ParseOutInfo({ outInfo }: Playback): void {
    rpData.re_outInfo = outInfo;
  },
};

function fillSeat({ userInfo, handPoker }: SeatInfo, entry: Playback['seatsInfo'][number]): void {
  const { uid, sid, name, head, sex, vip, level, lName, preCoin, cards, disCards } = entry;
  Object.assign(userInfo, { uid, sid, name, head, sex, newVip: vip ?? -1, level, lName, preCoin });
  handPoker.poker = cards;
  handPoker.total = cards.length;
  handPoker.dispoker = disCards;
  handPoker.dispokertotal = disCards.length;
  handPoker.isOpenDeal = entry.openDeal === 1;
}

apc.defineVar('ReplayParse', ReplayParse);
