// The commands of the developer's panel. Only a server that no other machine can reach accepts them.

import type { Item } from '#protocol/webApi.ts';
import { giveReward } from './farm/experience.ts';
import { resetLists, setTask } from './farm/tasks.ts';
import { spend } from './goods.ts';
import { say } from './messages.ts';
import type { Player } from './player.ts';
import type { Module } from './server.ts';

/** The list alternates between item ids and amounts. */
const pairs = (list: readonly number[]): Item[] =>
  list.flatMap((id, i) => (i % 2 === 0 && Number.isSafeInteger(list[i + 1]) ? [{ id, num: list[i + 1]! }] : []));

function addItems(player: Player, list: readonly number[]): void {
  const items = pairs(list);
  giveReward(
    player,
    items.filter(({ num }) => num > 0),
  );
  const taken = items.filter(({ num }) => num < 0).map(({ id, num }) => ({ id, num: -num }));
  if (taken.length > 0) spend(player, taken);
}

const COMMANDS: Readonly<Record<string, (player: Player, words: readonly number[]) => void>> = {
  additem: addItems,
  settask: (player, [, id = 0, value = 0, isReset]) => setTask(player, id, Math.trunc(value) || 0, isReset === 1),
  clearTaskVal: resetLists,
  notice: (player) => player.push('common', 'S2C_NOTICE', { content: '这是一条测试公告', time: 10 }),
  restart: (player) => player.push('common', 'S2C_NOTIFY_CLIENT_RESTART', { type: 1 }),
  update: (player) => player.push('nuvocom', 'S2C_FORCE_UPDATE', { isUpdate: 1 }),
};

export const commands: Module = (server) => {
  server.on('manage', {
    C2S_TEST(player, { CMD, type }) {
      if (Object.hasOwn(COMMANDS, CMD)) COMMANDS[CMD]!(player, type);
      return say('manage', 'C2S_TEST', {});
    },
  });
};
