// A player who spends the evening in the built client, whatever happens to the connection, the page and the server.

import type { Page } from 'playwright-core';
import { Visitor } from '../../e2e/visitor.ts';
import type { Player } from '../../server/player.ts';
import type { GameServer } from '../../server/server.ts';
import { begin } from '../../server/tables/challenge.ts';
import type { Act } from '../../server/tables/hand.ts';
import { adviceFor, tableOf } from '../../server/tables/testing.ts';

/** What the player wants to do: a room by its game type, a round of the stamina challenge, the farm, or the friend room. */
export type Plan = number | 'stamina' | 'farm' | 'friends';

export const Place = { login: -1, lobby: 0, room: 1, farm: 7 } as const;
/** Buttons that lead on after a hand, and to the next one in a friend room. */
const ONWARD = ['btn_next', '继续游戏', 'btn_prepare', 'gameAgain_btn'];
const ENTER = 'btn_enter';
/** Other buttons of the result screen, and questions during a hand. */
const OFFERS = ['btn_replay', 'btn_func', 'btn_revive', 'btn_details'];
const QUESTIONS = ['btn_cancel', 'btn_sure', 'btn_buy'];
/** One step in this many: the player takes an offer, or votes to end the friends' series. */
const [CURIOUS, TIRED] = [3, 150];
/** Steps on the farm before the player goes back to the lobby. */
const STAY = 80;

/** Runs in the page: reads the money, the title and the hand that the player sees. */
function readPage() {
  const { user, rData, game, TabelState } = globalThis.apc ?? {};
  const seats = rData?.Seat ?? [];
  return {
    scene: game?.SCENE ?? -1,
    money: user ? [user.updateNewRich.coin, user.updateNewRich.diamond, user.updateNewRich.bloodCoin] : [],
    title: user ? [user.titleLevel, user.titlePrint] : [],
    isOver: rData?.isEndGame === true,
    state: TabelState?.getMainStatus() ?? 0,
    hand: [...(seats[0]?.handPoker.poker ?? [])].sort((a, b) => b - a),
    counts: seats.map(({ handPoker }) => handPoker.total),
    multiple: rData?.score.getMutiple() ?? 0,
  };
}

/** Runs in the page. */
function makeAct([act, tzz]: [Act, number]): void {
  const { socketSend, ownPlay, rData } = globalThis.apc;
  if (act.kind === 'bid') socketSend.callDZ(act.yes ? 0 : 1);
  else if (act.kind === 'double') socketSend.multiple(rData!.getSelfUserInfo()!.sid, act.level > 0 ? 1 : 0, 0);
  else if (act.kind === 'play') ownPlay.make(act.cards, tzz);
  else if (act.kind === 'giveUp') void socketSend.giveUp();
}

/** Runs in the page. */
function setOut(gameType: number | 'farm' | 'stamina'): void {
  const { RoomSystem, moduleDispatcher } = globalThis.apc;
  if (gameType === 'farm') void moduleDispatcher.toManor();
  else if (gameType === 'stamina') void RoomSystem.getIns().prepareToRoom({ gameType: 10, isPower: true });
  else void RoomSystem.getIns().prepareToRoom({ gameType });
}

export class Person {
  visitor!: Visitor;
  hands = 0;
  /** Until when the player's laptop is closed, in milliseconds since 1970; 0 while it is open. */
  sleepsUntil = 0;
  /** Whether the player takes offers at the table. A replay can take two minutes. */
  isCurious = true;
  /** The player's steps and outages, to find the cause of a fault. */
  readonly diary: string[] = [];
  private isAtEnd = false;
  private next = 0;
  private visits = 0;

  constructor(
    readonly name: string,
    private readonly program: readonly Plan[],
    private readonly open: () => Promise<Visitor>,
    private readonly server: () => GameServer,
    private readonly joinFriends: (person: Person) => Promise<void>,
    private readonly upTo: (most: number) => number,
  ) {}

  get page(): Page {
    return this.visitor.page;
  }

  get player(): Player {
    const server = this.server();
    const [uid] = server.accounts.find('profile', 'account', `developer ${this.name}`);
    if (!uid) throw new Error(`${this.name} has no account`);
    return server.player(uid);
  }

  async arrive(): Promise<void> {
    this.visitor = await this.open();
    await this.visitor.enter(this.name);
  }

  look(): Promise<ReturnType<typeof readPage>> {
    return this.page.evaluate(readPage);
  }

  /** One step of the evening. */
  async live(): Promise<void> {
    const { scene, isOver } = await this.look();
    if (scene === Place.room) await this.play(isOver);
    else if (scene === Place.lobby) await this.choose();
    else if (scene === Place.login) await this.tapIfThere(ENTER);
    else if (++this.visits % STAY === 0) await this.page.evaluate(() => void apc.manor!.exit());
  }

  private async play(isOver: boolean): Promise<void> {
    if (isOver && !this.isAtEnd) this.hands++;
    this.isAtEnd = isOver;
    if (await this.answers(isOver)) return;
    const { uid } = this.player;
    const advice = adviceFor(this.server(), uid);
    if (advice) {
      const tzz = advice.kind === 'play' ? (advice.tzz ?? this.valueOf(uid, advice.cards)) : 0;
      return this.page.evaluate(makeAct, [advice, tzz] as [Act, number]);
    }
    const table = tableOf(this.server(), uid);
    if (table?.state.phase !== 'hand' && !table?.isWaiting(this.player)) await this.tapIfThere(...ONWARD);
  }

  /** Answers what the table offers or asks. Returns whether there was something to answer. */
  private async answers(isOver: boolean): Promise<boolean> {
    if (!this.isCurious && isOver) return false;
    const wanted = isOver ? OFFERS : QUESTIONS;
    const one = wanted[this.upTo(wanted.length)]!;
    const place = this.upTo(CURIOUS) === 0 ? await this.visitor.glance(one) : null;
    if (place && place.what === one) {
      this.diary.push(`taps ${one}`);
      await this.visitor.tapAt(place);
      return true;
    }
    if (this.isCurious && this.program[0] === 'friends' && this.upTo(TIRED) === 0) {
      this.diary.push('wants to end the series');
      await this.tapIfThere('btn_dissolve');
    }
    return false;
  }

  private valueOf(uid: number, cards: number[]): number {
    const { rules, state } = tableOf(this.server(), uid)!.hand!;
    return cards.length === 0 ? 0 : rules.getFeature([...cards], Math.floor((state.toBeat?.tzz ?? 0) / 1_000_000));
  }

  private async tapIfThere(...what: string[]): Promise<void> {
    const place = await this.visitor.glance(...what);
    if (place) await this.visitor.tapAt(place);
  }

  private async choose(): Promise<void> {
    const inTheWay = await this.visitor.glance();
    if (inTheWay) return this.visitor.tapAt(inTheWay);
    const plan = this.program[this.next++ % this.program.length]!;
    this.diary.push(`sets out for ${plan}`);
    if (plan === 'friends') return this.joinFriends(this);
    if (plan === 'stamina') this.server().run(() => this.player.data('challenge').round ?? begin(this.player));
    await this.page.evaluate(setOut, plan);
  }
}
