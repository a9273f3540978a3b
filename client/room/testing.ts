// The card room's model at a table of the real server, for its tests and those of the screens that read it.
//
//   const room = await TestRoom.open({ gameType: 10, seed: 1 });  // at a table, the hand about to be dealt
//   await room.until('S2C_FIRST_OUTCARDS');                         // plays along like a computer player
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
  /** In a round of the stamina challenge. */
  isChallenge?: boolean;
  /** It begins at noon without one. */
  clock?: SteppedClock;
}

/** Seconds. */
const STEP = 0.1;
const LONGEST_HAND = 600;

type Told = [event: string, ...args: unknown[]];

export class TestRoom {
  /** What the event hub told since the start, oldest first. */
  readonly told: Told[] = [];

  private constructor(readonly net: TestNet) {
    const { emit } = events;
    vi.spyOn(events, 'emit').mockImplementation((tag, ...args) => {
      this.told.push([tag, ...args]);
      emit.call(events, tag, ...(args as never));
    });
  }

  /** A player in the lobby. */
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

  /** The events of this moment on. */
  listen(): Told[] {
    this.told.length = 0;
    return this.told;
  }

  get names(): string[] {
    return this.told.map(([event]) => event);
  }

  /** What a computer player would do now; null when it is not the player's turn. */
  get advice(): Act | null {
    return adviceFor(this.net.server, this.uid);
  }

  /** Does it, by way of the client. */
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

  /** The connection is lost and comes back at once. */
  async reconnect(): Promise<void> {
    this.net.cut();
    await this.net.wait(mainSocket.reconnect());
    await this.net.run(STEP);
  }

  /** Lets time pass until this event, and plays along. */
  until(event: string): Promise<void> {
    return this.follow(event, () => {});
  }

  /** The same, with a look at each moment in which something was told. */
  async follow(event: string, look: () => void | Promise<void>): Promise<void> {
    const start = this.told.length;
    for (let passed = 0; passed < LONGEST_HAND; passed += STEP) {
      const heard = this.told.length;
      await this.net.run(STEP);
      if (this.told.length > heard) await look();
      if (this.names.includes(event, start)) return;
      this.act();
    }
    throw new Error(`no ${event}`);
  }
}
