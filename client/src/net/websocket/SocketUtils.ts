// Encoding of the frames around messages, and the list of sockets.

import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { MessageClass } from '#protocol/game.ts';
import { ChannelType, QQ_WEB_TOO } from '../../framework/sdk/base/enums/type.ts';
import { decodeMessage, decodePackage, encodePackage, encodeRequest, PackageType } from './goFrames.ts';

export const SocketKey = {
  main: 'MainGame',
  synthesis: 'Synthesis',
  match: 'Match',
  card: 'thecard',
  manor: 'manor',
  manordev: 'manor-dev',
} as const;
export type SocketKey = (typeof SocketKey)[keyof typeof SocketKey];

export interface SocketOptions {
  /** The whole URL. */
  host: string;
  port: string;
  needProxy: boolean;
  /** Maximum number of automatic reconnects; 0 or undefined: 15. */
  reconnectCount?: number;
  isNeedUpdateAssets: boolean;
  seriestype: number;
  scoketKey: SocketKey;
  /** Whether the server uses the frames of the match servers. */
  isForGo: boolean;
  /** Header for the proxy, created when the options are stored. */
  protocols?: string;
}

/** A decoded frame. Without `cmd` it contains no message. */
export interface Unwrapped {
  cmd?: number;
  body?: Uint8Array | null;
  /** Id of a request that may be retried, and of its reply. */
  id?: number;
}

type Packet = Required<Unwrapped>;
/** Field 2 of the packet, with length-delimited bytes. */
const BODY = (2 << 3) | 2;
const packets = (): MessageClass<Packet> => apc.qecom!.Packet as MessageClass<Packet>;

const config = (
  scoketKey: SocketKey,
  host: string,
  port: string,
  seriestype: number,
  reconnectCount: number,
): SocketOptions => ({
  host,
  port,
  needProxy: true,
  reconnectCount,
  isNeedUpdateAssets: false,
  seriestype,
  scoketKey,
  isForGo: false,
});
const TEST_SERVER = 'ws://127.0.0.1:5173/game';

const ROUTES: Record<number, string> = {
  1: 'login.login',
  3: 'login.logout',
  5: 'login.heartbeat',
  40105: 'match_room.jdz',
  40108: 'match_room.opendeal',
  40110: 'match_room.multiple',
  40112: 'match_room.multipleinfo',
  40115: 'match_room.outcard',
  40118: 'match_room.auto',
  40120: 'match_room.join',
  40130: 'match.apply',
  40133: 'match.matchtypes',
  40135: 'match.matches',
  40137: 'match_award.withmatch',
  40139: 'match.detail',
  40141: 'match.topthree',
  40143: 'match.withdraw',
  40161: 'rank.rank',
  40180: 'ticket.gettickets',
  40182: 'ticket.property',
};
/** Request ids of match servers are below this. */
const REQUEST_IDS = 512;
export const HEARTBEAT_REPLY = 6;
export const HANDSHAKE = -1;

/** Play type in the proxy's header, by channel. */
const PLAY_TYPES: Record<number, string> = {
  [ChannelType.WechatGame]: '3',
  [ChannelType.OppoShop]: '4',
  [ChannelType.VivoShop]: '5',
  [ChannelType.Huawei]: '6',
  [ChannelType.Tovrak]: '7',
  1: '8',
  [ChannelType.Ios]: '9',
  [ChannelType.OppoAd]: '10',
  [ChannelType.Xiaomi]: '11',
  [ChannelType.Twothree]: '12',
  [ChannelType.VivoAd]: '14',
  [ChannelType.Kuaishou]: '15',
  [ChannelType.OppoRuntime]: '16',
  [ChannelType.HuaWeiRuntime]: '17',
  787: '18',
  [ChannelType.QQWeb]: '19',
  800: '20',
  799: '21',
  [QQ_WEB_TOO]: '22',
  [ChannelType.Ksong]: '23',
  [ChannelType.Steam]: '24',
};
const TEST_PLAY_TYPE = '3';

const textBytes = (text: string): Uint8Array => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

