import { damage, fill, type Random } from '#protocol/damage.ts';
import { allCommands } from '../../../server/messages.ts';
import { socketUtilsOld } from './websocket/SocketUtils.ts';
import { mainSocket } from './websocket/TovrakSocketClient.ts';

const PUSHES = [...allCommands].filter(([, { name }]) => name.startsWith('S2C'));

/** Passes random valid and damaged frames to the game socket. Returns how many were understood. Any error is thrown. */
export function fuzzClient(frames: number, random: Random): number {
  let heard = 0;
  mainSocket.createPcc('common', 'S2C_CARDS_OUT', () => heard++);
  for (let sent = 0; sent < frames; sent++) {
    const [cmd, { type }] = PUSHES[Math.floor(random() * PUSHES.length)]!;
    const packet = socketUtilsOld.scoketEncodeData(cmd, type, fill(type, random));
    const frame = Uint8Array.from([packet.length >> 8, packet.length & 0xff, ...packet]);
    mainSocket.onReceive(random() < 0.5 ? frame : damage(frame, random));
  }
  return heard;
}
