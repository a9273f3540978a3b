import type { Vec2 } from '#engine';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';

export enum HallCenterBtnType {
  classics = '1',
  wild = '2',
  four = '4',
  rank = '5',
  continuebomb = '7',
  more = '9',
  friend = '10',
  wildbig = '11',
}

export interface CenterButton {
  /** 1 for the main mode, 2 for others, 3 for small ones. */
  showType: 1 | 2 | 3;
  /** Its index in `btnOrder`. */
  posIndex: number;
  haveRules: boolean;
  haveLock: boolean;
  havePeople: boolean;
  haveSpineAni: boolean;
  showCondition: () => boolean;
  /** The game pattern whose rooms it opens. */
  pattern?: GamePattern;
  secondhallType?: number;
}

const always = (): boolean => true;
const hasBombs = (): boolean => SwitchControl.continueBombOpen === 1;
const hasFriendRooms = (): boolean => !SwitchControl.isReviewed && SwitchControl.friendsClose !== 1;

const button = (
  showType: CenterButton['showType'],
  showCondition: () => boolean,
  more: Partial<CenterButton> = {},
): CenterButton => ({
  showType,
  posIndex: 0,
  haveRules: false,
  haveLock: false,
  havePeople: false,
  haveSpineAni: false,
  showCondition,
  ...more,
});

/** The rooms of a pattern are the page with the same number. */
const roomsOf = (pattern: GamePattern) => ({ pattern, secondhallType: pattern });

const { classics, wild, four, rank, continuebomb, more, friend, wildbig } = HallCenterBtnType;

/** Positions of the buttons. Two positions are shared by buttons that are never shown together. */
export const PLACES: Readonly<Record<HallCenterBtnType, Vec2>> = {
  [classics]: { x: -217, y: 0 },
  [wild]: { x: -26.5, y: 84 },
  [continuebomb]: { x: -26.5, y: -84 },
  [friend]: { x: 195, y: 75 },
  [four]: { x: 195, y: 75 },
  [rank]: { x: 135, y: -100 },
  [more]: { x: 255, y: -100 },
  [wildbig]: { x: -24, y: 0 },
};

const place = (type: HallCenterBtnType, direction: 'left' | 'right' = 'left') => ({
  normalPos: PLACES[type],
  specialPos: { x: 0, y: 0 },
  direction,
});

/** The configuration of the mode buttons: positions, order and what they open. */
export class HallCenterAreaCfg {
  readonly btnItemInfoCfg: Record<HallCenterBtnType, CenterButton> = {
    [classics]: button(1, always, { haveLock: true, ...roomsOf(GamePattern.CLASSIC) }),
    [wild]: button(2, hasBombs, { haveSpineAni: true, ...roomsOf(GamePattern.WILD_SKYFLOOR) }),
    [continuebomb]: button(2, hasBombs, roomsOf(GamePattern.CONTINUE_BOMB)),
    [friend]: button(2, hasFriendRooms),
    // Shown in place of friend rooms.
    [four]: button(2, () => !hasFriendRooms(), roomsOf(GamePattern.FOUR)),
    [rank]: button(3, always, { haveRules: true }),
    [more]: button(3, always),
    [wildbig]: button(1, always, {
      haveRules: true,
      havePeople: true,
      haveSpineAni: true,
      ...roomsOf(GamePattern.WILD_SKYFLOOR),
    }),
  };

  readonly btnContainer = [
    ...[classics, wild, continuebomb, friend, four].map((type) => place(type)),
    ...[rank, more].map((type) => place(type, 'right')),
    place(wildbig),
  ];

  readonly itemShowSize = {
    1: { width: 185, height: 333 },
    2: { width: 240, height: 200 },
    3: { width: 119, height: 142 },
  } as const;

  btnOrder: HallCenterBtnType[] = [classics, wild, continuebomb, friend, four, rank, more];

  /** The main button by the remote setting. */
  readonly btnMainPushCfg: Readonly<Record<number, HallCenterBtnType>> = { 1: wild, 2: classics, 3: classics };

  /** By game pattern. */
  readonly gamePlayToBtnType: Readonly<Record<number, HallCenterBtnType>> = { 0: rank, 1: classics, 2: wild, 4: wild };
}
