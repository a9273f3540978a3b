import { days } from './days.ts';
import { goods } from './goods.ts';
import { purse } from './purse.ts';
import { GameServer, type Module, type ServerOptions } from './server.ts';
import { session } from './session.ts';

/** A file of `families` or `calls`, and the index of any other folder, joins the server by its default export. */
const modules = import.meta.glob<Module>(['./{families,calls}/*.ts', './*/index.ts', '!./**/*.test.ts'], {
  eager: true,
  import: 'default',
});

/** A game server in memory. Tests give it a clock that they move, and a database to start the next one on. */
export function openServer(options: ServerOptions = {}): GameServer {
  const server = new GameServer(options);
  for (const join of [session, purse, goods, days, ...Object.values(modules)]) join(server);
  server.open();
  return server;
}
