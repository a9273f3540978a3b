import { apc } from '#client/framework/apc.ts';

declare global {
  interface ApcMembers {
    sys: SystemData;
  }
}

/** Distances from the left and upper edges, and size, in units of the host's screen. */
export interface MenuButton {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Device, window size, session keys, and the address of the game server. */
export class SystemData {
  /** Session key of the web API. This first value is used until the login. */
  session = 'Lq7Vm2Rt9XwZp4Kd8Hs3Nc6Yb1Fg5Wa0';
  loginkey = 'Tn4Wc8Qx2Lr6Gz0Pv5Hy9Bk3Md7Sf1Ju';
  /** The host's own session key. */
  session_key = '';
  freeLoginKey = '';
  Host = '';
  Port = 0;
  /** Whether the game server is behind the proxy that reads the WebSocket subprotocol. */
  NeedProxy = true;
  encryptedData = '';
  iv = '';
  Model = '';
  SDKVersion = '';
  wechatVersion = '';
  appPlatform = '';
  Width = 0;
  Height = 0;
  /** In units of the host's screen. A width of 0 means that the host reports none: the whole screen is safe. */
  safeArea = { bottom: 0, height: 0, left: 0, right: 0, top: 0, width: 0 };
  /** The button that the host draws over the game's upper right corner. Null where there is none. */
  menuButton: MenuButton | null = null;
  sceenType = 1;
  benchmarkLevel = 1;
  devLevel = 1;
  nowFrameRate = 60;
  memorySize = '0';
  /** Whether the program is in the background. */
  isOffShow = false;

  initSystemInfo(): Promise<void> {
    return host.describe(this);
  }
}

/** Fills in the device information. Replaced by the adapter of each host. */
export const host = { describe: async (_record: SystemData): Promise<void> => {} };

export let sys = new SystemData();

apc.define('sys', { get: () => sys, set: (value) => (sys = value) });
