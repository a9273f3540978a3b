// Runs client and game server in one test over a simulated network that can fail. Time only passes in `run`.

import { vi } from 'vitest';
import { game, GameData } from '#client/core/data/GameData.ts';
import { SystemData } from '#client/core/data/SystemData.ts';
import { WxUserData } from '#client/core/data/WxUserData.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { startUI } from '#client/framework/testing.ts';
import type { Link } from '#protocol/link.ts';
import { SteppedClock } from '../../../server/clock.ts';
import { AccountsDatabase } from '../../../server/database.ts';
import { type Carrier, memoryLink } from '../../../server/memoryLink.ts';
import { say } from '../../../server/messages.ts';
import '#protocol/ManorProtoType.ts';
import '#protocol/ProtoType.ts';
import { openServer } from '../../../server/open.ts';
import { give } from '../../../server/purse.ts';
import type { GameServer, Module } from '../../../server/server.ts';
import { initChannel } from '../framework/sdk/base/utils/guard.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import '../common/Globle.ts';
import '../common/mod/ModFunction.ts';
import '../common/noble/NobleControl.ts';
import './http/HttpSend.ts';
import { links } from './websocket/openLink.ts';
import { socketUtilsOld } from './websocket/SocketUtils.ts';
import { mainSocket, CLAIM, TovrakSocketClient } from './websocket/TovrakSocketClient.ts';
import './websocket/ServerSend.ts';

const STEP_MS = 50;
const HOST = '127.0.0.1:5173';

declare global {
  interface AccountSections {
    /** How often each reward was granted. */
    testRewards: Record<string, number>;
  }
}

/** Server module for tests: grants ten beans for each request of `askTestReward`. */
export const testRewards: Module = (server) => {
  server.keep('testRewards', () => ({}));
  server.on('common', {
    C2S_TEST(player, { type: [number = 0] }) {
      const granted = player.data('testRewards');
      granted[number] = (granted[number] ?? 0) + 1;
      give(player, { beans: 10 });
      return say('common', 'S2C_UNLOCK_STATE', { errCode: 0, id: number });
    },
  });
};

/** Sends a claim. Returns its number once it is granted. */
export async function askTestReward(number: number): Promise<number | null> {
  const options = { ...CLAIM, timeout: 10_000 };
  const answer = ['common', 'S2C_UNLOCK_STATE'] as const;
  const reply = await mainSocket.sendSync(['common', 'C2S_TEST'], { type: [number] }, answer, options);
  return reply?.data.id ?? null;
}

export class TestNet {
  readonly database = new AccountsDatabase();
  server: GameServer;
  /** Delay of each frame and call, in ms. */
  latency = 0;
  /** The server is unreachable, both for sockets and for calls. */
  down = false;
  /** The network accepts everything and delivers nothing. */
  frozen = false;
  /** Delivers half of the next frame and then closes the connection. */
  tearing = false;
  private open: Link[] = [];
  private lastArrival = 0;

  /** `modules` are added to every server that this network starts. */
  constructor(
    private readonly modules: Module[] = [],
    private readonly random?: () => number,
    readonly clock: SteppedClock = new SteppedClock(),
  ) {
    vi.useFakeTimers({ now: this.clock.now() });
    for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
    this.server = this.start();
    startUI();
    apc.game = new GameData();
    apc.sys = new SystemData();
    apc.user = new WxUserData();
    apc.mainSocket = new TovrakSocketClient();
    game.SOCKET_LOG_OPEN = false;
    game.TEST_QQ = 'tester';
    socketUtilsOld.AllSocketState = {};
    socketUtilsOld.socketMainList = {};
    initChannel(game.PFID);
    vi.spyOn(links, 'open').mockImplementation(() => this.connect());
    apc.defineVar('newHttp', TovrakHttp);
    vi.spyOn(http, '_httpsend').mockImplementation((...call) => this.call(...call));
    apc.defineVar('loginData', loginData);
  }

  private start(): GameServer {
    const server = openServer({
      clock: this.clock,
      database: this.database,
      sendsGoods: true,
      ...(this.random && { random: this.random }),
    });
    for (const join of this.modules) join(server);
    return server;
  }

  /** Restarts the server with its stored data. */
  restart(): void {
    this.server.close();
    this.cut();
    this.server = this.start();
  }

  /** Closes all connections and loses everything under way. */
  cut(): void {
    for (const link of this.open.splice(0)) link.close();
  }

  /** Delivers frames in the order in which they were sent. */
  private readonly carry: Carrier = (deliver) => {
    this.lastArrival = Math.max(this.lastArrival, Date.now() + this.latency);
    setTimeout(() => this.frozen || deliver(), this.lastArrival - Date.now());
  };

  private connect(): Link {
    const [client, host] = memoryLink(this.carry);
    this.open.push(host);
    this.tear(client, false);
    this.tear(host, true);
    if (this.down) host.close();
    else this.server.connect(host, HOST);
    return client;
  }

  /**
   * Cuts a frame in half. A WebSocket always delivers whole messages, but a proxy might not; the frames of the server
   * contain their length.
   */
  private tear(end: Link, arrives: boolean): void {
    const { send } = end;
    end.send = (frame) => {
      if (!this.tearing) return send(frame);
      this.tearing = false;
      if (arrives) send(frame.slice(0, frame.length / 2));
      setTimeout(() => this.cut(), this.latency + 1);
    };
  }

  private async call(_method: string, address: string, { params_text: body = '' } = {}): Promise<string | null> {
    const isLost = async (): Promise<boolean> => {
      await new Promise((done) => setTimeout(done, this.latency));
      return this.down || this.frozen;
    };
    if (await isLost()) return null;
    const { pathname, search, host } = new URL(address);
    const answer = this.server.web.answer({ url: pathname + search, body, host });
    return (await isLost()) ? null : answer;
  }

  /** Lets time pass for client and server together. */
  async run(seconds: number): Promise<void> {
    for (let passed = 0; passed < seconds * 1000; passed += STEP_MS) {
      this.clock.advance(STEP_MS);
      await vi.advanceTimersByTimeAsync(STEP_MS);
    }
  }

  /** Lets time pass until the promise settles, and returns its result. */
  async wait<T>(answer: Promise<T>, seconds = 12): Promise<T> {
    let settled = false;
    void answer.finally(() => (settled = true));
    for (let passed = 0; !settled && passed < seconds; passed += STEP_MS / 1000) await this.run(STEP_MS / 1000);
    return answer;
  }
}
