type Offset = readonly [x: number, y: number];

/** Position of a card face on cards in the hand, played cards and small cards. */
export interface PokerFacePlace {
  /** Added to x in the hand while it has one of these numbers of cards. */
  offset: number;
  handLen: readonly number[];
  pos: Offset;
  outPokerPos: Offset;
  seePokerPos: Offset;
}

const span = (from: number, to: number): number[] => Array.from({ length: from - to + 1 }, (_, i) => from - i);

/** By skin id. */
export const POKER_FACES: Readonly<Record<number, PokerFacePlace>> = {
  0: { offset: 0, handLen: [], pos: [0, 0], outPokerPos: [0, 0], seePokerPos: [0, 0] },
  6000: { offset: -10, handLen: span(20, 17), pos: [0, 0], outPokerPos: [7, -11], seePokerPos: [5, -6] },
  6001: { offset: -8, handLen: span(20, 2), pos: [-10, 0], outPokerPos: [4, -11], seePokerPos: [5, -6] },
};
