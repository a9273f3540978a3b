import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [{ frames: sorted(ATLASES.prize(), { 'recharge/normal': /^tex_manor_recharge/ }) }] satisfies Group[];
