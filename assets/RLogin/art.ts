import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [{ frames: sorted(ATLASES.scene(), { texture: /^(bg_login|logo)$/ }), single: true }] satisfies Group[];
