// What a running hand has taken from a player so far. It is stored in the account until the hand is over, so that everything
// is refunded if the server stops during the hand.

import { award } from '../goods.ts';
import { sendMail } from '../mail/box.ts';
import { LOST_HAND } from '../mail/bulletins.ts';
import type { Player } from '../player.ts';
import { give, take, type Money } from '../purse.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    running: {
      isOn: boolean;
      /** Money won or paid. */
      money: Money;
      change: number;
      /** Used pieces. */
      props: number[];
    };
  }
}

export function noteHand(player: Player, money: Money): void {
  giveBack(player);
  Object.assign(player.data('running'), { isOn: true, money, change: 0, props: [] });
}

export function noteChange(player: Player, by: number): void {
  player.data('running').change += by;
}

export function forgetHand(player: Player): void {
  player.data('running').isOn = false;
}

/** Refunds the props of a hand that other players have ended. Does nothing without one. */
export function giveBackProps(player: Player): void {
  const { isOn, props } = player.data('running');
  if (!isOn) return;
  forgetHand(player);
  award(
    player,
    props.map((id) => ({ id, num: 1 })),
  );
}

/** Refunds everything that a broken-off hand has taken. Does nothing without one. */
export function giveBack(player: Player): void {
  const { isOn, money, change } = player.data('running');
  if (!isOn) return;
  giveBackProps(player);
  if (change < 0) give(player, { [money]: -change });
  else take(player, { [money]: Math.min(change, player.data('purse')[money]) });
  sendMail(player, LOST_HAND);
}

export const running: Module = (server) => {
  server.keep('running', () => ({ isOn: false, money: 'beans', change: 0, props: [] }));
};
