// Chat at the table: phrases, recordings and thrown props, with a rate limit. Bots answer now and then.

import type { Message, MessageFields } from '#protocol/messages.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { membershipOf } from '../calls/membership.ts';
import { rowsOf } from '../configs.ts';
import { EXPRESSIONS, expressionPrice, hasHero, PACKS } from '../heroes.ts';
import { say, type Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { take } from '../purse.ts';
import { SAYINGS } from '../settings.ts';
import type { Seat } from './hand.ts';
import { nameAt, seatRecord } from './sitters.ts';
import type { Table } from './table.ts';

type Talk = Message<'nuvocom', 'C2S_CHAT'>;
type Msg = NonNullable<MessageFields<'nuvocom', 'S2C_CHAT'>['msg']>;

const ROOM = 2;
/** Allowed kinds of messages besides expressions. Others are dropped, as they could contain any text. */
const ALLOWED_KINDS: readonly number[] = [ChatKind.Phrase, ChatKind.Voice, ChatKind.Prop];
const Refusal = { beans: 1, diamonds: 2, tooMuch: 4 } as const;
const MAX_TEXT_LENGTH = 300;
/** Least milliseconds between two messages of a player. */
const MESSAGE_EVERY_MS = 700;

/** Phrases that bots use, by their index. */
const ANSWERS = [0, 3, 6, 7] as const;
const HURRY = 2;

type Prop = ReturnType<typeof rowsOf<'cfg_emoji'>>[number];

const BEANS = 1;
/** The least price of a throw in beans, for rooms with a low base score. */
const MIN_PRICE = 50;
/** The client's mark for a volley, and how many throws it costs. */
const VOLLEY = '1';
const VOLLEY_THROWS = 10;
/** How many throws a volley counts for in the rate limit. */
const VOLLEY_WEIGHT = 5;
/** The price of volleys that are sold for diamonds. */
const VOLLEY_DIAMONDS = 5;

/** Members throw for free. Some props are only for members. */
const isFreeFor = (player: Player, { freeLevel }: Prop): boolean =>
  freeLevel > 0 && membershipOf(player).vlevel + 1 >= freeLevel;
const isOpenTo = (player: Player, { unlock }: Prop): boolean =>
  unlock >= 0 && membershipOf(player).vlevel + 1 >= unlock;

const isVolley = ({ icon }: Prop): boolean => icon[0] === VOLLEY;

const propPrice = (table: Table, prop: Prop): number => {
  if (prop.payType !== BEANS) return VOLLEY_DIAMONDS;
  return Math.max(table.room.bet, MIN_PRICE) * (isVolley(prop) ? VOLLEY_THROWS : 1);
};
export const propPrices = (table: Table): MessageFields<'common', 'S2C_EMOTICON_INFO'> => ({
  eInfo: rowsOf('cfg_emoji').map((prop) => ({ type: prop.type, price: propPrice(table, prop) })),
});

function speak(table: Table, seat: Seat, msg: Msg, destUid?: number | null): void {
  table.tellAll('nuvocom', 'S2C_CHAT', {
    type: ROOM,
    msg,
    srcUid: table.state.sitters[seat]!.uid,
    destUid,
    name: nameAt(table, seat),
    sex: seatRecord(table, seat).sex,
  });
}

/** Passes on a player's message. Returns a refusal for the sender, if any. */
export function talk(table: Table, player: Player, { type, msg, destUid }: Talk): Outgoing | void {
  const refuse = (errCode: number): Outgoing => say('nuvocom', 'S2C_CHAT', { errCode, type, msg, srcUid: player.uid });
  const now = player.server.clock.now();
  if (!msg || (msg.type <= ChatKind.Expression && !ALLOWED_KINDS.includes(msg.type))) return;
  if (msg.text.length > MAX_TEXT_LENGTH || now - (table.spokenAt.get(player.uid) ?? 0) < MESSAGE_EVERY_MS) return;
  const pace = msg.type === ChatKind.Prop ? table.throws : table.words;
  if (!pace.mayGoOn(player.uid)) return refuse(Refusal.tooMuch);
  if (msg.type > ChatKind.Expression) {
    if (!PACKS.includes(msg.type) || msg.index < 1 || msg.index > EXPRESSIONS) return;
    const isPaid = hasHero(player, msg.type) || take(player, expressionPrice);
    if (!isPaid) return refuse(Refusal.diamonds);
  }
  if (msg.type === ChatKind.Prop) {
    const prop = rowsOf('cfg_emoji').find((row) => row.type === msg.index);
    if (!prop || !isOpenTo(player, prop) || destUid === player.uid || table.seatOf(destUid ?? 0) < 0) return;
    const price = isFreeFor(player, prop) ? 0 : propPrice(table, prop);
    if (prop.payType === BEANS && !table.charge(player, price)) return refuse(Refusal.beans);
    if (prop.payType !== BEANS && !take(player, { diamonds: price })) return refuse(Refusal.diamonds);
    for (let more = isVolley(prop) ? VOLLEY_WEIGHT - 1 : 0; more > 0; more--) pace.count(player.uid);
  }
  if (msg.type === ChatKind.Phrase) {
    if (!SAYINGS[msg.index]) return;
    // Replaces the text by the server's own, as the client could send any.
    msg.text = phrase(msg.index).text!;
  }
  if (msg.type === ChatKind.Voice) {
    const text = table.hasVoices && recording(player, msg.text);
    if (!text) return;
    msg.text = text;
  }
  table.spokenAt.set(player.uid, now);
  pace.count(player.uid);
  speak(table, table.seatOf(player.uid), msg, destUid);
  answer(table, player, msg, destUid);
}

/** Bots throw props back, and sometimes answer a phrase. */
function answer(table: Table, player: Player, msg: Msg, destUid: number | null): void {
  const bots = table.state.sitters.flatMap((sitter, seat) => (sitter?.persona ? [seat] : []));
  const hit = bots.find((seat) => table.state.sitters[seat]!.uid === destUid);
  if (msg.type === ChatKind.Prop && hit !== undefined && table.chance(3) > 0) {
    sayLater(table, hit, { ...msg, count: 1 }, player.uid);
  } else if (msg.type === ChatKind.Phrase && bots.length > 0 && table.chance(3) === 0) {
    sayLater(table, bots[table.chance(bots.length)]!, phrase(ANSWERS[table.chance(ANSWERS.length)]!));
  }
}

/** The address of a recording in a form that the other players can open. It must be on this server. */
function recording({ server, uid }: Player, address: string): string | undefined {
  const host = server.connectionOf(uid)?.host;
  const [, scheme, file] = /^(https?):\/\/(.*)$/.exec(address) ?? [];
  return host && file?.startsWith(`${host}/`) ? `${scheme}://${server.site}${file.slice(host.length)}` : undefined;
}

const phrase = (index: number): Msg => ({ type: ChatKind.Phrase, text: SAYINGS[index]![0], index });

function sayLater(table: Table, seat: Seat, msg: Msg, destUid?: number): void {
  const { uid } = table.state.sitters[seat]!;
  table.server.after(1_200 + table.chance(2_000), () => {
    if (table.state.sitters[seat]?.uid === uid) speak(table, seat, msg, destUid);
  });
}

/** Sometimes lets a bot complain about a slow player. */
export function hurry(table: Table, seat: Seat): void {
  const next = table.state.sitters.findIndex((sitter, other) => sitter?.persona && other !== seat);
  if (next >= 0 && table.chance(4) === 0) speak(table, next, phrase(HURRY));
}
