import { into, type Group } from '../../art/groups.ts';
import { gainFrames } from '../../art/look/prizes.ts';

export default [{ frames: into('texture/gain', gainFrames()) }] satisfies Group[];
