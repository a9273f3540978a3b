import { sorted, type Group } from '../../art/groups.ts';
import { ATLASES } from '../../art/look/frames.ts';

export default [
  { frames: sorted(ATLASES.level(), { 'secondHall/texture': /^(session_(?!light)|mode_)/, otherPlay: /^btn_hope$/ }) },
] satisfies Group[];
