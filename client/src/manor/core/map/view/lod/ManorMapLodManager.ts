/*
 * Keeps a reactive level of detail in step with the camera, recomputing it whenever the visible
 * area changes.
 */
import { val } from '#client/framework/reactive/react-index.ts';
import { manorMapConfig } from '../../config/ManorMapConfig.ts';
import { ManorMapLod } from '../../config/ManorMapLod.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';

/** Chooses the level of detail from the zoom. */
export class ManorMapLodManager extends ManorMapViewMod {
  @val level = ManorMapLod.City;

  override onInit(): void {
    this.retainer.on(this.camera!.event.onVisibleRectChanged, this.updateLevel, this);
  }

  updateLevel(): void {
    const { level2Scale, minLevel, maxLevel } = manorMapConfig.lod;
    const { scale } = this.camera!;
    let level = minLevel;
    // Passes each level whose threshold lies above the scale. A level without a threshold counts
    // as 0, which stops the search at any positive scale.
    while (level < maxLevel && scale < (level2Scale.get(level) ?? 0)) level++;
    this.level = level;
  }
}
