import type { Module } from '../server.ts';
import { checkIn } from './checkIn.ts';
import { dailyOffer } from './dailyOffer.ts';
import { giftCodes } from './giftCodes.ts';
import { luckyNumber } from './luckyNumber.ts';
import { novice } from './novice.ts';
import { purses } from './purses.ts';
import { rescue } from './rescue.ts';
import { shareGifts } from './shareGifts.ts';
import { shuffle } from './shuffle.ts';
import { videoGifts } from './videoGifts.ts';

/** Registers what a player can get or do once or a few times a day. */
const daily: Module = (server) => {
  for (const join of [
    checkIn,
    purses,
    videoGifts,
    luckyNumber,
    dailyOffer,
    giftCodes,
    novice,
    rescue,
    shareGifts,
    shuffle,
  ])
    join(server);
};
export default daily;
