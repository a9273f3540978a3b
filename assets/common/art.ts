import { into, sorted, type Group } from '../../art/groups.ts';
import { FARM_ATLASES } from '../../art/look/farm/frames.ts';
import { ATLASES, faceFrame, farmItemFrames, phoneCardFrames } from '../../art/look/frames.ts';

const { dress, doll, grade, hero, member, poker, prop, throw: thrown, title, ui } = ATLASES;
const heroes = hero();

export default [
  { frames: into('ui', ui()) },
  { frames: into('poker/Poker', poker()), atlas: 'poker/Poker' },
  { frames: [...into('public/texture/prop', prop()), ...into('public/items', farmItemFrames())] },
  { frames: into('public/items', FARM_ATLASES.items()) },
  { frames: heroes.filter(({ name }) => name.startsWith('public/items/')) },
  { frames: heroes.filter(({ name }) => !name.startsWith('public/items/')) },
  { frames: into('doll', doll()) },
  {
    frames: into(
      'public/texture/gradeSmall/grade',
      grade().filter(({ name }) => name.startsWith('grade0')),
    ),
    atlas: 'public/texture/gradeSmall/grade',
  },
  { frames: sorted(grade(), { grade: /^(?!grade0)/ }) },
  {
    frames: sorted(title(), {
      'public/texture/titleStage/titleHead': /^titleHead/,
      'public/texture/titleStage/titleStage': /^titleStage/,
    }),
  },
  { frames: sorted(title(), { 'title/texture/badge': /^titlebadge/, title: /^imprint/ }) },
  { frames: into('member', member()) },
  {
    frames: sorted(dress(), {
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
