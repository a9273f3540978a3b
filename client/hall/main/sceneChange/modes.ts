import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';

/** The tabs, in the order of the prefab. */
export enum ModeTab {
  classic,
  wild,
  newWild,
  four,
  blood,
  continueBomb,
}

/** The game pattern of each tab, which is also the number of its page. */
export const MODES: Readonly<Record<ModeTab, GamePattern>> = {
  [ModeTab.classic]: GamePattern.CLASSIC,
  [ModeTab.wild]: GamePattern.WILD,
  [ModeTab.newWild]: GamePattern.WILD_SKYFLOOR,
  [ModeTab.four]: GamePattern.FOUR,
  [ModeTab.blood]: GamePattern.BLOOD,
  [ModeTab.continueBomb]: GamePattern.CONTINUE_BOMB,
};

/** The tabs from top to bottom. The day's promoted mode is first. */
export function tabOrder(): readonly ModeTab[] {
  const { classic, newWild, blood, continueBomb, wild, four } = ModeTab;
  const first = SwitchControl.dayFastCrl === 1 ? [newWild, classic] : [classic, newWild];
  return [...first, blood, continueBomb, wild, four];
}
