import type { Visitor } from './visitor.ts';

/** Buttons that a player is offered during a hand, most urgent first. */
export const OFFERS = ['btn_out', 'canNotOut', 'normaldouble_node', 'Call', 'Snatch'];
/** Buttons at the end of a hand. */
const NEXT = ['btn_next', 'btn_goOther', '继续游戏'];

/** Plays a hand to its end, accepting every offer and playing what the game suggests. */
export async function playHand(visitor: Visitor): Promise<void> {
  for (;;) {
    const offer = await visitor.find(...NEXT, ...OFFERS);
    if (NEXT.includes(offer.what)) return visitor.photograph('result');
    if (offer.what === 'btn_out') {
      await visitor.tap('btn_prompt');
      await visitor.pass(0.25);
    }
    await visitor.tapAt(offer);
  }
}
