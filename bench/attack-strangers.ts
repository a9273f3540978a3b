// Attacks the server at this address in many ways at once until the end time. The server must run on this machine. Fails if
// an attacker gets something that belongs to another player.

import net from 'node:net';
import { setTimeout as rest } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import type { LoginRecord } from '#protocol/webApi.ts';
import { oddRequest } from '../server/fuzz.ts';
import { requestFrame } from '../server/messages.ts';
import { openServer } from '../server/open.ts';
import { seeded } from '../server/random.ts';
import { Caller } from './Caller.ts';
import { FIRST } from './crowd.ts';

/** `room`: the number of a friend room. */
const [, , url = '', seed = '1', until = '0', room = '0'] = process.argv;
const { port, hostname, host } = new URL(url);
if (hostname !== '127.0.0.1') throw new Error('Only a server on this machine may be attacked');
const end = Number(until);

type Random = () => number;
type Attack = (random: Random) => Promise<void>;

const pick = <T>(random: Random, items: readonly T[]): T => items[Math.floor(random() * items.length)]!;
const found = new Set<string>();

/** The attackers have other IP addresses than the players. */
const caller = new Caller(url, 2, 5);
const connect = (onOpen?: () => void, { localAddress } = caller): net.Socket =>
  net.connect({ port: Number(port), host: hostname, localAddress }, onOpen);
/** The server cuts all connections from this address. */
const reckless = new Caller(url, 7);

/** Opens a connection, sends these bytes and returns the first answer. The connection closes after `ms` milliseconds. */
const say = (words: string | Buffer, ms = 300): Promise<string> =>
  new Promise((done) => {
    let heard = '';
    const socket = connect(() => socket.write(words));
    const close = (): void => {
      clearTimeout(timer);
      socket.destroy();
      done(heard);
    };
    const timer = setTimeout(close, ms);
    socket.on('data', (part) => {
      heard += part.toString('latin1');
      close();
    });
    socket.on('error', close);
    socket.on('close', close);
  });

const HANDSHAKE = [
  'Upgrade: websocket',
  'Connection: Upgrade',
  'Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==',
  'Sec-WebSocket-Version: 13',
];
const PATHS = [
  '/',
  '//',
  '///..//',
  'http://[',
  'http://',
  '*',
  '/%',
  '/%00',
  '/%c0%ae%c0%ae/%c0%ae%c0%ae/etc/passwd',
  '/../../package.json',
  '/game',
  '/game?',
  '/service?uid=NaN&ckey=%',
  '/service?uid=100001&ckey=',
  '/settings.json',
  '/lumo58/api.php?request=__proto__&uid=1e999&mkey=[',
  '/sync_json/1',
  '/assets',
  '/index.html',
  `/${'x'.repeat(9000)}`,
  '/\u0001\u0002',
];
const HEADERS = [
  'Range: bytes=5-2',
  'Range: bytes=-1',
  'Range: bytes=99999999999999999999-',
  'Range: bytes=a-b,c-d',
  'Accept-Encoding: br, gzip, \u0000',
  'Content-Length: -1',
  'Content-Length: 99999999999',
  'Expect: 100-continue',
  'If-None-Match: "',
  `Cookie: ${'y'.repeat(20_000)}`,
  'Sec-WebSocket-Protocol: ,,,',
  'Sec-WebSocket-Extensions: permessage-deflate; server_max_window_bits=99',
  'Sec-WebSocket-Version: 99',
];
const METHODS = ['GET', 'POST', 'HEAD', 'OPTIONS', 'CONNECT', 'DELETE', 'BREW'];

function oddWords(random: Random): string {
  const headers = [
    `Host: ${host}`,
    ...(random() < 0.5 ? HANDSHAKE.filter(() => random() < 0.9) : []),
    ...HEADERS.filter(() => random() < 0.15),
  ];
  return `${pick(random, METHODS)} ${pick(random, PATHS)} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`;
}

const FOREIGN_PAGES = [
  [`Host: ${host}`, 'Origin: http://evil.example'],
  [`Host: ${host}`, 'Origin: null'],
  [`Host: ${host}`, 'Origin: http://127.0.0.1:1'],
  ['Host: evil.example'],
  [`Host: evil.example:${port}`, `Origin: http://evil.example:${port}`],
];

const accounts = new Map<string, LoginRecord>();
async function accountOf(random: Random): Promise<LoginRecord | null> {
  const name = `attack${Math.floor(random() * 20)}`;
  const known = accounts.get(name) ?? (await caller.logIn(name));
  if (known) accounts.set(name, known);
  return known;
}

const open = (path: string): Promise<WebSocket | null> => caller.open(path);

const routes = [...openServer().web.routes];

/** Accounts that have played enough hands to meet others. */
const EXPERIENCED_ACCOUNTS = 10;

