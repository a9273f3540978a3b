import { HallPage } from '#client/core/data/lobby.ts';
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
  page: HallPage;
}

export const MODES: Readonly<Record<ModeTab, Mode>> = {
  [ModeTab.classic]: { pattern: SelectPattern.classic, page: HallPage.Classic },
  [ModeTab.wild]: { pattern: SelectPattern.wild, page: HallPage.Wild },
  [ModeTab.newWild]: { pattern: SelectPattern.newWild, page: HallPage.NewWild },
  [ModeTab.four]: { pattern: SelectPattern.four, page: HallPage.Four },
  [ModeTab.blood]: { pattern: SelectPattern.blood, page: HallPage.Blood },
  [ModeTab.continueBomb]: { pattern: SelectPattern.continueBomb, page: HallPage.ContinueBomb },
};

/** From top to bottom. The mode of the day comes first. */
export function tabOrder(): readonly ModeTab[] {
  const { classic, newWild, blood, continueBomb, wild, four } = ModeTab;
  const first = SwitchControl.dayFastCrl === 1 ? [newWild, classic] : [classic, newWild];
  return [...first, blood, continueBomb, wild, four];
}
