import { mkdtempSync, readdirSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import net from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import type { LoginRecord } from '#protocol/webApi.ts';
import { Guest } from './guest.ts';
import { serve, type Site } from './host.ts';
import { commandOf, readPacket, requestFrame } from './messages.ts';
import { openServer } from './open.ts';

/** The file that this process has open under the descriptor. */
function linkOf(fd: string): string {
  try {
    return readlinkSync(`/proc/self/fd/${fd}`);
  } catch {
    return '';
  }
}

let site: Site;
beforeAll(async () => {
  site = await serve(openServer(), { files: 'server', port: 0 });
});
afterAll(() => site.close());

const post = (path: string, body: string): Promise<Response> =>
  fetch(new URL(path, site.url), { method: 'POST', body });

async function login(account = 'host'): Promise<LoginRecord> {
  const answer = await post('/lumo58/api.php?request=Zeruz.loginCommon888', `code=${account}`);
  return ((await answer.json()) as { data: LoginRecord }).data;
}

test('a browser logs in over HTTP and a WebSocket with its own subprotocol', async () => {
  const { mkey, info, serverCfg } = await login();
  const socket = new WebSocket(serverCfg.host.svip, 'SG9zdDo#_&#_&');
  await new Promise((done) => socket.once('open', done));
  expect(socket.protocol).toBe('SG9zdDo#_&#_&');
  socket.send(requestFrame('qecom', 'C2S_Login', { uid: info.uid, key: mkey }));
  const frame = await new Promise<Buffer>((done) => socket.once('message', done));
  expect(frame.readUInt16BE()).toBe(frame.length - 2);
  const { cmd, body } = readPacket(frame.subarray(2));
  expect(commandOf(cmd)!.type.decode(body)).toMatchObject({ success: true, errCode: 0 });
  socket.terminate();
});

/** The first line of the response, or an empty text. */
const ask = (words: string): Promise<string> =>
  new Promise((done) => {
    const socket = net.connect(Number(new URL(site.url).port), '127.0.0.1', () => socket.write(`${words}\r\n\r\n`));
    socket.once('data', (answer) => {
      done(answer.toString().split('\r\n')[0]!);
      socket.destroy();
    });
    socket.on('error', () => done(''));
    socket.on('close', () => done(''));
  });
const SOCKET =
  'Upgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13';

test.each([
  ['an invalid address', `GET http://[ HTTP/1.1\r\nHost: localhost\r\n${SOCKET}`, '400'],
  ['an empty address', `GET // HTTP/1.1\r\nHost: localhost\r\n${SOCKET}`, '400'],
  ['an invalid range', 'GET /host.ts HTTP/1.1\r\nHost: localhost\r\nRange: bytes=5-2', '200'],
  ['a range', 'GET /host.ts HTTP/1.1\r\nHost: localhost\r\nRange: bytes=2-5', '206'],
  [
    'a page of another website',
    `GET /game HTTP/1.1\r\nHost: localhost\r\nOrigin: http://evil.example\r\n${SOCKET}`,
    '403',
  ],
  ['a page without an origin', `GET /service HTTP/1.1\r\nHost: localhost\r\nOrigin: null\r\n${SOCKET}`, '403'],
  ['a foreign host name', 'GET /settings.json HTTP/1.1\r\nHost: evil.example', '403'],
  ['a file by a foreign host name', 'GET /host.ts HTTP/1.1\r\nHost: 127.0.0.1.evil.example', '403'],
  ['a host name that is too long', `GET /settings.json HTTP/1.1\r\nHost: localhost/${'a'.repeat(100)}`, '403'],
  ["the game's own page", `GET /game HTTP/1.1\r\nHost: localhost:7\r\nOrigin: http://localhost:7\r\n${SOCKET}`, '101'],
  ['a program that is no browser', `GET /game HTTP/1.1\r\nHost: 192.168.1.5:7\r\n${SOCKET}`, '101'],
])('answers a request with the right status: %s', async (_, words, status) => {
  expect((await ask(words)).split(' ')[1]).toBe(status);
});

test('closes the file of a cancelled download', async () => {
  const files = mkdtempSync(path.join(tmpdir(), 'build-'));
  const large = path.join(files, 'large.js');
  writeFileSync(large, Buffer.alloc(20_000_000));
  const second = await serve(openServer(), { files, port: 0 });
  const openFiles = () => readdirSync('/proc/self/fd').filter((fd) => linkOf(fd) === large).length;
  for (let i = 0; i < 20; i++) {
    const page = new AbortController();
    const answer = await fetch(new URL('large.js', second.url), { signal: page.signal });
    await answer.body!.getReader().read();
    page.abort();
  }
  await vi.waitFor(() => expect(openFiles()).toBe(0));
  // A client repeats the request without reading the responses, then disconnects.
  const { port } = new URL(second.url);
  const greedy = net.connect(Number(port), '127.0.0.1', () =>
    greedy.write('GET /large.js HTTP/1.1\r\nHost: localhost\r\n\r\n'.repeat(15)),
  );
  await new Promise((done) => greedy.once('data', done));
  greedy.pause();
  await rest(100);
  expect(openFiles()).toBe(1);
  greedy.destroy();
  await vi.waitFor(() => expect(openFiles()).toBe(0));
  second.close();
  rmSync(files, { recursive: true });
});

test('sends each player addresses of pictures with the host that the player used', async () => {
  const { mkey, info } = await login();
  const query = `uid=${info.uid}&mkey=${mkey}`;
  const { data } = (await (await post(`/lumo58/api.php?request=VizWx.face&${query}`, 'param=["init"]')).json()) as {
    data: { data: { list: { img: string }[] } };
  };
  expect(data.data.list[0]!.img).toMatch(`${site.url}heads/`);
});

test('ignores incomplete frames and invalid calls', async () => {
  const { port } = new URL(site.url);
  const handshake = 'GET /game HTTP/1.1\r\nHost: localhost\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n';
  const keys = 'Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n';
  const halves = [
    `${handshake}${keys}\x82\xfe\x01\x00\x01`,
    'POST /lumo58/api.php HTTP/1.1\r\nHost: localhost\r\nContent-Length: 9\r\n\r\nco',
  ];
  for (const half of halves) {
    const socket = net.connect(Number(port), '127.0.0.1');
    await new Promise((done) => socket.write(half, 'latin1', done));
    socket.destroy();
  }
  expect((await post('/lumo58/api.php?request=Zeruz.loginCommon888', 'code=%')).status).toBe(400);
  expect((await post('/lumo58/index.php?m=mobileuser&a=vizShop', '')).status).toBe(200);
  expect((await fetch(new URL('/lumo58/api.php', site.url))).status).toBe(400);
  expect((await login()).info.uid).toBe(100_001);
});

test('disconnects a client that sends faster than it reads', async () => {
  const { port } = new URL(site.url);
  const socket = net.connect(Number(port), '127.0.0.1');
  const closed = new Promise((done) => socket.on('close', done));
  socket.on('error', () => {});
  socket.write('POST /lumo58/api.php HTTP/1.1\r\nHost: localhost\r\nContent-Length: 9000000\r\n\r\n');
  socket.write('"'.repeat(9_000_000));
  await closed;
});

test('disconnects a client with a thousand requests at once, and answers a few at once', async () => {
  const answers = (count: number): Promise<number> =>
    new Promise((done) => {
      let heard = '';
      const end = (): void => done(heard.split('HTTP/1.1 200').length - 1);
      const socket = net.connect(Number(new URL(site.url).port), '127.0.0.1', () =>
        socket.write('GET /settings.json HTTP/1.1\r\nHost: localhost\r\n\r\n'.repeat(count)),
      );
      socket.on('data', (part) => {
        heard += part.toString();
        if (heard.split('HTTP/1.1 200').length > count) socket.destroy();
      });
      socket.on('error', () => {});
      socket.on('close', end);
    });
  expect(await answers(10)).toBe(10);
  expect(await answers(1000)).toBeLessThan(100);
});

test.each([
  ['in chunks', 'Transfer-Encoding: chunked\r\n\r\n1\r\nx\r\n0'],
  ['with hundreds of headers', 'a:\r\n'.repeat(300)],
])('rejects a call %s, which no browser sends', async (_, more) => {
  expect(await ask(`POST /lumo58/api.php HTTP/1.1\r\nHost: localhost\r\n${more}`)).toBe('');
  expect((await login()).info.uid).toBe(100_001);
});

test('drops the waiting calls of disconnected clients', async () => {
  const server = openServer();
  const busy = await serve(server, { files: 'server', port: 0 });
  const answer = vi.spyOn(server.web, 'answer').mockImplementation(() => {
    for (const end = performance.now() + 5; performance.now() < end;);
    return '{}';
  });
  const callers = Array.from({ length: 200 }, () => net.connect(Number(new URL(busy.url).port), '127.0.0.1'));
  await Promise.all(callers.map((caller) => new Promise((done) => caller.once('connect', done))));
  // Connections are accepted one by one.
  await rest(200);
  const first = Promise.race(callers.map((caller) => new Promise((done) => caller.once('data', done))));
  const call = `POST /lumo58/api.php HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n${'x'.repeat(60_000)}`;
  for (const caller of callers) caller.write(call);
  await first;
  for (const caller of callers) caller.destroy();
  await rest(1500);
  expect(answer.mock.calls.length).toBeLessThan(50);
  // Too many requests sent at once on one connection are not handled either.
  answer.mockClear();
  const hasty = net.connect(Number(new URL(busy.url).port), '127.0.0.1', () => hasty.write(call.repeat(15)));
  hasty.on('error', () => {});
  await new Promise((done) => hasty.once('close', done));
  expect(answer.mock.calls.length).toBeLessThan(10);
  busy.close();
});

test('keeps the replies for a client that pauses reading, with limited memory', async () => {
  const server = openServer();
  const slow = await serve(server, { files: 'server', port: 0 });
  const { uid, player, login: own } = new Guest(server, 'slow');
  const message = { system: 1 as const, con: '豆'.repeat(400), time: 0, isRead: true };
  server.run(() => {
    player.data('service').messages = Array.from({ length: 100 }, (_, id) => ({ id, ...message }));
  });
  const socket = new WebSocket(`${slow.url.replace('http', 'ws')}service?uid=${uid}&ckey=${own.mkey}`);
  await new Promise((done) => socket.once('open', done));
  let answers = 0;
  const all = new Promise<void>((done) => {
    socket.on('message', () => {
      if (++answers === 200) done();
    });
    socket.on('close', () => done());
  });
  socket.pause();
  // Twenty-five megabytes.
  for (let sent = 0; sent < 200; sent++) socket.send('{"type":103}');
  await rest(500);
  socket.resume();
  await all;
  expect(answers).toBe(200);
  slow.close();
});

test("passes on a player's messages at a limited rate without losing any", async () => {
  const { mkey, info, serverCfg } = await login();
  const socket = new WebSocket(serverCfg.host.svip);
  await new Promise((done) => socket.once('open', done));
  socket.send(requestFrame('qecom', 'C2S_Login', { uid: info.uid, key: mkey }));
  await new Promise((done) => socket.once('message', done));
  let beats = 0;
  const start = performance.now();
  const all = new Promise<void>((done) => {
    socket.on('message', (frame: Buffer) => {
      if (commandOf(readPacket(frame.subarray(2)).cmd)!.name === 'S2C_SysHeartBeat' && ++beats === 550) done();
    });
  });
  for (let sent = 0; sent < 550; sent++) socket.send(requestFrame('qecom', 'C2S_SysHeartBeat', {}));
  await all;
  expect(performance.now() - start).toBeGreaterThan(450);
  socket.terminate();
});

test('applies the same rate limit to customer service and web calls', async () => {
  const { mkey, info } = await login('writer');
  const start = performance.now();
  const socket = new WebSocket(`${site.url.replace('http', 'ws')}service?uid=${info.uid}&ckey=${mkey}`);
  await new Promise((done) => socket.once('open', done));
  let answers = 0;
  const all = new Promise<void>((done) => {
    socket.on('message', () => {
      if (++answers === 500) done();
    });
  });
  for (let sent = 0; sent < 500; sent++) socket.send('PING');
  await all;
  const call = `/lumo58/api.php?request=VizWx.setting&uid=${info.uid}&mkey=${mkey}`;
  for (let sent = 0; sent < 50; sent++) expect((await post(call, 'param=["{}"]')).status).toBe(200);
  expect(performance.now() - start).toBeGreaterThan(450);
  socket.terminate();
});

test('closes the oldest connection when too many players are connected', async () => {
  const limits = { userLimits: { open_files: { soft: 500 } } };
  vi.spyOn(process.report, 'getReport').mockReturnValueOnce(limits);
  const server = openServer();
  const full = await serve(server, { files: 'server', port: 0 });
  const arrive = async (name: string): Promise<WebSocket> => {
    const { uid, login: own } = new Guest(server, name);
    const socket = new WebSocket(`${full.url.replace('http', 'ws')}game`);
    await new Promise((done) => socket.once('open', done));
    socket.send(requestFrame('qecom', 'C2S_Login', { uid, key: own.mkey }));
    await new Promise((done) => socket.once('message', done));
    return socket;
  };
  const first = await arrive('first');
  const gone = new Promise((done) => first.once('close', done));
  for (let number = 0; number < 105; number++) await arrive(`crowd${number}`);
  await gone;
  expect(server.playersOnline.length).toBeLessThan(105);
  full.close();
});

test('serves downloads while others at the same address hold idle connections', async () => {
  const limits = { userLimits: { open_files: { soft: 500 } } };
  vi.spyOn(process.report, 'getReport').mockReturnValueOnce(limits);
  const files = mkdtempSync(path.join(tmpdir(), 'build-'));
  writeFileSync(path.join(files, 'large.js'), Buffer.alloc(20_000_000));
  const full = await serve(openServer(), { files, port: 0 });
  const download = (await fetch(new URL('large.js', full.url))).body!.getReader();
  await download.read();
  const idle = Array.from({ length: 320 }, () => net.connect(Number(new URL(full.url).port), '127.0.0.1'));
  for (const socket of idle) socket.on('error', () => {});
  await vi.waitFor(() => expect(idle.some(({ closed }) => closed)).toBe(true));
  let size = 0;
  for (let part = await download.read(); !part.done; part = await download.read()) size += part.value.length;
  expect(size).toBeGreaterThan(15_000_000);
  full.close();
  rmSync(files, { recursive: true });
});

test('uses the next port if one is taken', async () => {
  const port = Number(new URL(site.url).port);
  const second = await serve(openServer(), { files: 'server', port });
  expect(Number(new URL(second.url).port)).toBeGreaterThan(port);
  second.close();
});

test('serves a new build without a restart', async () => {
  const files = mkdtempSync(path.join(tmpdir(), 'build-'));
  writeFileSync(path.join(files, 'old.js'), 'old');
  const second = await serve(openServer(), { files, port: 0 });
  const get = async (name: string) => {
    const answer = await fetch(new URL(name, second.url));
    return answer.ok ? answer.text() : answer.status;
  };
  expect(await get('old.js')).toBe('old');
  rmSync(path.join(files, 'old.js'));
  writeFileSync(path.join(files, 'new.js'), 'new');
  expect([await get('old.js'), await get('new.js')]).toEqual([404, 'new']);
  second.close();
  rmSync(files, { recursive: true });
});

test('holds a request for a file that is still being made', async () => {
  const files = mkdtempSync(path.join(tmpdir(), 'growing-'));
  let isGrowing = true;
  const growing = await serve(openServer(), { files, port: 0, isGrowing: () => isGrowing });
  const ask = async (name: string, headers = {}) => (await fetch(new URL(name, growing.url), { headers })).status;
  expect(await ask('tune.mp3')).toBe(202);
  const held = ask('tune.mp3', { Prefer: 'wait' });
  await rest(100);
  writeFileSync(path.join(files, 'tune.mp3'), 'la');
  expect(await held).toBe(200);
  isGrowing = false;
  expect(await ask('song.mp3', { Prefer: 'wait' })).toBe(404);
  growing.close();
  rmSync(files, { recursive: true });
});
