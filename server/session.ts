// Login and sessions: the web login returns a session key, with which the client then logs in to the game server.

import { ChannelType } from '#client/forServer/tables.ts';
import type { Message } from '#protocol/messages.ts';
import type { LoginRecord } from '#protocol/webApi.ts';
import { dayOf } from './clock.ts';
import type { Connection } from './connection.ts';
import { loginRecord } from './loginRecord.ts';
import { say } from './messages.ts';
import { Pace } from './pace.ts';
import type { Player } from './player.ts';
import { showFace } from './profile/faces.ts';
import { DEVELOPER, firstName, lookOf, numbered, tellsAccount } from './profile/names.ts';
import type { GameServer, Module } from './server.ts';
import type { WebCall } from './web.ts';

declare global {
  interface AccountSections {
    profile: Profile;
    /**
     * `key`: empty when logged out. `quickKey`: for the next quick login. `channel`, `opened`: the last login's host and its
     * time in milliseconds.
     */
    session: { key: string; quickKey: string; channel?: number; opened?: number };
  }
}

export interface Profile {
  /** The identity that the host or the developer's login sends. */
  account: string;
  name: string;
  face: string;
  /** 0 female, 1 male. */
  sex: number;
  /** Milliseconds since 1970. */
  created: number;
  logins: number;
  /** Logins on `day`, the day of the last login. */
  loginsToday: number;
  day: number;
}

export type LoginRequest = Message<'qecom', 'C2S_Login'>;

const INVALID_KEY = 4;
const MAX_ACCOUNT_LENGTH = 64;
/** Time between the web login and the login to the game server, while the client loads. */
const CONNECTS_WITHIN_MS = 30_000;

/** Rate limit for new accounts per address: a burst, then one every so many milliseconds. */
const [NEW_ACCOUNTS_BURST, NEW_ACCOUNT_EVERY_MS] = [500, 10_000];
/** With this code the client shows the message's text. */
const CLOSED = 4444;

const newKey = (): string => crypto.randomUUID().replaceAll('-', '');

/** Whether a player is connected, or has just logged in on the web and is about to connect. */
function isInUse(server: GameServer, uid: number): boolean {
  if (server.connectionOf(uid)) return true;
  const { key, opened = 0 } = server.accounts.has(uid) ? server.run(() => server.player(uid).data('session')) : {};
  return Boolean(key) && server.clock.now() - opened < CONNECTS_WITHIN_MS;
}

/** Login to the game server: sends the reply, then everything that the client needs to start. */
export function logIn(server: GameServer, connection: Connection, request: LoginRequest): void {
  const player = server.playerOfSession(request.uid, request.key);
  if (!player) {
    connection.send(say('qecom', 'S2C_Login', { success: false, errCode: INVALID_KEY, errMsg: '登录信息失效' }));
    // The player has logged in elsewhere while this client was disconnected, so it must not reconnect.
    if (isInUse(server, request.uid)) connection.replace();
    return;
  }
  server.attempt('a login', () => {
    server.enter(player, connection);
    player.data('session').channel = request.pfid;
    player.push('qecom', 'S2C_Login', { success: true });
    server.greetPlayer(player);
  });
}

/** Only this host has a game club. The plain web page uses the same channel number. */
export const hasGameClub = (player: Player): boolean =>
  player.data('session').channel === (ChannelType.WechatGame as number) &&
  !player.data('profile').account.startsWith(`${DEVELOPER} `);

/** Starts a new session. A client with the old one is disconnected. */
function openSession(server: GameServer, player: Player): void {
  const session = player.data('session');
  server.connectionOf(player.uid)?.replace();
  server.happened.tell('sessionEnds', player, null);
  session.key = newKey();
  session.opened = server.clock.now();
  session.quickKey ||= `${player.uid}.${newKey()}`;
}

function countLogin(player: Player): void {
  const profile = player.data('profile');
  const day = dayOf(player.server.clock.now());
  profile.loginsToday = profile.day === day ? profile.loginsToday + 1 : 1;
  profile.day = day;
  profile.logins++;
}

/** Replaces a name that reveals the login to other players, as names given on a private server do. */
function hideAccount(player: Player): void {
  const { profile, farm } = { profile: player.data('profile'), farm: player.data('farm') };
  if (tellsAccount(profile, profile.name)) profile.name = numbered(player.uid).player;
  if (tellsAccount(profile, farm.name)) farm.name = numbered(player.uid).farm;
}

