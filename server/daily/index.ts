import type { Module } from '../server.ts';
import { checkIn } from './checkIn.ts';
import { dailyOffer } from './dailyOffer.ts';
import { giftCodes } from './giftCodes.ts';
import { luckyNumber } from './luckyNumber.ts';
import { novice } from './novice.ts';
import { purses } from './purses.ts';
import { rescue } from './rescue.ts';
import { shuffle } from './shuffle.ts';
import { tableProps } from './tableProps.ts';
import { videoGifts } from './videoGifts.ts';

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
    shuffle,
    tableProps,
  ])
    join(server);
};
export default daily;
