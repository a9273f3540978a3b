/*
 * Lists the picture frames of this asset folder as groups, each with the texture folder its frames
 * go to. Some frames are drawn here from icons, signs and ornaments, and others are picked by name
 * from the prize and mark atlases. Prefabs refer to the resulting names, for example gift.sign,
 * gift.friend and gift.spark in attentionGift5, so removing or renaming an icon breaks them.
 */
import { into, sorted, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { headingFrames } from '../../art/look/headings.ts';
import { icon, type IconName } from '../../art/look/icons.ts';
import { bomb, openLetter, superDouble } from '../../art/look/items.ts';
import { nobleBadge } from '../../art/look/members.ts';
import { blossom } from '../../art/look/ornaments.ts';
import { airdrop, gainFrames } from '../../art/look/prizes.ts';
import { sign, type SignName } from '../../art/look/signs.ts';
import { at, circle, put, svg } from '../../art/look/svg.ts';

/** Icons for the list of daily gifts. */
const GIFTS: readonly IconName[] = [
  'sign', 'wheel', 'friend', 'returnGift', 'circle', 'party', 'dailyOffer', 'welfare', 'medal', 'video', 'record', 'flashSale',
  'invest', 'rocket', 'spark',
  'safe',
]; // prettier-ignore

/** Icons for the tabs and rows of the personal centre, the mail box and the settings. */
const ICONS: readonly IconName[] = [
  'mail', 'welfare', 'record', 'rank', 'medal', 'farm', 'dress', 'lock', 'service', 'bell',
]; // prettier-ignore

const gender = (name: SignName, color: string): string =>
  svg(32, 32, circle(16, 16, 15, color) + put(sign(name, 22, '#FFF', 6), 5, 5));

/**
 * The two prize patterns don't overlap: a name starting with wheel fits the second alone, and one
 * starting with tex_manor fits neither. texture/gift is fed by two groups, so the guide_ names
 * must not clash with the icon names. In the gender pictures the sign is 22 wide with an offset of
 * 5, which centres it in 32.
 */
export default [
  { frames: into('texture/heading', headingFrames()) },
  { frames: into('texture/gain', gainFrames()) },
  { frames: into('texture/noble', [frame('risen', nobleBadge(260))]), single: true },
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^(?!tex_manor|wheel)/ }) },
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^wheel/ }) },
  {
    frames: into('texture/gift', [
      ...GIFTS.map((name) => frame(name, icon(name, 88))),
      frame('coupon', icon(2, 88)),
      frame('airdrop', airdrop(120)),
    ]),
  },
  {
    frames: into('texture/profile', [
      ...ICONS.map((name) => frame(name, icon(name, 64))),
      frame('letter_open', openLetter(64)),
      frame('spring', svg(60, 60, at(blossom('#FFC2D2'), 30, 30, 0.6))),
      frame('double', superDouble(60)),
      frame('bomb', bomb(60)),
      frame('male', gender('male', '#4F9BE8')),
      frame('female', gender('female', '#F08BA6')),
    ]),
  },
  { frames: sorted(ATLASES.mark(), { 'texture/gift': /^guide_/ }) },
  { frames: sorted(ATLASES.mark(), { 'texture/record': /^record_/ }) },
] satisfies Group[];
