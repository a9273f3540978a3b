import fs from 'node:fs';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import type { Plugin, ViteDevServer } from 'vite';
import { writeWhole } from './publish.ts';

type Host = typeof import('../server/host.ts');
type Gate = InstanceType<Host['Gate']>;

declare global {
  /**
   * The gate of the previous plugin. When the configuration changes, the new plugin starts before the old one has closed.
   */
  var gateInUse: Gate | undefined;
}

/** This file contains the URL of the development server in this folder. */
export const DEV_ADDRESS = '.cache/dev';

/** Runs the game server inside the development server. Restarts it when its code changes. */
export const localServer = (): Plugin => ({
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
    vite.httpServer.on('listening', () => {
      const { port } = vite.httpServer!.address() as AddressInfo;
      writeWhole(DEV_ADDRESS, `http://localhost:${port}/`);
    });
    vite.httpServer.on('close', () => {
      gate.close();
      fs.rmSync(DEV_ADDRESS, { force: true });
    });

    const restart = async (): Promise<void> => {
      gate.close();
      try {
        gate = await open(vite);
        vite.config.logger.info('game server restarted', { timestamp: true });
      } catch (error) {
        vite.config.logger.error(`game server stopped: ${String(error)}`, { timestamp: true });
      }
    };
    let restarting = Promise.resolve();
    let soon: NodeJS.Timeout | undefined;
    vite.watcher.add(['client', 'engine', 'protocol', 'server'].map((folder) => path.join(vite.config.root, folder)));
    vite.watcher.on('change', (changed) => {
      if (!vite.environments.ssr.moduleGraph.getModulesByFile(changed)) return;
      clearTimeout(soon);
      // Wait until the old modules are marked as outdated.
      soon = setTimeout(() => (restarting = restarting.then(restart)), 100);
    });
  },
});

async function open(vite: ViteDevServer): Promise<Gate> {
  const load = <T>(name: string) => vite.ssrLoadModule(`/server/${name}.ts`) as Promise<T>;
  const { Gate } = await load<Host>('host');
  const { accountsFolder, openAccounts, openLocal } = await load<typeof import('../server/local.ts')>('local');
  const { host } = vite.config.server;
  const accounts = openAccounts(accountsFolder(vite.config.root));
  const server = openLocal(accounts, Boolean(host) && host !== 'localhost');
  return (globalThis.gateInUse = new Gate(server, vite.config.publicDir));
}
