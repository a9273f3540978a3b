/** The cargo station's order board: the road before the station, and the van that drives along it. */

import { circle, clip, fitted, g, lin, line, oval, path, put, rect, svg } from '../svg.ts';
import { amber, coral, leaf, paper, sky, stone, wood } from '../tokens.ts';
import { buildingPicture } from './catalog.ts';
import { mark } from './walls.ts';

export function stationRoad(w: number, h: number): string {
  const road = h - 62;
  return svg(
    w,
    h,
    g(
      rect(0, 0, w, h, 0, lin(['#9EDDF0', '#E2F7EE'])) +
        path(
          `M0 ${road - 76}C40 ${road - 104} 84 ${road - 96} 120 ${road - 80}C170 ${road - 110} 210 ${road - 96} ${w} ${road - 84}V${h}H0Z`,
          lin([leaf[300], leaf[500]]),
        ) +
        put(fitted(buildingPicture(10008), h - 34), (w - h + 34) / 2, -26) +
        rect(0, road, w, 62, 0, lin([stone[500], stone[600]])) +
        rect(0, road, w, 5, 0, paper.edge) +
        line(`M6 ${road + 36}H${w}`, '#FFFFFF', 4, { 'stroke-dasharray': '18 16', opacity: 0.75 }),
      { 'clip-path': clip(rect(0, 0, w, h, 18, '#000')) },
    ) + rect(1.5, 1.5, w - 3, h - 3, 17, 'none', { stroke: paper.edge, 'stroke-width': 3 }),
  );
}

/** Seen from the side, on its way to the right. Its bed is open: goods lie in it. */
export function van(): string {
  const wheel = (x: number): string =>
    circle(x, 84, 15, '#3B3440') + circle(x, 84, 7.5, stone[300]) + circle(x, 84, 3, stone[600]);
  const glass = lin(['#D6F1FA', '#6FB4D4']);
  return svg(
    166,
    102,
    oval(84, 97, 76, 5, '#123A33', { opacity: 0.25 }) +
      rect(6, 72, 152, 11, 5, stone[700]) +
      rect(4, 32, 98, 44, 7, lin([wood[300], wood[500]])) +
      rect(4, 32, 98, 9, 5, wood[200]) +
      line('M10 53H96M10 65H96', wood[600], 2.4, { opacity: 0.55 }) +
      mark('package', 30, 53, 57) +
      path(
        'M106 78V24C106 14 112 8 122 8H132C140 8 145 12 148 20L156 44C160 46 162 50 162 55V78Z',
        lin([coral[400], coral[600]]),
      ) +
      path('M113 42V26C113 19 117 16 123 16H131C136 16 139 18 141 23L147 42Z', glass) +
      path('M113 42L126 16H133L120 42Z', '#FFFFFF', { opacity: 0.35 }) +
      line('M112 52H128', coral[800], 3, { opacity: 0.5 }) +
      rect(152, 54, 10, 10, 4, amber[300]) +
      rect(146, 70, 18, 8, 4, sky[200]) +
      wheel(34) +
      wheel(130),
  );
}
