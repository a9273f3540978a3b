// What a developer's panel may ask for. Only a server for this machine alone listens to it.
import type { Item } from '../client/protocol/webApi.ts';
import { award, spend } from './goods.ts';
import type { Module } from './server.ts';

/** Ids and amounts in turn. */
const pairs = (list: readonly number[]): Item[] =>
  list.flatMap((id, i) => (i % 2 === 0 && Number.isSafeInteger(list[i + 1]) ? [{ id, num: list[i + 1]! }] : []));

export const commands: Module = (server) => {
  server.on('manage', {
    C2S_TEST(player, { CMD, type }) {
      if (CMD !== 'additem') return;
      const items = pairs(type);
      award(
        player,
        items.filter(({ num }) => num > 0),
      );
      const taken = items.filter(({ num }) => num < 0).map(({ id, num }) => ({ id, num: -num }));
      if (taken.length > 0) spend(player, taken);
    },
  });
};
