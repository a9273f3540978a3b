// The built client with a game server in the test's own process.

import { serve, type Site } from '../server/host.ts';
import { openServer } from '../server/open.ts';
import type { GameServer, ServerOptions } from '../server/server.ts';

export interface TestSite extends Site {
  server: GameServer;
  /** What the server wrote into its log. */
  lines: string[];
}

export async function openSite(options: ServerOptions = {}, port = 0, files = 'dist/client'): Promise<TestSite> {
  const lines: string[] = [];
  const note = (text: string): void => void lines.push(text);
  const server = openServer({
    log: { info: note, error: note, report: note },
    ...options,
  });
  const site = await serve(server, { files, port });
  return { ...site, close: () => site.close(), server, lines };
}