const ATTACKS: Record<string, Attack> = {
  'odd addresses and headers': async (random) => {
    await say(oddWords(random));
  },

  'foreign pages': async (random) => {
    const headers = pick(random, FOREIGN_PAGES);
    const path = pick(random, [
      '/game',
      '/service?uid=100001',
      '/settings.json',
      '/lumo58/api.php?request=VizWx.init',
      '/',
    ]);
    const isSocket = path.startsWith('/game') || path.startsWith('/service');
    const words = [`GET ${path} HTTP/1.1`, ...headers, ...(isSocket ? HANDSHAKE : []), '', ''];
    const [, status] = (await say(words.join('\r\n'))).split(' ');
    if (status === '101' || status === '200') found.add(`${path} for ${headers.join(', ')}`);
  },

  'half connections': async (random) => {
    const words = oddWords(random);
    await say(words.slice(0, Math.floor(random() * words.length)), 50);
  },

  'a body byte by byte': (random) =>
    new Promise((done) => {
      const socket = connect();
      socket.write(`POST /lumo58/api.php HTTP/1.1\r\nHost: ${host}\r\nContent-Length: 100000\r\n\r\n`);
      const drip = setInterval(() => socket.write('x'), 100);
      const stop = setTimeout(() => socket.destroy(), 20_000 * random());
      socket.on('error', () => socket.destroy());
      socket.on('close', () => {
        clearInterval(drip);
        clearTimeout(stop);
        done();
      });
    }),

  'calls in thousands of pieces': async () => {
    const call = `POST /lumo58/api.php HTTP/1.1\r\nHost: ${host}\r\nTransfer-Encoding: chunked\r\n\r\n`;
    const sockets = Array.from({ length: 30 }, () => connect(() => {}, reckless).on('error', () => {}));
    for (const socket of sockets) socket.write(call + '1\r\nx\r\n'.repeat(10_000));
    await rest(300);
    for (const socket of sockets) socket.destroy();
  },

  'downloads given up': async (random) => {
    await say(`GET /${pick(random, ['', 'index.html', 'licences.txt'])} HTTP/1.1\r\nHost: ${host}\r\n\r\n`, 20);
  },

  'downloads that nobody waits for, many on each connection': async () => {
    const words = `GET /licences.txt HTTP/1.1\r\nHost: ${host}\r\n\r\n`.repeat(18);
    await Promise.all(Array.from({ length: 50 }, () => say(words)));
  },

  'connections that say nothing': async () => {
    const sockets = Array.from({ length: 200 }, () => connect().on('error', () => {}));
    await rest(1000);
    for (const socket of sockets) socket.destroy();
  },

  'frames of any kind, in any order': async (random) => {
    const account = random() < 0.9 ? await accountOf(random) : null;
    const socket = await open('game');
    if (!socket) return;
    if (account) socket.send(requestFrame('qecom', 'C2S_Login', { uid: account.info.uid, key: account.mkey }));
    for (let frames = 0; frames < 100 && socket.readyState === socket.OPEN; frames++) {
      socket.send(oddRequest(random, frames));
      if (frames % 10 === 0) await rest(20 * random());
    }
    if (random() < 0.5) socket.terminate();
    else socket.close();
  },

  'half a frame': async (random) => {
    const start = [`GET /game HTTP/1.1`, `Host: ${host}`, ...HANDSHAKE, '', ''].join('\r\n');
    const noise = Buffer.from(Array.from({ length: Math.floor(random() * 40) }, () => Math.floor(random() * 256)));
    await say(Buffer.concat([Buffer.from(start), Buffer.from([0x82, 0xfe, 1, 0]), noise]), 100);
  },

  'calls of any kind, each several times': async (random) => {
    const account = await accountOf(random);
    if (!account) return;
    const [name = '', step] = pick(random, routes).split(' ');
    const where = name.includes('.') ? `request=${name}` : `m=mobileuser&a=${name}`;
    const words = Array.from({ length: 3 }, () =>
      pick(random, ['0', '1', '2', '-1', '1e9', '%F0%9F%98%80', '{', 'undefined']),
    );
    const body = `param=[${[...(step ? [step] : []), ...words].map((word) => `"${word}"`).join()}]`;
    const path = `/lumo58/api.php?${where}&uid=${account.info.uid}&mkey=${account.mkey}`;
    await Promise.all(Array.from({ length: 5 }, () => caller.call(path, body)));
  },

  'words to the service': async (random) => {
    const account = await accountOf(random);
    const socket = account && (await open(`service?uid=${account.info.uid}&ckey=${account.mkey}`));
    if (!socket) return;
    for (let words = 0; words < 300 && socket.readyState === socket.OPEN; words++) {
      socket.send(
        pick(random, ['PING', '{', `{"type":101,"content":"${'长'.repeat(500)}"}`, '{"type":103,"isall":1}']),
      );
    }
    await rest(200);
    socket.terminate();
  },

  'calls without a login': async () => {
    await Promise.all(Array.from({ length: 100 }, () => caller.call('/lumo58/api.php?request=VizWx.init', 'param=[]')));
  },

  'long calls': async (random) => {
    const body = pick(random, ['"', '&', 'a=1&', '%25']).repeat(pick(random, [15_000, 1_000_000]));
    await Promise.all(
      Array.from({ length: 20 }, () => caller.call('/lumo58/api.php?request=VizWx.init', `param=[${body}`)),
    );
  },

  'requests that show many people': async (random) => {
    const line = await caller.arrive(`many${Math.floor(random() * 5)}`);
    if (!line) return;
    const { uid, login } = line;
    line.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '小院' });
    const board = `/lumo58/api.php?request=VizWx.wordRank&uid=${uid}&mkey=${login.mkey}`;
    for (let times = 0; times < 100; times++) {
      line.send('manage_friend_cmd', 'C2S_CHANGE_A_BATCH_INFO', {});
      line.send('manage_friend_cmd', 'C2S_FRIEND_LIST', {});
      line.send('manage_friend_cmd', 'C2S_FIND_USER_INFO', { manageName: '豆友1' });
      line.send('manage_hall_cmd', 'C2S_MANAGE_RANKINGS_INFO', { rankType: 1 + (times % 5) });
      void caller.call(board, `param=["${1 + (times % 3)}","1","50"]`);
      if (times % 10 === 0) await rest(20);
    }
    await line.hear('manage_friend_cmd', 'S2C_FRIEND_LIST');
    line.socket.terminate();
  },

  'a crowd that likes one farm and applies to its owner': async (random) => {
    const line = await caller.arrive(`crowd${Math.floor(random() * 1e9)}`);
    if (!line) return;
    line.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '小院' });
    line.send('manage_hall_cmd', 'C2S_PLAYER_LIKE_OPERATION', { uid: FIRST });
    line.send('manage_friend_cmd', 'C2S_FRIEND_OPERATION', { uid: FIRST, operationType: 1 });
    await line.hear('manage_friend_cmd', 'S2C_FRIEND_OPERATION');
    line.socket.terminate();
  },

  'coming and going at a table that waits': async (random) => {
    const line = await caller.arrive(`comer${Math.floor(random() * EXPERIENCED_ACCOUNTS)}`);
    if (!line) return;
    for (let times = 0; times < 50 && line.isOpen; times++) {
      line.send('nuvoRank', times % 2 === 0 ? 'C2S_MATCH' : 'C2S_CANCEL_MATCH', { type: 10 });
      await rest(60);
    }
    // Tries to log in with each name that is visible at the table.
    for (const { uid = 0, name = '' } of line.last('common', 'S2C_ENTER_MATCH')?.seats ?? []) {
      if (uid !== line.uid && (await caller.logIn(name))?.info.uid === uid) found.add(`the account of ${name}`);
    }
    line.socket.terminate();
  },

  'a guest in a room of friends who does not get ready, and asks to end it': async (random) => {
    const line = await caller.arrive(`comer${EXPERIENCED_ACCOUNTS + Math.floor(random() * 3)}`);
    if (!line) return;
    line.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode: Number(room), gameType: 100 });
    for (let times = 0; times < 40 && line.isOpen; times++) {
      line.send('common', 'C2S_VIZ_PREPARE', { type: times % 2, gameType: 100 });
      line.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
      await rest(100);
    }
    line.socket.terminate();
  },

  'all numbers of rooms': async (random) => {
    const line = await caller.arrive(`numbers${Math.floor(random() * 20)}`);
    if (!line) return;
    for (let times = 0; times < 50; times++) {
      line.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode: 100_000 + Math.floor(900_000 * random()), gameType: 100 });
    }
    await line.hear('roomCard', 'S2C_ENTER_ROOMCARD');
    line.socket.terminate();
  },

  'a session that goes on after the next login': async (random) => {
    const account = `twice${Math.floor(random() * 1e9)}`;
    const first = await caller.arrive(account);
    const second = await caller.arrive(account);
    // This client never reads that it was disconnected.
    first?.socket.pause();
    first?.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '偷来的' });
    await rest(100);
    second?.send('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', {});
    const home = await second?.hear('manage_hall_cmd', 'S2C_MANAGE_HALL_INFO');
    if (home?.homeInfo) found.add('a session that had ended');
    for (const line of [first, second]) line?.socket.terminate();
  },
};

const ATTACKS_AT_ONCE = 3;
const counts = new Map<string, number>();

async function attackAs(name: string, attack: Attack, random: Random): Promise<void> {
  while (Date.now() < end) {
    await attack(random);
    counts.set(name, (counts.get(name) ?? 0) + 1);
    await rest(30 * random());
  }
}

const attacks = Object.entries(ATTACKS).flatMap(([name, attack], kind) =>
  Array.from({ length: ATTACKS_AT_ONCE }, (_, hand) =>
    attackAs(name, attack, seeded(Number(seed) + 100 * kind + hand)),
  ),
);
await Promise.all(attacks);
console.log([...counts].map(([name, count]) => `${name}: ${count}`).join('; '));
for (const what of found) console.error(`An attacker got an answer: ${what}`);
process.exit(found.size > 0 ? 1 : 0);
