// Controls Firefox and WebKit through their own drivers. Implements only the methods of a page that `Visitor` needs.

import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { createInterface } from 'node:readline';
import { setTimeout as rest } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { WebSocket } from 'ws';
import { onPath } from './browser.ts';

export interface Opened {
  page: Page;
  close(): Promise<void>;
}

interface Driver {
  goto(url: string): Promise<unknown>;
  /** Runs the body of a function and returns its result as JSON. */
  run(body: string): Promise<string>;
  act(actions: object[]): Promise<unknown>;
}

const [WIDTH, HEIGHT] = [800, 450];

/** Error message of the driver after the browser has crashed. */
export const CRASH = /^(invalid session id|session not created)/;

function pageOf({ goto, run, act }: Driver): Page {
  const evaluate = async (what: unknown, word: unknown = null): Promise<unknown> => {
    const value = typeof what === 'string' ? what : `(${String(what)})(${JSON.stringify(word)})`;
    return JSON.parse(await run(`return JSON.stringify((${value}) ?? null)`)) as unknown;
  };
  const page = {
    on() {},
    goto,
    evaluate,
    waitForTimeout: rest,
    async waitForFunction(what: unknown, word: unknown, { timeout }: { timeout: number }) {
      for (const end = Date.now() + timeout; Date.now() < end; await rest(100)) {
        const seen = await evaluate(what, word).catch((error: Error) => {
          if (CRASH.test(error.message)) throw error;
        });
        if (seen) return { jsonValue: async () => seen };
      }
      throw new Error('too long');
    },
    touchscreen: {
      tap(x: number, y: number) {
        const press = [
          { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
          { type: 'pointerDown', button: 0 },
          { type: 'pointerUp', button: 0 },
        ];
        return act([{ type: 'pointer', id: 'mouse', parameters: { pointerType: 'mouse' }, actions: press }]);
      },
    },
  };
  return page as unknown as Page;
}

/** Starts a browser on a virtual screen, which it needs for drawing. Returns null if a program is missing. */
function startOnScreen(names: readonly string[], words: readonly string[]): ChildProcess | null {
  const program = names.map(onPath).find(Boolean);
  if (!program || !onPath('xvfb-run') || !onPath('dbus-run-session')) return null;
  const screen = ['-a', '-s', '-screen 0 1024x768x24', 'dbus-run-session', '--'];
  // The sandbox doesn't work on most build servers, and only our own page is opened.
  const env = { ...process.env, WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1', NO_AT_BRIDGE: '1' };
  return spawn('xvfb-run', [...screen, program, ...words], {
    stdio: ['ignore', 'ignore', 'pipe'],
    detached: true,
    env,
  });
}

/**
 * Waits for the address that the browser prints when it is ready. Keeps reading afterwards, since a closed pipe would stop
 * the browser.
 */
const addressOf = (program: ChildProcess, pattern: RegExp): Promise<string> =>
  new Promise((done, fail) => {
    const lines = createInterface({ input: program.stderr! });
    lines.on('line', (line) => {
      const [, address] = pattern.exec(line) ?? [];
      if (address) done(address);
    });
    lines.on('close', () => fail(new Error('The browser has ended')));
  });

/** Returns null if Firefox isn't installed. */
export async function openFirefox(): Promise<Opened | null> {
  const profile = mkdtempSync(path.join(tmpdir(), 'firefox-'));
  writeFileSync(path.join(profile, 'user.js'), 'user_pref("webgl.force-enabled", true);');
  const browser = startOnScreen(['firefox', 'firefox-esr'], ['--remote-debugging-port=0', '--profile', profile]);
  if (!browser) return null;
  const socket = new WebSocket(`${await addressOf(browser, /BiDi listening on (ws:\S+)/)}/session`);
  await new Promise((done) => socket.once('open', done));
  const waiting = new Map<number, (answer: Record<string, any>) => void>();
  socket.on('message', (text: Buffer) => {
    const answer = JSON.parse(text.toString()) as { id: number };
    waiting.get(answer.id)?.(answer);
  });
  let last = 0;
  const ask = async (method: string, params: object): Promise<any> => {
    const id = ++last;
    const answer = new Promise<Record<string, any>>((done) => waiting.set(id, done));
    socket.send(JSON.stringify({ id, method, params }));
    const { result, message } = await answer;
    if (!result) throw new Error(String(message));
    return result;
  };
  await ask('session.new', { capabilities: {} });
  const { contexts } = await ask('browsingContext.getTree', {});
  const { context } = contexts[0];
  await ask('browsingContext.setViewport', { context, viewport: { width: WIDTH, height: HEIGHT } });
  const page = pageOf({
    goto: (url) => ask('browsingContext.navigate', { context, url, wait: 'complete' }),
    async run(body) {
      const functionDeclaration = `() => { ${body} }`;
      const { result, exceptionDetails } = await ask('script.callFunction', {
        functionDeclaration,
        target: { context },
        awaitPromise: true,
      });
      if (exceptionDetails) throw new Error(exceptionDetails.text);
      return result.value;
    },
    act: (actions) => ask('input.performActions', { context, actions }),
  });
  return {
    page,
    async close() {
      socket.close();
      const end = new Promise((done) => browser.once('exit', done));
      process.kill(-browser.pid!);
      await end;
      rmSync(profile, { recursive: true, force: true });
    },
  };
}

/** Returns an unused port. */
async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

/** Starts WebKit, the engine of Safari. Returns null if it isn't installed. */
export async function openWebkit(): Promise<Opened | null> {
  const binary = onPath('epiphany');
  const port = await freePort();
  const running = binary && startOnScreen(['WebKitWebDriver'], [`--port=${port}`]);
  if (!running) return null;
  const ask = async (method: string, address: string, body?: object): Promise<any> => {
    const url = `http://127.0.0.1:${port}${address}`;
    const response = await fetch(url, { method, ...(body && { body: JSON.stringify(body) }) });
    const { value } = (await response.json()) as { value: any };
    if (!response.ok) throw new Error(`${value.error}: ${value.message}`);
    return value;
  };
  for (let tries = 0; !(await ask('GET', '/status').catch(() => null)); tries++) {
    if (tries > 300) throw new Error('The driver does not answer');
    await rest(100);
  }
  const begin = (): Promise<{ sessionId: string }> =>
    ask('POST', '/session', {
      capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': { binary, args: ['--automation-mode'] } } },
    });
  // The first window sometimes fails to open, especially on a busy machine.
  const again = (): ReturnType<typeof begin> => rest(1_000).then(begin);
  const { sessionId } = await begin()
    .catch(again)
    .catch(again)
    .catch((error: unknown) => {
      process.kill(-running.pid!);
      throw error;
    });
  const session = `/session/${sessionId}`;
  await ask('POST', `${session}/window/rect`, { width: WIDTH, height: HEIGHT });
  const page = pageOf({
    goto: (url) => ask('POST', `${session}/url`, { url }),
    run: (script) => ask('POST', `${session}/execute/sync`, { script, args: [] }),
    act: (actions) => ask('POST', `${session}/actions`, { actions }),
  });
  return {
    page,
    async close() {
      await ask('DELETE', session).catch(() => {});
      process.kill(-running.pid!);
    },
  };
}
