// The animation of a hero's greeting. That of the cards leads, and its events start the others. Positions are relative to
// the middle of the band.

import { type Attachment, type Key, type SkeletonClip, SkeletonData, type Slot } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { Poker } = R.common.poker;
const art = R['room-coreAssets'].texture.greeting;
const fx = R['room-coreAssets'].texture.effect;

/**
 * Taken from the engine's own type, so that it follows any change there.
 */
type Frame = Attachment['frame'];
/**
 * A clip may leave out `slots`, hence `NonNullable`. `Keys[string]` is the set of tracks of one
 * slot.
 */
type Keys = NonNullable<SkeletonClip['slots']>;

/** Slots that show one picture each, under its own name. */
const pictures = (all: Readonly<Record<string, Frame>>): Record<string, Record<string, Attachment>> =>
  Object.fromEntries(Object.entries(all).map(([name, frame]) => [name, { [name]: { frame } }]));
/**
 * Partner of `pictures`: the slot shows the attachment that has its own name, which is just how
 * `pictures` files them. `rest` is spread last and so can override even `show`.
 */
const slots = (names: readonly string[], rest: Partial<Slot> = {}): Slot[] =>
  names.map((name) => ({ name, show: name, ...rest }));
/**
 * Lets a word slam down. With `stamp(3, 1)` the scale falls from 3 to 0.88 at 0.1, springs to 1.06
 * at 0.17 and rests at 1 from 0.24. The word is opaque by 0.08, just before it lands. Callers add
 * `show` and, where needed, `y`.
 */
const stamp = (from: number, to: number): Pick<Keys[string], 'scaleX' | 'scaleY' | 'opacity'> => {
  const scale: Key[] = [
    [0, from, 'quadIn'],
    [0.1, to * 0.88, 'quadOut'],
    [0.17, to * 1.06],
    [0.24, to],
  ];
  // Both axes share one array, so a change made to one of them in place would reach the other too.
  return { scaleX: scale, scaleY: scale, opacity: [[0, 0], [0.08, 255]] }; // prettier-ignore
};

// Factors that are shown on cards and words

const FACTORS = [2, 4, 8, 16, 32, 64] as const;
/**
 * Three pictures for each figure from 3 to 15, 39 in all. Jokers are missing because their
 * pictures have other names, see `JOKERS`. `as const` keeps the figures as literal types, from
 * which the keys of `Poker` are built.
 */
const faces = Object.fromEntries(
  ([3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15] as const).flatMap((figure): [string, Frame][] => [
    [`poker_view_${figure}`, Poker[`poker_view_${figure}`]],
    [`poker_view_${figure}.1`, Poker[`poker_view_${figure}.1`]],
    [`poker_view_${figure}.2`, Poker[`poker_view_${figure}.2`]],
  ]),
);
/**
 * Everything is keyed by the name of its slot. For the suits that differs from the name of the
 * picture: `poker_view_g1` shows `poker_view_g1_big`.
 */
const store = {
  ...faces,
  ...Object.fromEntries(
    ([1, 2, 3, 4, 5] as const).map((suit) => [`poker_view_g${suit}`, Poker[`poker_view_g${suit}_big`]]),
  ),
  ...Object.fromEntries(FACTORS.map((factor) => [`text_x${factor}`, art[`text_x${factor}`]])),
};

/**
 * A store of pictures without any clip. Slot, attachment and key of `store` have the same name, so
 * `text_x8` leads straight to its picture.
 */
export const wardrobe = SkeletonData.of({
  slots: slots(Object.keys(store)),
  attachments: pictures(store),
  animations: {},
});

/** Shows the flying factor. */
export const flier = SkeletonData.of({ slots: [{ name: 'text' }], attachments: {}, animations: {} });

// Cards

const SUITS = ['poker_blur', 'poker_blur2', 'eff_blur', 'eff_blur2'] as const;
/**
 * These numbers are part of both slot names and picture names: 16 gives `joker_16`, with
 * `poker_view_16_z` at its side and `poker_view_16_m` as its face.
 */
const JOKERS = [16, 17] as const;

