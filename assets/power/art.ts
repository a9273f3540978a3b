/*
 * Puts the title frames whose names begin with title_ under texture/powertitle, as one group.
 */
import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [{ frames: sorted(ATLASES.title(), { 'texture/powertitle': /^title_/ }) }] satisfies Group[];
