/*
 * Places the frames made by `passFrames` under `texture/pass`, as one group.
 */
import { into, type Group } from '../../art/groups.ts';
import { passFrames } from '../../art/look/pass.ts';

export default [{ frames: into('texture/pass', passFrames()) }] satisfies Group[];