/** A card flies up from the player into a fan of `count`. */
function fly(index: number, count: number, size: number): Keys[string] {
  // Distance from the middle of the fan, in cards: -1.5, -0.5, 0.5, 1.5 for four cards and -0.5,
  // 0.5 for two.
  const side = index - (count - 1) / 2;
  // Cards start one after the other. The last of four starts at 0.105 and has its size at 0.385,
  // before the common key at 0.42. A sixth card (index 5) would settle at 0.455 and put the keys
  // of `scale` out of order.
  const start = index * 0.035;
  // The outer cards lie lower, which makes the arc: four cards rest at x -106, -22, 62, 146 and y
  // 23.5, 30.5, 30.5, 23.5.
  const rest = { x: 20 + side * 84, y: 34 - Math.abs(side) * 7 };
  // The first three keys count from the card's own start. The last three are fixed times, so that
  // all cards swell together at 0.48.
  const scale: Key[] = [
    [start, size * 0.5, 'quadOut'],
    [start + 0.2, size * 1.12],
    [start + 0.28, size],
    [0.42, size],
    [0.48, size * 1.1],
    [0.6, size],
  ];
  // Each card rises from y -190, overshoots a little through `backOut` and turns until it leans
  // outwards: four cards end at angles 12, 4, -4 and -12.
  return {
    opacity: [[start, 0], [start + 0.06, 255]], // prettier-ignore
    x: [[start, 0, 'quadOut'], [start + 0.2, rest.x]], // prettier-ignore
    y: [[start, -190, 'backOut'], [start + 0.24, rest.y]], // prettier-ignore
    angle: [[start, 200 - index * 30, 'quadOut'], [start + 0.22, side * -8]], // prettier-ignore
    scaleX: scale,
    scaleY: scale,
  };
}

/**
 * Slots, attachments and tracks of the petals are all built from this list, so its length is the
 * one place to change their number.
 */
const PETALS = Array.from({ length: 14 }, (_, i) => i);
const petal = (i: number): Keys[string] => {
  // Spreads the petals over the band, from -470 for the first to 466 for the last.
  const x = -470 + i * 72;
  // Five different delays, up to 0.48. A petal lives for 1.4, so the latest is gone at 1.88,
  // within the 2 seconds of the clip; a delay above 0.6 would be cut off.
  const start = (i % 5) * 0.12;
  // The remainders of `i` vary the fall without chance, so it looks the same on each run: odd
  // petals drift 90 to the right, even ones 60 to the left, from three heights down to -120.
  return {
    opacity: [[start, 0], [start + 0.1, 255], [start + 1.1, 255], [start + 1.4, 0]], // prettier-ignore
    x: [[start, x], [start + 1.4, x + (i % 2 ? 90 : -60)]], // prettier-ignore
    y: [[start, 170 - (i % 3) * 30], [start + 1.4, -120]], // prettier-ignore
    angle: [[start, i * 50], [start + 1.4, i * 50 + 300]], // prettier-ignore
  };
};

/**
 * The times are tuned to the other clips. The last of four cards reaches its place at 0.345, just
 * before `text`. If the words start at `text`, their factor vanishes 0.28 later, at 0.66, which is
 * the time of `beishu`.
 */
const events = [
  [0.04, 'beijing'],
  [0.08, 'juese'],
  [0.38, 'text'],
  [0.66, 'beishu'],
  [0.86, 'beishuguang'],
] as const;

/**
 * One skeleton serves all three greetings. Cards, jokers and petals start at opacity 0, and a clip
 * reveals only those it has tracks for. The parts of a card hang on its background by `parent`, so
 * `fly` has to move the background alone. Jokers bring their pictures along, while the slots for
 * figure and suit of the four cards have none here and must be given them from outside.
 */
export const cards = SkeletonData.of({
  slots: [
    ...SUITS.flatMap((suit, i): Slot[] => [
      { name: `card_${i + 1}`, show: 'bg', opacity: 0 },
      { name: `poker_view_3.${i + 1}`, parent: `card_${i + 1}`, x: -43, y: 56 },
      { name: suit, parent: `card_${i + 1}`, x: 18, y: -34, scaleX: 1.25, scaleY: 1.25 },
    ]),
    ...JOKERS.flatMap((joker): Slot[] => [
      { name: `joker_${joker}`, show: 'bg', opacity: 0 },
      { name: `side_${joker}`, show: 'side', parent: `joker_${joker}`, x: -45, y: 39 },
      { name: `face_${joker}`, show: 'face', parent: `joker_${joker}`, x: 22, y: -32, scaleX: 1.3, scaleY: 1.3 },
    ]),
    ...PETALS.map((i) => ({ name: `petal_${i}`, show: 'petal', opacity: 0, scaleX: 1.5, scaleY: 1.5 })),
  ],
  attachments: {
    ...Object.fromEntries([1, 2, 3, 4].map((card) => [`card_${card}`, { bg: { frame: Poker.poker_view_bg } }])),
    ...Object.fromEntries(
      JOKERS.flatMap((joker) => [
        [`joker_${joker}`, { bg: { frame: Poker.poker_view_bg } }],
        [`side_${joker}`, { side: { frame: Poker[`poker_view_${joker}_z`] } }],
        [`face_${joker}`, { face: { frame: Poker[`poker_view_${joker}_m`] } }],
      ]),
    ),
    ...Object.fromEntries(
      PETALS.map((i) => [`petal_${i}`, { petal: { frame: [fx.fx_petal_1, fx.fx_petal_2, fx.fx_petal_3][i % 3]! } }]),
    ),
  },
  animations: {
    hero_zhadan_01: {
      duration: 2,
      events,
      slots: Object.fromEntries(SUITS.map((_, i) => [`card_${i + 1}`, fly(i, 4, 0.64)])),
    },
    hero_wangzha_01: {
      duration: 2,
      events,
      slots: Object.fromEntries(JOKERS.map((joker, i) => [`joker_${joker}`, fly(i, 2, 0.8)])),
    },
    hero_chuntian_01: {
      duration: 2,
      events,
      slots: Object.fromEntries(PETALS.map((i) => [`petal_${i}`, petal(i)])),
    },
  },
});

