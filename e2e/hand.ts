import type { Visitor } from './visitor.ts';

/** What a player is offered in a hand, most urgent first. */
export const OFFERS = ['btn_out', 'canNotOut', 'normaldouble_node', 'Call', 'Snatch'];
/** The end of a hand. */
const NEXT = ['btn_next', 'btn_goOther', '继续游戏'];

/** Takes every offer, and plays what the game suggests. */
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
