import { apc } from '#client/framework/apc.ts';
import { gameOf } from '#protocol/games.ts';

/** View seat of the player who plays next after the own player. */
export const RIGHT_SEAT = 1;

declare global {
  interface ApcMembers {
    SeatMap: Seats;
  }
}

/**
 * Maps the server's seats (from 1) to view seats: 0 the player, 1 who plays next, and so on. The live table and the replay
 * each have a list: entry k is the view seat of server seat k + 1.
 */
export class Seats {
  normalSeat: number[] = [];
  replaySeat: number[] = [];

  initSeatView(ownSid: number, pattern: number, isReplay: boolean): void {
    const count = this.getSeatLength(pattern);
    const isSeated = ownSid >= 1 && ownSid <= count;
    const seats = Array.from({ length: count }, (_, k) => (isSeated ? (k - ownSid + 1 + count) % count : -1));
    if (isReplay) this.replaySeat = seats;
    else this.normalSeat = seats;
  }

  getSeatLength(pattern: number): number {
    return gameOf(pattern).seats;
  }

  /** Returns -1 when there is no such seat. */
  getLocalSid(sid: number): number {
    return this.normalSeat[sid - 1] ?? -1;
  }

  getReLocalSid(sid: number): number {
    return this.replaySeat[sid - 1] ?? -1;
  }

  getNextSid(seat: number): number {
    return seat + 1 >= this.normalSeat.length ? 0 : seat + 1;
  }

  getPreSid(seat: number): number {
    return seat - 1 < 0 ? this.normalSeat.length - 1 : seat - 1;
  }

  getReNextSid(seat: number): number {
    return seat + 1 >= this.replaySeat.length ? 0 : seat + 1;
  }

  getRePreSid(seat: number): number {
    return seat - 1 < 0 ? this.replaySeat.length - 1 : seat - 1;
  }

  /** @outside */
  getSelfIndex(): number {
    return 0;
  }

  /** @outside */
  isSelfIndex(seat: number): boolean {
    return seat === 0;
  }

  getCount(isReplay: boolean): number {
    return (isReplay ? this.replaySeat : this.normalSeat).length;
  }

  getSeatInit(): boolean {
    return this.normalSeat.length > 0;
  }
}

export const SeatMap = new Seats();
apc.defineVar('SeatMap', SeatMap);
