import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';

/** The tabs, by their place in the prefab. */
export enum ModeTab {
  classic,
  wild,
  newWild,
  four,
  blood,
  continueBomb,
}

/** The game of each tab. Its page in the lobby has the same number. */
export const MODES: Readonly<Record<ModeTab, GamePattern>> = {
  [ModeTab.classic]: GamePattern.CLASSIC,
  [ModeTab.wild]: GamePattern.WILD,
  [ModeTab.newWild]: GamePattern.WILD_SKYFLOOR,
  [ModeTab.four]: GamePattern.FOUR,
  [ModeTab.blood]: GamePattern.BLOOD,
  [ModeTab.continueBomb]: GamePattern.CONTINUE_BOMB,
};

/** From top to bottom. The mode of the day comes first. */
export function tabOrder(): readonly ModeTab[] {
  const { classic, newWild, blood, continueBomb, wild, four } = ModeTab;
  const first = SwitchControl.dayFastCrl === 1 ? [newWild, classic] : [classic, newWild];
  return [...first, blood, continueBomb, wild, four];
}
