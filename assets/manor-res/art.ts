import { sorted, type Group } from '../../art/groups.ts';
import { FARM_ATLASES } from '../../art/look/farm/frames.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { puff } from '../../art/look/scenes.ts';

export default [
  { frames: FARM_ATLASES.lists().filter(({ name }) => name.startsWith('achievement/')) },
  { frames: sorted(ATLASES.prize(), { 'recharge/normal': /^tex_manor_recharge/ }) },
  { frames: [frame('cloud/puff', puff(420))], scale: 1 },
] satisfies Group[];