export const socketUtilsOld = {
  /** Whether each socket is online. Sockets that were never used have no entry. */
  AllSocketState: {} as Partial<Record<SocketKey, boolean>>,
  /** Sockets for which the player is told when the connection is lost. */
  socketMainList: {} as Partial<Record<SocketKey, boolean>>,
  socketConfig: {
    [SocketKey.synthesis]: config(SocketKey.synthesis, 'wss://', '', 4, 10),
    [SocketKey.match]: {
      ...config(SocketKey.match, TEST_SERVER, '8080', 6, 15),
      needProxy: false,
      isNeedUpdateAssets: true,
      isForGo: true,
    },
    [SocketKey.card]: config(SocketKey.card, TEST_SERVER, '19830', 5, 10),
    [SocketKey.manor]: config(SocketKey.manor, TEST_SERVER, '18960', 8, 7),
    [SocketKey.manordev]: config(SocketKey.manordev, TEST_SERVER, '18960', 8, 7),
  } as Partial<Record<SocketKey, SocketOptions>>,
  requetId: 0,
  handShakeObj: { dist: {} } as object,

  getSocketConfig: (key: SocketKey): SocketOptions | undefined => socketUtilsOld.socketConfig[key],

  getSocketIsOnline: (): boolean => !Object.values(socketUtilsOld.AllSocketState).includes(false),

  /** `id` makes a retry idempotent: the server executes the request only once. */
  scoketEncodeData(cmd: number, type: MessageClass, fields: object, id?: number): Uint8Array {
    // Encodes the message directly into the packet, without a second buffer.
    const writer = packets().encode({ cmd, id }).uint32(BODY).fork();
    return type.encode(fields, writer).ldelim().finish();
  },

  socketDecodeData(frame: Uint8Array): Packet {
    const length = (frame[0]! << 8) | frame[1]!;
    if (!(frame.length >= 2 + length)) throw new RangeError('frame too short');
    return packets().decode(frame.subarray(2, 2 + length));
  },

  scoketEncodeDataForGo(cmd: number, type: MessageClass, fields: object): Uint8Array {
    const packet = socketUtilsOld.scoketEncodeData(cmd, type, fields);
    socketUtilsOld.requetId = (socketUtilsOld.requetId + 1) % REQUEST_IDS;
    return encodePackage(PackageType.data, encodeRequest(socketUtilsOld.requetId, ROUTES[cmd] ?? '', packet));
  },

  scoketDecodeDataForGo(frame: Uint8Array): Unwrapped {
    const { type, body } = decodePackage(frame);
    if (type === PackageType.heartbeat) return { cmd: HEARTBEAT_REPLY, body: null };
    if (type === PackageType.handshake) return { cmd: HANDSHAKE, body: null };
    const message = type === PackageType.data ? decodeMessage(body) : null;
    return message ? packets().decode(message) : {};
  },

  handShake(): Uint8Array {
    const sys = { platform: '8', libVersion: '8', buildNumber: '8', clientVersion: '8' };
    return encodePackage(PackageType.handshake, textBytes(JSON.stringify({ sys, user: {} })));
  },

  handShakeAsk: (): Uint8Array => encodePackage(PackageType.handshakeAck, textBytes('""')),

  handShakeParse(frame: Uint8Array): { type: number; handShakeObj: object } {
    const { type, body } = decodePackage(frame);
    if (type === PackageType.handshake)
      socketUtilsOld.handShakeObj = JSON.parse(String.fromCharCode(...body)) as object;
    return { type, handShakeObj: socketUtilsOld.handShakeObj };
  },

  /** Header for the proxy in front of the game servers, encoded with characters that a WebSocket subprotocol allows. */
  getProxyContent(host: string, _port: string, seriestype: number): string {
    const playType = game.SERVERTYPE === ServerType.WX_TEST ? TEST_PLAY_TYPE : PLAY_TYPES[game.PFID];
    const header =
      `Host:${host}\r\n\r\nPlayerUid:${user.uid} GameId:${game.GAMEID} SeriesType:${seriestype}` +
      ` playtype:${playType ?? TEST_PLAY_TYPE} Version:${game.VERSION} VerifyCode:0\r\n`;
    return btoa(String.fromCharCode(...new TextEncoder().encode(header))).replaceAll('=', '#_&');
  },
};
