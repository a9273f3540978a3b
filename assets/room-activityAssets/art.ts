/*
 * Draws the four cheer pictures and puts them under cheer as one group.
 */
import { into, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { cheerIcon } from '../../art/look/marks.ts';

/**
 * The numbers 2 to 5 become the names cheer_2 to cheer_5, by which the cheer dialog finds its
 * pictures.
 */
const cheers = ([2, 3, 4, 5] as const).map((role) => frame(`cheer_${role}`, cheerIcon(role, 220)));

export default [{ frames: into('cheer', cheers) }] satisfies Group[];
