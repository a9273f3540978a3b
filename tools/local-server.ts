import type { Plugin, ViteDevServer } from 'vite';

type Host = typeof import('../server/host.ts');
type Gate = InstanceType<Host['Gate']>;

declare global {
  /** After a change of the configuration the new plugin comes before the old one has gone. */
  var gateInUse: Gate | undefined;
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
      globalThis.gateInUse?.close();
      let gate = await open(vite);

      vite.middlewares.use((request, response, next) => {
        if (!gate.handle(request, response)) next();
      });
      vite.httpServer.on('upgrade', (request, socket, head) => gate.upgrade(request, socket, head));
      vite.httpServer.on('close', () => gate.close());

      restart = async () => {
        gate.close();
        try {
          gate = await open(vite);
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

async function open(vite: ViteDevServer): Promise<Gate> {
  const load = <T>(name: string) => vite.ssrLoadModule(`/server/${name}.ts`) as Promise<T>;
  const { Gate } = await load<Host>('host');
  const { accountsFolder, openAccounts, openLocal } = await load<typeof import('../server/local.ts')>('local');
  const { host } = vite.config.server;
  const accounts = openAccounts(accountsFolder(vite.config.root));
  const server = openLocal(accounts, Boolean(host) && host !== 'localhost');
  return (globalThis.gateInUse = new Gate(server, vite.config.publicDir));
}