function hideAccounts(server: GameServer): void {
  const hideNext = (): void => {
    const [uid] = server.accounts.find('profile', 'tells', true, 1);
    if (uid === undefined) return;
    hideAccount(server.player(uid));
    server.after(0, hideNext);
  };
  server.onOpen(hideNext);
}

export const session: Module = (server) => {
  server.keep('profile', (uid) => ({
    account: '',
    name: numbered(uid).player,
    face: '',
    sex: 0,
    created: server.clock.now(),
    logins: 0,
    loginsToday: 0,
    day: 0,
  }));
  server.keep('session', () => ({ key: '', quickKey: '' }));
  server.accounts.index('profile', {
    account: ({ account }) => account,
    name: ({ name }) => lookOf(name),
    tells: (profile) => tellsAccount(profile, profile.name) || undefined,
  });
  if (server.isShared) hideAccounts(server);

  const newAccounts = new Pace<string>(server.clock, NEW_ACCOUNT_EVERY_MS, NEW_ACCOUNTS_BURST);

  /** Null if the address has created too many accounts. */
  const playerOf = (account: string, name: string, from?: string): Player | null => {
    const [known] = server.accounts.find('profile', 'account', account);
    if (known === undefined && from !== undefined) {
      if (!newAccounts.mayGoOn(from)) return null;
      newAccounts.count(from);
    }
    const player = server.player(known ?? server.accounts.freeUid);
    const profile = player.data('profile');
    profile.account = account;
    if (known === undefined) profile.name = firstName(player, name) ?? profile.name;
    return player;
  };

  const welcome = (player: Player | null, host: string): { code: number; msg: string; data?: LoginRecord } => {
    if (!player) return { code: CLOSED, msg: '新玩家太多了，请稍后再来' };
    if (server.isShared) hideAccount(player);
    showFace(player);
    countLogin(player);
    openSession(server, player);
    return { code: 0, msg: '', data: loginRecord(player, host) };
  };

  /** Phones add a space after a completed word. It must not create another account. */
  const accountOf = (kind: string, proof: string): string => {
    const typed = `${kind} ${proof}`;
    const isKnown = server.accounts.find('profile', 'account', typed).length > 0;
    return isKnown ? typed : `${kind} ${proof.trim() || proof}`;
  };

  /** Each host proves the player's identity in its own way; here the proof itself serves as the account's name. */
  const logInAs = (kind: string, proof: WebCall['body'][string], { host, from }: WebCall) =>
    typeof proof === 'string' && proof.length > 0 && kind.length + proof.length <= MAX_ACCOUNT_LENGTH
      ? welcome(playerOf(accountOf(kind, proof), kind === DEVELOPER && !server.isShared ? proof : '', from), host)
      : { code: 2, msg: '获取信息失败，请重新登录授权' };

  server.web.onPlain({
    'Zeruz.loginCommon888': (call) => logInAs(DEVELOPER, call.body.code, call),
    'Zeruz.loginCommon'(call) {
      const { puid, playerId, appAccountId, code } = call.body;
      return logInAs('host', puid || playerId || appAccountId || code, call);
    },
    'Zeruz.thirdPartyLoginAuth': (call) => logInAs(String(call.body.type), call.body.puid, call),
    'Zeruz.freeLogin': ({ query, host }) => {
      const uid = Number.parseInt(query.loginkey ?? '', 10);
      const known = server.accounts.has(uid) ? server.player(uid).data('session').quickKey : '';
      return known && known === query.loginkey ? welcome(server.player(uid), host) : { code: 1, msg: '请重新登录' };
    },
    // A client whose player has logged in elsewhere gets no new session here: the game server disconnects it.
    fresh: ({ player, query }) => ({ status: player || isInUse(server, Number(query.uid)) ? 1 : 0, msg: '' }),
  });

  server.on('qecom', {
    C2S_Logout(player) {
      player.data('session').key = '';
      server.happened.tell('sessionEnds', player, null);
      server.connectionOf(player.uid)?.endSession();
      return say('qecom', 'S2C_Logout', {});
    },
  });
};
