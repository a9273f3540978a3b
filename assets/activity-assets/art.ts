import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^(?!tex_manor|wheel)/ }) },
  { frames: sorted(ATLASES.prize(), { 'texture/prize': /^wheel/ }) },
] satisfies Group[];
