import { isAllBought } from '../offers/specialProps.ts';
import type { Module } from '../server.ts';

/** Numbers of the activities that are open. */
const SPECIAL_PROPS = 1;
const LUCKY_STREAK = 2;
const BEAN_JARS = 3;

const dayActivity: Module = (server) => {
  server.greet('dayActivity', 'S2C_ACT_SWITCH_MSG', (player) => ({
    aInfo: [{ id: SPECIAL_PROPS, finishBuy: isAllBought(player) ? 1 : 0 }],
    ids: [LUCKY_STREAK, BEAN_JARS],
  }));
};
export default dayActivity;
