import { into, sorted, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { icon, type IconName } from '../../art/look/icons.ts';

/** What the list of daily gifts shows. */
const GIFTS: readonly IconName[] = [
  'sign', 'wheel', 'friend', 'returnGift', 'circle', 'party', 'dailyOffer', 'welfare', 'medal', 'video', 'record', 'flashSale',
  'invest', 'rocket', 'spark',
]; // prettier-ignore

export default [
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^(?!tex_manor|wheel)/ }) },
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^wheel/ }) },
  { frames: into('texture/gift', [...GIFTS.map((name) => frame(name, icon(name, 88))), frame('coupon', icon(2, 88))]) },
] satisfies Group[];
