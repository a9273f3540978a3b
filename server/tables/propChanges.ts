// Updates the table when the player's props change. Props that are bought or won during a hand work in it at once.

import type { Work } from '../effects.ts';
import type { Player } from '../player.ts';
import { workOfPiece } from '../props.ts';
import type { Module } from '../server.ts';
import { matchmakers } from './matchmakers.ts';
import { OTHERS, startCounter, tellLook, tellProps, workAt } from './tableProps.ts';

function useInHand(player: Player, work: Work): void {
  const table = matchmakers.get(player.server)!.tableOf(player);
  if (!table?.hand || table.state.phase !== 'hand') return;
  const counts = table.state.sitters[table.seatOf(player.uid)]!.counts;
  if (work === workAt(table, 'counter') && !table.hand.isBidding && !counts) startCounter(table, player);
  if (work === workAt(table, 'look')) tellLook(table, player);
}

export const propChanges: Module = (server) => {
  const changed = new Set<Player>();

  /** Runs after the reply to the request that brought the props, as the client adds some of them up itself. */
  function tellLater(player: Player): void {
    if (changed.has(player) || !player.online) return;
    changed.add(player);
    server.after(0, () => {
      changed.delete(player);
      tellProps(player, matchmakers.get(server)!.tableOf(player));
    });
  }

  // After a reconnect the client has the new totals before the repeated reply, and would add the props twice.
  server.happened.on('askedAgain', (player) => {
    tellLater(player);
    server.after(0, () => server.tellGreetings(player, ['common S2C_END_COMMON_INFO']));
  });
  server.happened.on('works', (player, work) => {
    useInHand(player, work);
    tellLater(player);
  });
  server.happened.on('moved', (player, { id, by }) => {
    const work = workOfPiece(id);
    if (work && by > 0) useInHand(player, work);
    if (work || OTHERS.includes(id)) tellLater(player);
  });
};
