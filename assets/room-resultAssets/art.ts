import { into, sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [
  { frames: sorted(ATLASES.mark(), { 'texture/winskill': /^winskill/ }) },
  { frames: into('texture/result', ATLASES.result()) },
] satisfies Group[];
