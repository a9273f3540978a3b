// The messages about the end of a hand. They are stored as plain data in the account and sent with the current state, as the
// table may be gone by then, or the server restarted.

import { gameOf } from '#protocol/games.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { luckyBoxInfo } from '../extras/luckyBox.ts';
import { handsToBox } from '../extras/playGift.ts';
import type { Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { quickRooms } from '../rooms.ts';
import { type GradeEnd, gradeOnResult, tellTitle, type TitleEnd } from './career.ts';
import { type RoundEnd, tellRoundEnd } from './challenge.ts';
import { offerOnResult, tellOffers } from './offers.ts';

/** A message as stored in the account. */
export type Written = readonly [name: string, frame: string];

export const write = ({ name, frame }: Outgoing): Written => [name, Buffer.from(frame).toString('base64')];
export const read = ([name, frame]: Written): Outgoing => ({ name, frame: Buffer.from(frame, 'base64') });

export interface Result {
  pattern: number;
  /** Fields of the message that ends the hand. */
  fields: MessageFields<'happy', 'S2C_END_HAPPY_GAME'>;
  replay: Written;
  /** A prop won by a hero; 0 for none. */
  prop: number;
  title: TitleEnd | null;
  /** The stamina challenge. */
  round: RoundEnd | null;
  grade: GradeEnd | null;
}

/** Sends the result in the order that the client needs. It changes nothing, so it can be repeated. */
export function tellResult(player: Player, { pattern, fields, replay, prop, title, round, grade }: Result): void {
  const [family, name] = gameOf(pattern).end;
  if (prop) player.push('happy', 'S2C_END_HAPPY_SKILL_REWARDS', { rewards: [{ id: prop, cnt: 1 }] });
  player.send(read(replay));
  if (title) tellTitle(player, title);
  if (round) tellRoundEnd(player, round);
  tellOffers(player);
  player.push('common', 'S2C_PUSH_LUCKY_BOX_DAY_COUNT', luckyBoxInfo(player));
  player.push('common', 'S2C_QUICK_ALL_INFO', quickRooms(player));
  const now = { ...fields, ...offerOnResult(player), ...(grade && gradeOnResult(player, grade)) };
  player.push(family as 'happy', name as 'S2C_END_HAPPY_GAME', now);
  // The hand that was just played counts, unless a box is already waiting.
  const toBox = handsToBox(player);
  player.push('common', 'S2C_PUSH_EXTRA_ADD', { count: toBox && toBox + 1 });
}
