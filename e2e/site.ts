// Serves the built client with a game server in the test process.

import { serve, type Site } from '../server/host.ts';
import { openServer } from '../server/open.ts';
import type { GameServer, ServerOptions } from '../server/server.ts';

export interface TestSite extends Site {
  server: GameServer;
  /** Lines that the server has logged. */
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
