// Whatever the player buys, wins or uses up, the table shows at once; and what comes during a hand works in it.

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

  /** After the answer to the request that brought it: some of them are added up by the client. */
  function tellLater(player: Player): void {
    if (changed.has(player) || !player.online) return;
    changed.add(player);
    server.after(0, () => {
      changed.delete(player);
      tellProps(player, matchmakers.get(server)!.tableOf(player));
    });
  }

  // After a cut line the client knew the totals before it heard the answer that it adds to them.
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