// The hero

const leap: SkeletonClip = {
  duration: 2,
  slots: {
    role: {
      x: [[0, -780, 'quadOut'], [0.2, -252], [0.3, -284], [2, -262]], // prettier-ignore
      y: [[0, 66], [0.2, 42, 'quadOut'], [0.3, 42], [0.36, 76, 'quadIn'], [0.46, 42]], // prettier-ignore
      angle: [[0, -16], [0.2, -10], [0.3, 5], [0.46, 0], [0.8, 3], [1.2, -3], [1.6, 3], [2, 0]], // prettier-ignore
      scaleX: [[0, 0.72], [0.2, 0.72], [0.24, 0.8], [0.32, 0.7], [0.36, 0.76], [0.46, 0.72]], // prettier-ignore
      scaleY: [[0, 0.72], [0.2, 0.72], [0.24, 0.62], [0.32, 0.76], [0.36, 0.78], [0.46, 0.72]], // prettier-ignore
    },
  },
};

/**
 * The three greetings share one leap but keep a name each. In all skeletons here the middle of a
 * clip's name is the greeting and the number is the part: 01 cards, 02 hero, 03 words, 04 glow, 05
 * background. The slot `role` has no picture here; it must be supplied.
 */
export const hero = SkeletonData.of({
  slots: [{ name: 'role' }],
  attachments: {},
  animations: { hero_zhadan_02: leap, hero_wangzha_02: leap, hero_chuntian_02: leap },
});

// The words

const BLASTS = {
  bomb: [fx.fx_blast_1, fx.fx_blast_2, fx.fx_blast_3, fx.fx_blast_4, fx.fx_blast_5, fx.fx_blast_6],
  royal: [fx.fx_royal_1, fx.fx_royal_2, fx.fx_royal_3, fx.fx_royal_4, fx.fx_royal_5, fx.fx_royal_6],
} as const;
/**
 * Plays six pictures as a film, one every 0.07 from 0.07 to 0.42, and clears the slot at 0.5. Two
 * opacity keys at the same time make it appear at once, without a fade. The names `bomb_0` and so
 * on must match the attachments of `blast` in `words`. An eighth picture would come at 0.56, after
 * the clearing key.
 */
const film = (kind: keyof typeof BLASTS): Keys[string] => ({
  opacity: [[0.07, 0], [0.07, 255]], // prettier-ignore
  show: [...BLASTS[kind].map((_, i) => [0.07 + i * 0.07, `${kind}_${i}`] as const), [0.5, null]],
});
/** The factor appears where it starts to fly. */
const factor = (x: number, y: number): Keys[string] => ({
  x: [[0, x]],
  y: [[0, y]],
  opacity: [[0.1, 0], [0.12, 255]], // prettier-ignore
  scaleX: [[0.1, 0.2, 'backOut'], [0.22, 1.4]], // prettier-ignore
  scaleY: [[0.1, 0.2, 'backOut'], [0.22, 1.4]], // prettier-ignore
  show: [[0.28, null]],
});

/**
 * `blast` comes first, so that it lies behind the word. The clip of `chuntian` has no track for it
 * and leaves it at opacity 0; its word stands higher instead, at y 54. `text_xbeishu` has no
 * picture here, because the factor differs from hand to hand.
 */
