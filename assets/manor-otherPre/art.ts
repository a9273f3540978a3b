import { into, type Group } from '../../art/groups.ts';
import { passFrames } from '../../art/look/pass.ts';
import { gainFrames } from '../../art/look/prizes.ts';

export default [
  { frames: into('texture/gain', gainFrames()) },
  { frames: into('texture/pass', passFrames()) },
] satisfies Group[];
