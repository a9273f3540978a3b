import { sorted, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { puff } from '../../art/look/scenes.ts';

export default [
  { frames: sorted(ATLASES.prize(), { 'recharge/normal': /^tex_manor_recharge/ }) },
  { frames: [frame('cloud/puff', puff(420))], scale: 1 },
] satisfies Group[];
