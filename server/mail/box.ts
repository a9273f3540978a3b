// The mailbox: mails from the game to its players. Any module can send one.

import type { Item } from '#protocol/webApi.ts';
import { DAY_MS } from '../clock.ts';
import { award, type Good, summed } from '../goods.ts';
import type { Player } from '../player.ts';

export interface Letter {
  id: number;
  title: string;
  text: string;
  /** Milliseconds since 1970. */
  time: number;
  /** Sent while the player was offline. Its days of storage begin at the next login. */
  waits?: true;
  read: boolean;
  claimed: boolean;
  goods: Item[];
}

declare global {
  interface AccountSections {
    mail: {
      /** The newest mail's number. */
      last: number;
      letters: Letter[];
      /** Keys of the mails to all players that this player has received. */
      got: string[];
    };
  }
}

const KEPT_MS = 30 * DAY_MS;
const MAX_LETTERS = 100;

export interface Writing extends Pick<Letter, 'title' | 'text'> {
  goods?: Item[];
  /** The goods belong to the player already, so the mail waits until the next login, however late that is. */
  isHis?: true;
}

/** The stored letters, newest first. Expired ones are deleted. */
export function lettersOf(player: Player): Letter[] {
  const mail = player.data('mail');
  const oldest = player.server.clock.now() - KEPT_MS;
  const isOver = ({ time, waits }: Letter): boolean => !waits && time <= oldest;
  if (mail.letters.some(isOver)) mail.letters = mail.letters.filter((letter) => !isOver(letter));
  return mail.letters;
}

/** Starts the days of storage for mails that came while the player was offline. */
export function handOver(player: Player): void {
  const time = player.server.clock.now();
  for (const letter of lettersOf(player)) {
    if (letter.waits) letter.time = time;
    delete letter.waits;
  }
}

const holdsGift = ({ claimed, goods }: Letter): boolean => !claimed && goods.length > 0;

/** Whether there is something to read or to claim. */
export const isPending = (letter: Letter): boolean => !letter.read || holdsGift(letter);

export const hasNews = (player: Player): 0 | 1 => (lettersOf(player).some(isPending) ? 1 : 0);

/** Adds a letter without a notice, for a player who will open the mailbox anyway. */
export function putMail(player: Player, { title, text, goods = [], isHis }: Writing): void {
  const mail = player.data('mail');
  const { server } = player;
  const letter: Letter = {
    id: ++mail.last,
    title,
    text,
    time: server.clock.now(),
    ...(isHis && !server.connectionOf(player.uid) && { waits: true }),
    read: false,
    claimed: false,
    goods,
  };
  mail.letters = [letter, ...lettersOf(player)];
  if (mail.letters.length > MAX_LETTERS) makeRoom(player);
}

/**
 * Deletes one letter: the oldest without anything to do, otherwise the oldest without goods. If all have goods, the oldest
 * one's are granted.
 */
function makeRoom(player: Player): void {
  const mail = player.data('mail');
  const { letters } = mail;
  const isDone = (one: Letter): boolean => !isPending(one);
  const spare = letters.findLast(isDone) ?? letters.findLast((one) => !holdsGift(one)) ?? letters.at(-1)!;
  mail.letters = letters.filter((one) => one !== spare);
  if (holdsGift(spare)) award(player, spare.goods);
}

export function sendMail(player: Player, writing: Writing): void {
  putMail(player, writing);
  player.push('common', 'S2C_EMAIL_NOTICE', { count: 1 });
}

/** Sends earned but unclaimed goods by mail. `why` starts the mail's text. */
export function sendRest(player: Player, title: string, why: string, goods: readonly Good[]): void {
  const text = `${why}，我们已为您保管好，请查收！`;
  if (goods.length > 0) sendMail(player, { title, text, goods: summed(goods), isHis: true });
}
