import { HallPage } from '#client/core/data/lobby.ts';
import { apc } from '#client/framework/apc.ts';
import { SelectPattern } from '#client/src/common/mod/kinds.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

/** The tabs, by their place in the prefab. */
export enum ModeTab {
  classic,
  wild,
  newWild,
  four,
  blood,
  continueBomb,
}

export interface Mode {
  pattern: SelectPattern;
  /** Its name in the lobby's data. */
  tip: keyof NonNullable<typeof apc.hallData>['secondHallTips'];
  page: HallPage;
  rules: number;
}

export const MODES: Readonly<Record<ModeTab, Mode>> = {
  [ModeTab.classic]: { pattern: SelectPattern.classic, tip: 'classic', page: HallPage.Classic, rules: 0 },
  [ModeTab.wild]: { pattern: SelectPattern.wild, tip: 'wild', page: HallPage.Wild, rules: 1 },
  [ModeTab.newWild]: { pattern: SelectPattern.newWild, tip: 'newWild', page: HallPage.NewWild, rules: 2 },
  [ModeTab.four]: { pattern: SelectPattern.four, tip: 'four', page: HallPage.Four, rules: 3 },
  [ModeTab.blood]: { pattern: SelectPattern.blood, tip: 'blood', page: HallPage.Blood, rules: 4 },
  [ModeTab.continueBomb]: {
    pattern: SelectPattern.continueBomb,
    tip: 'continueBomb',
    page: HallPage.ContinueBomb,
    rules: 7,
  },
};

/** From top to bottom. The mode of the day comes first. */
export function tabOrder(): readonly ModeTab[] {
  const { classic, newWild, blood, continueBomb, wild, four } = ModeTab;
  const first = SwitchControl.dayFastCrl === 1 ? [newWild, classic] : [classic, newWild];
  return [...first, blood, continueBomb, wild, four];
}
