import { apc } from '#client/framework/apc.ts';

declare global {
  interface ApcMembers {
    ManorLandDivide?: typeof ManorLandDivide;
  }
}

const SIZE = 3;
const LAST_CORNER = 120;
/** Plots between these corners are open from the start. */
const HOME = { from: 33, to: 69 } as const;

const isHome = (corner: number): boolean => corner > HOME.from && corner < HOME.to;

/** A developer tool for the console: divides a new valley into plots and downloads them as JSON. */
export const ManorLandDivide = {
  /** @outside */
  divideLand() {
    const corners = Array.from({ length: LAST_CORNER / SIZE + 1 }, (_, i) => i * SIZE);
    const plots = corners
      .flatMap((m) => corners.map((n) => ({ m, n })))
      .map(({ m, n }, i) => ({
        id: i + 1,
        expansion: [m, n, SIZE, SIZE].join(),
        openingMode: isHome(m) && isHome(n) ? 1 : 2,
      }));
    save('土地扩建', plots);
    return plots;
  },
};

function save(name: string, data: unknown): void {
  if (typeof document === 'undefined') return;
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([JSON.stringify(data)], { type: 'application/json' }));
  link.download = `${name}.json`;
  link.click();
  URL.revokeObjectURL(link.href);
}

apc.defineVar('ManorLandDivide', ManorLandDivide);
