import type { Element } from '#engine';
import type { Children } from './place.ts';
import { Picture } from './surfaces.tsx';

interface CardPlan {
  readonly w: number;
  readonly h: number;
  /** Boxes of the card's parts: x, y, width and height, from the middle of the card. */
  readonly figure: Box;
  readonly suit: Box;
  readonly bigSuit: Box;
  readonly jokerSide: Box;
  readonly jokerFace: Box;
  /** Size of the landlord's mark in the upper right corner. */
  readonly tag: number;
}
type Box = readonly [x: number, y: number, w: number, h: number];

/** Sizes of cards: in the hand, played on the table, and small. */
export const CARD = {
  hand: {
    w: 140,
    h: 190,
    figure: [-45, 58.5, 40, 55.2],
    suit: [-45, 19.5, 29, 29],
    bigSuit: [35, -53, 56, 56],
    jokerSide: [-45, 39, 40, 94],
    jokerFace: [34.5, -43, 63, 63],
    tag: 66,
  },
  play: {
    w: 92,
    h: 124,
    figure: [-27.5, 34.5, 31, 43.2],
    suit: [-27.5, 5.5, 21, 21],
    bigSuit: [19, -34, 38, 38],
    jokerSide: [-27.5, 20.5, 31, 71],
    jokerFace: [18.5, -27, 42.5, 42.5],
    tag: 43,
  },
  mini: {
    w: 64,
    h: 86,
    figure: [-17, 22, 27, 36],
    suit: [-17, -1.5, 17, 17],
    bigSuit: [12, -22, 28, 28],
    jokerSide: [-17, 11.5, 27, 57],
    jokerFace: [11.5, -16.5, 31, 31],
    tag: 30,
  },
} as const satisfies Record<string, CardPlan>;
export type CardKind = keyof typeof CARD;

/** The nodes that a card view fills. Further marks are passed as children and drawn below the landlord's mark. */
export const CardParts = ({ kind, children }: { kind: CardKind; children?: Children }): Element => {
  const plan: CardPlan = CARD[kind];
  const part = (name: string, [x, y, w, h]: Box, active = true): Element => (
    <Picture name={name} x={x} y={y} w={w} h={h} active={active} />
  );
  return (
    <>
      {part('bg', [0, 0, plan.w, plan.h])}
      {part('nd_pokerface', [0, 0, plan.w, plan.h], false)}
      {part('figure', plan.figure)}
      {part('nd_patternSm', plan.suit)}
      {part('pattern', plan.bigSuit)}
      {part('joker', plan.jokerFace, false)}
      {part('nd_joker_z', plan.jokerSide, false)}
      {part('nd_joker_m', plan.jokerFace, false)}
      {children}
      {part('nd_landlordTag', [(plan.w - plan.tag) / 2 - 1, (plan.h - plan.tag) / 2 - 0.5, plan.tag, plan.tag], false)}
    </>
  );
};
