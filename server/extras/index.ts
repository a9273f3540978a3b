import type { Module } from '../server.ts';
import { openBeanJars } from './beanJar.ts';
import { openBeanWheel } from './beanWheel.ts';
import { openLuckyBoxes } from './luckyBox.ts';
import { openPlayGifts } from './playGift.ts';
import { openReturnGifts } from './returnGift.ts';

/** Registers the extras around the hands, and the gift for returning players. */
const extras: Module = (server) => {
  for (const open of [openBeanJars, openBeanWheel, openLuckyBoxes, openPlayGifts, openReturnGifts]) open(server);
};
export default extras;
