/*
 * Decides which picture frames are packed together and under which resource folder each one is
 * filed. Frames come from the atlas functions, are split by name into groups, and get their folder
 * from `into`, which takes one folder, or `sorted`, which takes a pattern for each folder. Much of
 * the split follows the moment of first use: lobby, first hand, or later. The filters have to
 * complement each other, since a frame that two groups accept is listed twice and one that none
 * accepts is left out.
 */
import { into, sorted, type Group } from '../../art/groups.ts';
import { FARM_ATLASES } from '../../art/look/farm/frames.ts';
import type { Frame } from '../../art/look/frame.ts';
import { ATLASES, faceFrame, farmItemFrames, phoneCardFrames } from '../../art/look/frames.ts';

/**
 * `throw` is a reserved word and cannot be a variable name, hence `thrown`.
 */
const { dress, doll, grade, hero, member, poker, prop, throw: thrown, title, ui } = ATLASES;
/**
 * Called once and kept, because two groups below divide the same list.
 */
const heroes = hero();
/**
 * Folder for each kind of title picture, by the start of its name. The first and the later title
 * groups share this table, so moving a title between them does not change its folder.
 */
const TITLES = {
  'public/texture/titleStage/titleHead': /^titleHead/,
  'public/texture/titleStage/titleStage': /^titleStage/,
};

/** Items that the lobby shows a new player. They share a small page, which loads first. */
const FIRST = /^(2|5|50|10001|border_0|titleHead_00|titleStage_00|farmer_happy|farmgirl_calm)$/;
/**
 * The pattern is anchored at both ends, so "5" matches while "50" needs its own entry and "15"
 * stays out. It has no `g` flag, which would make `test` remember its position and give varying
 * answers for successive names.
 */
const isFirst = ({ name }: Frame): boolean => FIRST.test(name);
/** Items that the first hand needs. Without this, three large pages would have to load before it. */
const AT_THE_TABLE = /^(119|icon_propBag|icon_beans04|bubble_0|imprint)$/;
const isAtTheTable = ({ name }: Frame): boolean => AT_THE_TABLE.test(name);
/**
 * Everything the two early lists do not name. Sources differ in which lists they serve: `prop` has
 * no group for `isFirst`, and `doll` has none for `isAtTheTable`. A name added to a list that its
 * source does not serve would drop out of the later group and land nowhere.
 */
const isLater = (frame: Frame): boolean => !isFirst(frame) && !isAtTheTable(frame);

/** UI pieces that the login and the lobby need. The others load with the first dialog. */
const FIRST_PIECES =
  /^(btn_((amber|jade|sky|wood)_l|amber_m|(jade|wood)_s)(_down)?|btn_off_[lms]|round_(jade|wood|off)|sheet|sheet_amber|shade|shade_deep|well|groove|groove_dark|fill_amber|check_on|check_off|plate_amber|pill_plain|bubble_down|foot_bar|hint|medallion|ring|sprout|dot|pixel|sign_(back|help|menu|plus))$/;
/**
 * Matches whole names as well: `btn_amber_m` and `btn_amber_m_down` are early pieces, while
 * `btn_jade_m` goes to the second UI group.
 */
const isFirstPiece = ({ name }: Frame): boolean => FIRST_PIECES.test(name);

export default [
  { frames: into('ui', ui().filter(isFirstPiece)) },
  {
    frames: into(
      'ui',
      ui().filter((frame) => !isFirstPiece(frame)),
    ),
  },
  { frames: into('poker/Poker', poker()), atlas: 'poker/Poker' },
  {
    frames: [
      ...into('public/items', farmItemFrames().filter(isFirst)),
      ...into('dressup/texture/border', dress().filter(isFirst)),
      ...into('doll', doll().filter(isFirst)),
      ...sorted(title().filter(isFirst), TITLES),
    ],
  },
  {
    frames: [
      ...into('public/items', farmItemFrames().filter(isAtTheTable)),
      ...into('public/texture/prop', prop().filter(isAtTheTable)),
      ...into('dressup/texture/bubble', dress().filter(isAtTheTable)),
      ...into('title', title().filter(isAtTheTable)),
    ],
  },
  {
    frames: [
      ...into('public/texture/prop', prop().filter(isLater)),
      ...into('public/items', farmItemFrames().filter(isLater)),
    ],
  },
  { frames: into('public/items', FARM_ATLASES.items()) },
  { frames: heroes.filter(({ name }) => name.startsWith('public/items/')) },
  { frames: heroes.filter(({ name }) => !name.startsWith('public/items/')) },
  { frames: into('doll', doll().filter(isLater)) },
  {
    frames: into(
      'public/texture/gradeSmall/grade',
      grade().filter(({ name }) => name.startsWith('grade0')),
    ),
    atlas: 'public/texture/gradeSmall/grade',
  },
  { frames: sorted(grade(), { grade: /^(?!grade0)/ }) },
  { frames: sorted(title().filter(isLater), TITLES) },
  { frames: sorted(title().filter(isLater), { 'title/texture/badge': /^titlebadge/, title: /^imprint/ }) },
  { frames: sorted(member(), { member: /^(?!member_card)/ }) },
  { frames: sorted(member(), { member: /^member_card/ }) },
  {
    frames: sorted(dress().filter(isLater), {
      'dressup/texture/border': /^border/,
      'dressup/texture/clock': /^clock/,
      'dressup/texture/bubble': /^bubble/,
      'dressup/texture/pokerface': /^pokerface/,
    }),
  },
  { frames: into('phonecard', phoneCardFrames()) },
  { frames: into('public/texture/special', [faceFrame()]), single: true },
  { frames: thrown().filter(({ name }) => name === 'rose') },
] satisfies Group[];
