import { into, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { icon } from '../../art/look/icons.ts';
import { awning, shopWall } from '../../art/look/panels.ts';
import { lin, rect, svg } from '../../art/look/svg.ts';
import { amber, paper } from '../../art/look/tokens.ts';

/** The shelf below an item for sale. It stretches sideways. */
const shelf = svg(60, 122, rect(0, 0, 60, 122, 14, lin([paper.deep, amber[200], paper.deep])), [20, 0, 20, 0]);

export default [
  { frames: [frame('core/texture/wall', shopWall(1334, 750))], single: true, scale: 1 },
  {
    frames: into('core/texture', [
      // Awnings for four and five items.
      frame('awning_4', awning(1110, 60)),
      frame('awning_5', awning(1372, 60)),
      frame('shelf', shelf),
      frame('safe', icon('safe', 40)),
      frame('dress', icon('dress', 48)),
    ]),
  },
] satisfies Group[];
