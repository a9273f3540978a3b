import type { Plugin, ViteDevServer } from 'vite';

type Host = typeof import('../server/host.ts');
type Gate = InstanceType<Host['Gate']>;

declare global {
  /** A changed configuration starts the plugin anew in the same process, which has the file already. */
  var accountsInUse: string | undefined;
}

/** The game server at the address of the development server. It starts anew when its code changes. */
export const localServer = (): Plugin => {
  let restart = async (): Promise<void> => {};
  let restarting = Promise.resolve();
  return {
    name: 'local-server',
    apply: 'serve',
    async configureServer(vite) {
      if (process.env.VITEST || !vite.httpServer) return;
      const { accountsFile, accountsFolder } = (await vite.ssrLoadModule(
        '/server/accountsFile.ts',
      )) as typeof import('../server/accountsFile.ts');
      const file = (globalThis.accountsInUse ??= await accountsFile(accountsFolder(vite.config.root)));
      let gate = await open(vite, file);

      vite.middlewares.use((request, response, next) => {
        if (!gate.handle(request, response)) next();
      });
      vite.httpServer.on('upgrade', (request, socket, head) => gate.upgrade(request, socket, head));
      vite.httpServer.on('close', () => gate.close());

      restart = async () => {
        gate.close();
        try {
          gate = await open(vite, file);
          vite.config.logger.info('game server restarted', { timestamp: true });
        } catch (error) {
          vite.config.logger.error(`game server stopped: ${String(error)}`, { timestamp: true });
        }
      };
    },
    // By now the old modules are out of date: whoever hears of the file itself may still get them.
    hotUpdate({ modules }) {
      if (this.environment.name === 'ssr' && modules.length > 0) restarting = restarting.then(restart);
    },
  };
};

async function open(vite: ViteDevServer, file: string): Promise<Gate> {
  const load = <T>(name: string) => vite.ssrLoadModule(`/server/${name}.ts`) as Promise<T>;
  const { Gate } = await load<Host>('host');
  const { openLocal } = await load<typeof import('../server/local.ts')>('local');
  const { host } = vite.config.server;
  return new Gate(openLocal(file, Boolean(host) && host !== 'localhost'), vite.config.publicDir);
}
