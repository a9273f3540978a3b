import { ManorMapLod } from './ManorMapLod.ts';

/** The map's measures, in map units unless noted otherwise. */
class ManorMapConfig {
  readonly tileSize = { width: 208, height: 104 };
  readonly tileCount = { m: 120, n: 120 };
  readonly scaleLimit = { min: 0.5, max: 1.5 };
  /** How far the view reaches from the map's origin. */
  readonly rectLimit = { up: 4400, down: 9500, left: 4800, right: 4900 };
  readonly defaultScale = 0.8;
  readonly lod = {
    /** The smallest zoom for each level of detail. */
    level2Scale: new Map<ManorMapLod, number>([[ManorMapLod.City, 0.5]]),
    minLevel: Number.MAX_SAFE_INTEGER,
    maxLevel: Number.MAX_SAFE_INTEGER,
  };

  async init(): Promise<void> {
    const levels = [...this.lod.level2Scale.keys()];
    this.lod.minLevel = Math.min(...levels);
    this.lod.maxLevel = Math.max(...levels);
  }
}

export const manorMapConfig = new ManorMapConfig();
