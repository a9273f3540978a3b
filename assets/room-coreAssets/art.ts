/*
 * Lists the groups of pictures for this bundle, by sorting drawn frames into folders with name
 * patterns.
 */
import { sorted, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { icon } from '../../art/look/icons.ts';

/**
 * Renamed because throw is a reserved word and cannot be a variable.
 */
const { effect, expression, greeting, mark, scene, throw: thrown } = ATLASES;

/**
 * A name such as 12 goes to the first expression group, 12_3 to the second and one ending in _face
 * or _text to the third. The patterns with (?!…) take whatever lacks that prefix, so the paired
 * effect and greeting groups never overlap.
 */
export default [
  { frames: sorted(scene(), { texture: /^bg_table/ }), single: true },
  { frames: sorted(mark(), { 'texture/mark': /^(?!winskill)/ }) },
  { frames: sorted(thrown(), { texture: /^emoji\// }) },
  { frames: sorted(thrown(), { 'texture/throw': /^(throw|hit)_/ }) },
  { frames: sorted(expression(), { 'texture/expression': /^\d+$/ }) },
  {
    frames: sorted(expression(), { 'texture/expression/expression': /^\d+_\d+$/ }),
    atlas: 'texture/expression/expression',
  },
  { frames: sorted(expression(), { 'texture/expression': /_(face|text)$/ }) },
  { frames: [frame('texture/microphone', icon('voice', 110))] },
  // The first group loads with the table, the others with the first big play.
  { frames: sorted(effect(), { 'texture/effect': /^(?!fx_)/ }), scale: 1 },
  { frames: sorted(effect(), { 'texture/effect': /^fx_/ }), scale: 1 },
  { frames: sorted(greeting(), { 'texture/greeting': /^(?!role_)/ }), scale: 1 },
  { frames: sorted(greeting(), { 'texture/greeting': /^role_/ }), scale: 1, single: true },
] satisfies Group[];