export const words = SkeletonData.of({
  slots: [
    { name: 'blast', opacity: 0, x: 20, y: 10 },
    { name: 'word', opacity: 0, x: 20, y: -36 },
    { name: 'text_xbeishu', opacity: 0 },
  ],
  attachments: {
    blast: Object.fromEntries(
      Object.entries(BLASTS).flatMap(([kind, frames]) =>
        frames.map((frame, i) => [`${kind}_${i}`, { frame, scale: kind === 'royal' ? 1.4 : 1 }]),
      ),
    ),
    word: {
      zhadan: { frame: art.text_zhadan },
      wangzha: { frame: art.text_wangzha },
      chuntian: { frame: art.text_chuntian },
    },
  },
  animations: {
    hero_zhadan_03: {
      duration: 1.6,
      slots: { blast: film('bomb'), word: { ...stamp(3, 1), show: [[0, 'zhadan']] }, text_xbeishu: factor(365, -96) },
    },
    hero_wangzha_03: {
      duration: 1.6,
      slots: { blast: film('royal'), word: { ...stamp(3, 1), show: [[0, 'wangzha']] }, text_xbeishu: factor(365, -96) },
    },
    hero_chuntian_03: {
      duration: 1.6,
      slots: {
        word: { ...stamp(3, 1.1), y: [[0, 54]], show: [[0, 'chuntian']] },
        text_xbeishu: factor(0, -26),
      },
    },
  },
});

// Background

const sweep: SkeletonClip = {
  duration: 2.2,
  slots: {
    band: {
      opacity: [[0, 0], [0.08, 255]], // prettier-ignore
      x: [[0, -420, 'quadOut'], [0.2, 0], [2.2, 26]], // prettier-ignore
      scaleY: [[0, 0.1, 'backOut'], [0.24, 1]], // prettier-ignore
    },
    rays: {
      opacity: [[0.16, 0], [0.3, 230]], // prettier-ignore
      angle: [[0, 0], [2.2, 70]], // prettier-ignore
    },
    ...Object.fromEntries(
      [0, 1].map((i) => [
        `rush_${i}`,
        {
          opacity: [[0.1, 0], [0.2, 200], [1.9, 200], [2.2, 0]] as Key[], // prettier-ignore
          x: [0, 1, 2, 3].flatMap((round): Key[] => [
            [round * 0.6 + i * 0.3, -520],
            [round * 0.6 + i * 0.3 + 0.599, 520],
          ]),
        },
      ]),
    ),
  },
};

/**
 * The two streaks use one picture, the second mirrored by `scaleY: -1` and running 0.3 later, half
 * a round of 0.6. In `sweep` a round ends after 0.599, so the jump back from 520 to -520 takes
 * 0.001 and isn't seen. The second streak's last round would outlast the clip, but its opacity has
 * reached 0 by 2.2.
 */
export const backdrop = SkeletonData.of({
  slots: [
    { name: 'band', show: 'band', opacity: 0 },
    { name: 'rush_0', show: 'rush', opacity: 0, y: 12 },
    { name: 'rush_1', show: 'rush', opacity: 0, y: -10, scaleY: -1 },
    { name: 'rays', show: 'rays', opacity: 0, x: -266, y: 20, scaleX: 1.1, scaleY: 1.1 },
  ],
  attachments: {
    band: { band: { frame: art.band } },
    rush_0: { rush: { frame: art.rush } },
    rush_1: { rush: { frame: art.rush } },
    rays: { rays: { frame: R.common.ui.rays } },
  },
  animations: { hero_zhadan_05: sweep, hero_wangzha_05: sweep, hero_chuntian_05: sweep },
});

/**
 * Starts at full opacity, bursts to scale 0.62 within 0.16, then shrinks slowly and fades to 0 at
 * its end, so nothing has to hide it afterwards.
 */
const shine: SkeletonClip = {
  duration: 1.2,
  slots: {
    glow: {
      opacity: [[0, 255], [0.9, 160], [1.2, 0]], // prettier-ignore
      scaleX: [[0, 0.2, 'quadOut'], [0.16, 0.62], [1.2, 0.5]], // prettier-ignore
      scaleY: [[0, 0.2, 'quadOut'], [0.16, 0.62], [1.2, 0.5]], // prettier-ignore
    },
  },
};

/**
 * Invisible until one of its clips plays, since the slot itself has opacity 0.
 */
export const glow = SkeletonData.of({
  slots: [{ name: 'glow', show: 'glow', opacity: 0 }],
  attachments: { glow: { glow: { frame: fx.fx_flash } } },
  animations: { hero_zhadan_04: shine, hero_wangzha_04: shine, hero_chuntian_04: shine },
});
