import path from 'node:path';
import type { Plugin, ViteDevServer } from 'vite';

type Host = typeof import('../server/host.ts');
type Gate = InstanceType<Host['Gate']>;

/** The game server at the address of the development server. It starts anew when its code changes. */
export const localServer = (): Plugin => ({
  name: 'local-server',
  apply: 'serve',
  async configureServer(vite) {
    if (process.env.VITEST || !vite.httpServer) return;
    const { accountsFile } = await vite.ssrLoadModule('/server/accountsFile.ts');
    const file = (await accountsFile(vite.config.root)) as string;
    let gate = await open(vite, file);

    vite.middlewares.use((request, response, next) => {
      if (!gate.handle(request, response)) next();
    });
    vite.httpServer.on('upgrade', (request, socket, head) => gate.upgrade(request, socket, head));
    vite.httpServer.on('close', () => gate.close());

    const folders = ['server', 'client/protocol'].map((folder) => path.join(vite.config.root, folder, path.sep));
    const restart = async (): Promise<void> => {
      gate.close();
      try {
        gate = await open(vite, file);
        vite.config.logger.info('game server restarted', { timestamp: true });
      } catch (error) {
        vite.config.logger.error(`game server stopped: ${String(error)}`, { timestamp: true });
      }
    };
    let restarting = Promise.resolve();
    vite.watcher.on('change', (changed) => {
      if (folders.some((folder) => changed.startsWith(folder))) restarting = restarting.then(restart);
    });
  },
});

async function open(vite: ViteDevServer, file: string): Promise<Gate> {
  const load = <T>(name: string) => vite.ssrLoadModule(`/server/${name}.ts`) as Promise<T>;
  const { Gate } = await load<Host>('host');
  const { FileJournal } = await load<typeof import('../server/journal.ts')>('journal');
  const { openServer } = await load<typeof import('../server/open.ts')>('open');
  const { consoleLog } = await load<typeof import('../server/log.ts')>('log');
  return new Gate(openServer({ journal: new FileJournal(file), log: consoleLog }), vite.config.publicDir);
}
