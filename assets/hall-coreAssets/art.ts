import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

const scenes = ATLASES.scene();

export default [
  { frames: sorted(scenes, { texture: /^bg_lobby$/ }), single: true },
  { frames: sorted(scenes, { texture: /^mode_/ }) },
] satisfies Group[];
