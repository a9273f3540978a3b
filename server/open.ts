import { days } from './days.ts';
import { goods } from './goods.ts';
import { purse } from './purse.ts';
import { GameServer, type Module, type ServerOptions } from './server.ts';
import { session } from './session.ts';

/** Every file in `families` and `calls`, and the `index.ts` of every other folder, is a module of the server. */
const modules = import.meta.glob<Module>(['./{families,calls}/*.ts', './*/index.ts', '!./**/*.test.ts'], {
  eager: true,
  import: 'default',
});

/** A game server in memory. Tests pass a clock that they control, and a database on which the next server can start. */
export function openServer(options: ServerOptions = {}): GameServer {
  const server = new GameServer(options);
  for (const join of [session, purse, goods, days, ...Object.values(modules)]) join(server);
  server.open();
  return server;
}
