/*
 * Turns the stroke of one finger into edits of map cells. The start of a touch claims the finger,
 * each move is cut into short steps, and the cell under each step is either handed to the tile
 * editor or refused with a toast. The end of the touch closes the stroke. Painting depends on an
 * editor whose mode is 1; without one, no touch is claimed and no cell changes.
 */
import type { TouchEvent } from '#engine';
import { Throttle } from '#client/framework/shared/throttle.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { buildingConfigTable } from '../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import type { IsoVec } from '../../common/IsometricUtils.ts';
import { ManorMapTerrainID } from '../../config/ManorMapTileConfig.ts';
import type { ManorTileEditor } from '../../mods/edit_mode/ManorTileEditor.ts';
import { ManorEditMode } from '../../mods/edit_mode/modes.ts';
import type { ManorMapInputManager } from './ManorMapInputManager.ts';

const TOAST_INTERVAL_MS = 1000;
const BROKEN = -1;
/** Distance between two checked points of a stroke, short enough to miss no cell. */
const CHECK_DISTANCE = 10;
const LILIES: readonly number[] = [BuildingID.WaterLilyOne, BuildingID.WaterLilyTwo];

/** Paints ground, sidewalks and roads under the finger. */
export class ManorMapInputTileController {
  /** The finger that paints. The camera ignores it. */
  touch1: { readonly id: number } | null = null;
  private readonly kjToastThrottle = new Throttle(TOAST_INTERVAL_MS);
  private readonly zyToastThrottle = new Throttle(TOAST_INTERVAL_MS);

  constructor(private readonly input: ManorMapInputManager) {}

  private get painter(): ManorTileEditor | undefined {
    const { emm } = this.input;
    const editor = emm?.editor(emm.mode);
    return editor?.mode === 1 ? editor : undefined;
  }

  onTouchStart(event: TouchEvent): void {
    if (this.touch1 || !this.painter) return;
    this.touch1 = event.touch;
    this.onTouchMove(event);
  }

  /** Checks the whole way since the last event, so that fast strokes have no gaps. */
  onTouchMove(event: TouchEvent): void {
    // While no finger paints, the right side is undefined and matches no event.
    if (event.id !== this.touch1?.id) return;
    const [at, way] = [event.getLocation(), event.getDelta()];
    // A move of (30, 40) is 50 long and gives 5 steps: left runs from 4 to 0, so the oldest point
    // is checked first and the last one is the finger's position. A move of zero length still
    // checks one point.
    const steps = Math.max(1, Math.ceil(Math.hypot(way.x, way.y) / CHECK_DISTANCE));
    for (let left = steps - 1; left >= 0; left--) {
      const point = { x: at.x - (way.x * left) / steps, y: at.y - (way.y * left) / steps };
      this.emitTouchingTile(this.input.camera!.convertScreenToIsoSpace(point));
    }
  }

  onTouchEnd(event: TouchEvent): void {
    if (event.id !== this.touch1?.id) return;
    // Cleared even if the editor has gone during the stroke, otherwise onTouchStart would refuse
    // every later finger.
    this.touch1 = null;
    this.painter?.endStroke();
  }

  emitTouchingTile(cell: IsoVec): void {
    const { painter } = this;
    if (!painter) return;
    const { m, n } = cell;
    const { replaceSelectedId: id } = painter;
    if (!this.input.map.land.checkPointIsOfBeenExpandLand(cell))
      this.kjToastThrottle.call(() => toast.show('先购买扩建'));
    else if (this.isOccupied(cell, id)) this.zyToastThrottle.call(() => toast.show('空间被占用'));
    else painter.replace(m, n, id);
  }

  private isOccupied(cell: IsoVec, id: number): boolean {
    const { map, emm } = this.input;
    const { m, n } = cell;
    const item = map.getItemByIsoPoint(cell);
    const road = buildingConfigTable.isRoadID(map.getRoad(m, n));
    const isWater = map.getTerrain(m, n) === ManorMapTerrainID.Water;
    switch (emm!.mode) {
      case ManorEditMode.TerrainEditMode:
        // Water needs a cell free of items and roads. Other ground is refused only under the
        // LILIES types.
        if (id === ManorMapTerrainID.Water) return item !== undefined || road !== 0;
        return item !== undefined && LILIES.includes(item.type);
      case ManorEditMode.SidewalkEditMode:
        // Items don't matter in this mode. BROKEN skips the road test, so only water refuses it.
        return isWater || (id !== BROKEN && road === 1);
      default:
        return isWater || item !== undefined || (id !== BROKEN && road === 2);
    }
  }
}
