import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import net from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import type { LoginRecord } from '../client/protocol/webApi.ts';
import { serve, type Site } from './host.ts';
import { commandOf, readPacket, requestFrame } from './messages.ts';
import { openServer } from './open.ts';

let site: Site;
beforeAll(async () => {
  site = await serve(openServer(), { files: 'server', port: 0 });
});
afterAll(() => site.close());

const post = (path: string, body: string): Promise<Response> =>
  fetch(new URL(path, site.url), { method: 'POST', body });

async function login(): Promise<LoginRecord> {
  const answer = await post('/lumo58/api.php?request=Zeruz.loginCommon888', 'code=host');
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

test('half a frame, half a call and calls without sense leave the server as it was', async () => {
  const { port } = new URL(site.url);
  const handshake = 'GET /game HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n';
  const keys = 'Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n';
  const halves = [
    `${handshake}${keys}\x82\xfe\x01\x00\x01`,
    'POST /lumo58/api.php HTTP/1.1\r\nHost: x\r\nContent-Length: 9\r\n\r\nco',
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

test('a taken port means the next one', async () => {
  const port = Number(new URL(site.url).port);
  const second = await serve(openServer(), { files: 'server', port });
  expect(Number(new URL(second.url).port)).toBeGreaterThan(port);
  second.close();
});

test('a new build takes the place of the old one while the server runs', async () => {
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
