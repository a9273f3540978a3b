type Offset = readonly [x: number, y: number];

/** Where the picture of a card face sits on hand cards, played cards and small open cards. */
export interface PokerFacePlace {
  /** Added to x on a hand card while the hand holds one of the counts. */
  offset: number;
  handLen: readonly number[];
  pos: Offset;
  outPokerPos: Offset;
  seePokerPos: Offset;
}

const span = (from: number, to: number): number[] => Array.from({ length: from - to + 1 }, (_, i) => from - i);

/** By skin. */
export const POKER_FACES: Readonly<Record<number, PokerFacePlace>> = {
  0: { offset: 0, handLen: [], pos: [0, 0], outPokerPos: [0, 0], seePokerPos: [0, 0] },
  6000: { offset: -10, handLen: span(20, 17), pos: [0, 0], outPokerPos: [7, -11], seePokerPos: [5, -6] },
  6001: { offset: -8, handLen: span(20, 2), pos: [-10, 0], outPokerPos: [4, -11], seePokerPos: [5, -6] },
};
