import { into, sorted, type Group } from '../../art/groups.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { farmer, farmGirl, icon, landlord, rays, sheet } from '../../art/look/index.ts';
import { garland } from '../../art/look/scenes.ts';
import { svg } from '../../art/look/svg.ts';

export default [
  { frames: sorted(ATLASES.scene(), { texture: /^(bg_login|logo)$/ }), single: true },
  {
    frames: into('texture', [
      frame('farmer', farmer('happy')),
      frame('farmgirl', farmGirl('happy')),
      frame('landlord', landlord('happy')),
      frame('garland', svg(460, 140, garland(0, 14, 440, 26, 4, 0.86))),
      frame('rays', rays(300, '#FFFBE0')),
      frame('service', icon('service', 44)),
      frame('repair', icon('repair', 44)),
      frame('age', sheet(70, 92, { r: 12, tone: 'leaf' })),
    ]),
  },
] satisfies Group[];
