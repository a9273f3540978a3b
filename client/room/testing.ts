// The card room's model at a table of the real server, for its tests and those of the screens that read it.
//
//   const room = await TestRoom.open({ gameType: 10, seed: 1 });  // at a table, before the deal
//   await room.until('S2C_FIRST_OUTCARDS');                         // plays like a bot
//   room.told                                                       // the events so far, with their arguments

import { onTestFinished, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import '#client/framework/persist/storage.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { TestNet } from '#client/src/net/testing.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { socketR } from '#client/src/net/websocket/socketR.ts';
import '#client/src/common/gamePush/RoomPayData.ts';
import { SocketKey, socketUtilsOld } from '#client/src/net/websocket/SocketUtils.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { patternOf } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import type { SteppedClock } from '../../server/clock.ts';
import { give } from '../../server/purse.ts';
import { seeded } from '../../server/random.ts';
import { findRoom, moneyOf } from '../../server/rooms.ts';
import { begin } from '../../server/tables/challenge.ts';
import type { Act } from '../../server/tables/hand.ts';
import '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import type { Table } from '../../server/tables/table.ts';
import { adviceFor, stack, type Stack, tableOf } from '../../server/tables/testing.ts';
import { ownPlay } from './main/ownPlay.ts';
import './main/parse/handPushes.ts';
import './main/parse/offerPushes.ts';
import './main/parse/tablePushes.ts';
import { model } from './main/tableinfo/RData.ts';
import './newMain/core/RoomClassics.ts';

export interface TestRoomOptions {
  gameType?: number;
  seed?: number;
  cards?: Stack;
  /** Starts a round of the stamina challenge. */
  isChallenge?: boolean;
  /** By default, the clock starts at noon. */
  clock?: SteppedClock;
}

const STEP_SECONDS = 0.1;
const LONGEST_HAND_SECONDS = 600;

type Told = [event: string, ...args: unknown[]];

export class TestRoom {
  /** Events of the hub since the start, oldest first. */
  readonly told: Told[] = [];

  private constructor(readonly net: TestNet) {
    const { emit } = events;
    vi.spyOn(events, 'emit').mockImplementation((tag, ...args) => {
      this.told.push([tag, ...args]);
      emit.call(events, tag, ...(args as never));
    });
  }

  /** Logs a player in and stays in the lobby. */
  static async lobby(seed = 1, clock?: SteppedClock): Promise<TestRoom> {
    const room = new TestRoom(new TestNet([], seeded(seed), clock));
    const { net } = room;
    model.clearAll();
    onTestFinished(() => {
      model.clearAll();
      ModData.matchInfoObj = [];
    });
    socketR.createPcc();
    await net.wait(login.ins.phpLogin({ connect: 0 }));
    await net.wait(mainSocket.connect());
    socketUtilsOld.socketMainList[SocketKey.main] = true;
    game.SCENE = Scene.Lobby;
    return room;
  }

  static async open({ gameType = 10, seed = 1, cards, isChallenge, clock }: TestRoomOptions = {}): Promise<TestRoom> {
    const room = await TestRoom.lobby(seed, clock);
    const { net } = room;
    const stakes = findRoom(gameType)!;
    net.server.run(() => give(net.server.player(room.uid), { [moneyOf(stakes)]: stakes.min * 2 }));
    if (cards) stack(net.server, patternOf(gameType), cards);
    if (isChallenge) net.server.run(() => begin(net.server.player(room.uid)));
    await net.wait(isChallenge ? socketSend.requestPowerStartMatch(gameType) : socketSend.beginMatch(gameType));
    model.inRoom = true;
    game.SCENE = Scene.Room;
    return room;
  }

  get uid(): number {
    return user.uid!;
  }

  get table(): Table {
    return tableOf(this.net.server, this.uid)!;
  }

  /** Forgets the events so far. The returned list collects the next ones. */
  listen(): Told[] {
    this.told.length = 0;
    return this.told;
  }

  get names(): string[] {
    return this.told.map(([event]) => event);
  }

  /** The move that a bot would make now; null when it is not the player's turn. */
  get advice(): Act | null {
    return adviceFor(this.net.server, this.uid);
  }

  /** Makes the move through the client. */
  act(act = this.advice): void {
    if (act?.kind === 'bid') socketSend.callDZ(act.yes ? 0 : 1);
    else if (act?.kind === 'double') socketSend.multiple(model.getSelfUserInfo()!.sid, act.level > 0 ? 1 : 0, 0);
    else if (act?.kind === 'play') ownPlay.make(act.cards, act.tzz ?? this.valueOf(act.cards));
    else if (act?.kind === 'giveUp') void socketSend.giveUp();
  }

  private valueOf(cards: number[]): number {
    const { hand } = this.table;
    const last = hand!.state.toBeat?.tzz ?? 0;
    return cards.length === 0 ? 0 : hand!.rules.getFeature([...cards], Math.floor(last / 1_000_000));
  }

  /** Drops the connection and restores it at once. */
  async reconnect(): Promise<void> {
    this.net.cut();
    await this.net.wait(mainSocket.reconnect());
    await this.net.run(STEP_SECONDS);
  }

  /** Plays like a bot until this event. */
  until(event: string): Promise<void> {
    return this.follow(event, () => {});
  }

  /** Same, but runs `look` after each step that has brought events. */
  async follow(event: string, look: () => void | Promise<void>): Promise<void> {
    const start = this.told.length;
    for (let passed = 0; passed < LONGEST_HAND_SECONDS; passed += STEP_SECONDS) {
      const heard = this.told.length;
      await this.net.run(STEP_SECONDS);
      if (this.told.length > heard) await look();
      if (this.names.includes(event, start)) return;
      this.act();
    }
    throw new Error(`no ${event}`);
  }
}
