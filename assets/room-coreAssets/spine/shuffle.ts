import { SkeletonData, type SkeletonClip } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const CARDS = Array.from({ length: 12 }, (_, i) => i);
const back = { back: { frame: R.common.poker.Poker.play_poker_back } };

/** The second at which a card falls back into the pack. */
const landsAt = (card: number, round: number): number => round * 1.1 + 0.6 + card * 0.03;

/** The movement of a card: half of the pack goes to each side, and the halves fall into each other twice. */
function course(card: number): NonNullable<SkeletonClip['slots']>[string] {
  const side = card % 2 ? 1 : -1;
  const wait = card * 0.03;
  const rest = { x: 0, y: card * 1.5 };
  return {
    opacity: [[0, 0], [0.15, 255], [2.2, 255], [2.4, 0]], // prettier-ignore
    x: [0, 1].flatMap((round) => [
      [round * 1.1 + 0.1, rest.x],
      [round * 1.1 + 0.35, side * 130, 'quadOut'],
      [round * 1.1 + 0.4 + wait, side * 130],
      [landsAt(card, round), rest.x, 'quadIn'],
    ]),
    y: [0, 1].flatMap((round) => [
      [round * 1.1 + 0.4 + wait, rest.y],
      [round * 1.1 + 0.5 + wait, rest.y + 46, 'quadOut'],
      [landsAt(card, round), rest.y, 'quadIn'],
    ]),
    angle: [0, 1].flatMap((round) => [
      [round * 1.1 + 0.1, 0],
      [round * 1.1 + 0.35, side * -14, 'quadOut'],
      [round * 1.1 + 0.4 + wait, side * -14],
      [landsAt(card, round), 0, 'quadIn'],
    ]),
  };
}

/** The animation of shuffling the pack. */
export default SkeletonData.of({
  slots: CARDS.map((card) => ({ name: `card_${card}`, show: 'back', opacity: 0 })),
  attachments: Object.fromEntries(CARDS.map((card) => [`card_${card}`, back])),
  animations: {
    qiepai: {
      duration: 2.4,
      slots: Object.fromEntries(CARDS.map((card) => [`card_${card}`, course(card)])),
      events: [0, 1].flatMap((round) =>
        CARDS.filter((card) => card % 3 === 0).map((card) => [landsAt(card, round), 'fall']),
      ),
    },
  },
});
