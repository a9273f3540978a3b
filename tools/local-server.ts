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
    const { accountsFile, accountsFolder } = (await vite.ssrLoadModule(
      '/server/accountsFile.ts',
    )) as typeof import('../server/accountsFile.ts');
    const file = await accountsFile(accountsFolder(vite.config.root));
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
  const { openLocal } = await load<typeof import('../server/local.ts')>('local');
  const { host } = vite.config.server;
  return new Gate(openLocal(file, Boolean(host) && host !== 'localhost'), vite.config.publicDir);
}
