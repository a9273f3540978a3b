// Runs the program as it is delivered, in a process of its own.

import { spawn } from 'node:child_process';

export async function openSite(): Promise<{ url: string; close(): void }> {
  const server = spawn(process.execPath, ['dist/server/start.js'], { env: { ...process.env, PORT: '0' } });
  const url = await new Promise<string>((resolve, reject) => {
    let said = '';
    server.stdout.on('data', (text) => {
      said += text;
      const [, address] = /Open (\S+)/.exec(said) ?? [];
      if (address) resolve(address);
    });
    server.once('exit', () => reject(new Error(`The server did not start: ${said}`)));
  });
  return { url, close: () => void server.kill() };
}
