// Paints ground, sidewalks and roads. Painted cells show at once with a mark; the map changes only after the server has
// saved them.

import { val } from '#client/framework/reactive/react-index.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { claim } from '#client/src/net/ask.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import type { RectangularMap } from '../../common/RectangularMap.ts';
import { ManorMapRoadID } from '../../config/ManorMapTileConfig.ts';
import type { ManorEditModeManager } from './ManorEditModeManager.ts';
import { ManorTileEditMode, type TileMode, type TilePanelExtra } from './modes.ts';
import { ManorTerrainSelectView } from './view/ManorTerrainSelectView.ts';

type Changes = NonNullable<MessageFields<'manage_build', 'C2S_SAVE_NEW_POSTION'>['roadList']>;
type Group = Changes[number] & { posList: { posX: number; posY: number }[] };
enum Operation {
  Place = 1,
  Remove,
}
const { Broken } = ManorMapRoadID;

/** Base class of the editors for ground and roads. */
export abstract class ManorTileEditor {
  private readonly _mode = val(ManorTileEditMode.Select);
  /** The tile to paint; -1 removes a road. */
  replaceSelectedId: number = Broken;
  /** Cells that the finger has crossed since it came down. `isNew`: the cell was painted there. */
  private track: { cell: IsoVec; isNew: boolean }[] = [];
  /** An already painted cell that the finger has touched without moving on. Lifting the finger undoes it. */
  private again: IsoVec | null = null;

  constructor(
    protected readonly emm: ManorEditModeManager,
    private readonly panelMode: TileMode,
  ) {}

  get mode(): ManorTileEditMode {
    return this._mode.value;
  }

  /** Painted but not saved, by cell. */
  protected abstract readonly painted: RectangularMap<number>;
  protected abstract readonly effect: 'road_effect' | 'terrain_effect';
  protected abstract idAt(m: number, n: number): number | undefined;
  protected abstract keep(m: number, n: number, id: number): void;
  protected abstract send(changes: Changes): MessageFields<'manage_build', 'C2S_SAVE_NEW_POSTION'>;
  protected abstract draw(cell: IsoRect): void;

  private get cells(): { m: number; n: number; id: number }[] {
    return [...this.painted.map].flatMap(([m, row]) => [...row].map(([n, id]) => ({ m, n, id })));
  }

  protected get ground() {
    return this.emm.mapView.ground!;
  }

  // ---- the panel

  private async show(extra: Omit<TilePanelExtra, 'mode'>): Promise<void> {
    const panel = ui.get(ManorTerrainSelectView);
    const all = { mode: this.panelMode, ...extra };
    if (panel) panel.switchMode(all);
    else await ui.waitsOpen(ManorTerrainSelectView, all);
  }

  async _enterSelectMode(): Promise<void> {
    this.emm.input?.cancelSelectObj();
    await this.show({ subMode: ManorTileEditMode.Select });
    this._mode.value = ManorTileEditMode.Select;
  }

  /** Leaving without saving drops the changes. */
  _exitSelectMode(): void {
    this.restore();
    this._mode.value = ManorTileEditMode.Select;
  }

  async _enterReplaceMode(id: number): Promise<boolean> {
    if (this.mode === ManorTileEditMode.Replace) return false;
    this.replaceSelectedId = id;
    await this.show({ subMode: ManorTileEditMode.Replace, id });
    this._mode.value = ManorTileEditMode.Replace;
    return true;
  }

  async _exitReplaceMode(restore: boolean): Promise<void> {
    if (this.mode !== ManorTileEditMode.Replace) return;
    if (restore) this.restore();
    this._mode.value = ManorTileEditMode.Select;
    await this.show({ subMode: ManorTileEditMode.Select });
  }

  // ---- painting

  /** Moving the finger back along its way undoes the last cells, and so does a second tap on a painted cell. */
  replace(m: number, n: number, id: number): void {
    const { track, painted } = this;
    const cell = new IsoVec(m, n);
    const last = track.at(-1);
    if (last?.cell.equals(cell)) return;
    if (this.takesBack && track.at(-2)?.cell.equals(cell)) {
      track.pop();
      if (last!.isNew) this.takeBack(last!.cell);
      return;
    }
    const isPainted = id === painted.get(m, n);
    const isNew = id !== this.idAt(m, n) && !isPainted;
    this.again = isPainted && track.length === 0 ? cell : null;
    if (isNew) this.paint(m, n, id);
    track.push({ cell, isNew });
  }

  private takeBack({ m, n }: IsoVec): void {
    this.painted.delete(m, n);
    this.refresh(m, n);
  }

  protected readonly takesBack: boolean = true;

  /** Paints the cell even if it already has this tile. */
  paint(m: number, n: number, id: number): void {
    this.painted.set(m, n, id);
    this.refresh(m, n);
  }

  /** Called when the finger leaves the screen. */
  endStroke(): void {
    if (this.again && this.takesBack) this.takeBack(this.again);
    this.again = null;
    this.track = [];
  }

  private refresh(m: number, n: number): void {
    this.draw(new IsoRect().fromVec(m, n, m, n));
    this.ground.mark(this.effect, m, n, this.painted.get(m, n));
  }

  /** Drops everything that is not saved. */
  restore(): void {
    const { cells } = this;
    this.endStroke();
    this.painted.clear();
    for (const { m, n } of cells) this.refresh(m, n);
  }

  // ---- calls from outside

  /** Paints a cell unless it already has this tile. */
  protected change(m: number, n: number, id: number): void {
    if (id !== (this.painted.get(m, n) ?? this.idAt(m, n))) this.paint(m, n, id);
  }

  /** True if the cell is painted but not saved. @outside */
  hasEffectId(m: number, n: number): boolean {
    return this.painted.get(m, n) !== undefined;
  }

  /** Redraws the ground from the map. @outside */
  updateLayerStyleFromMap(): void {
    this.ground.paint();
  }

  // ---- saving

  /** Groups the cells by tile and operation. Removals come first. */
  private changes(): Changes {
    const groups = new Map<string, Group>();
    const note = (bId: number, operationType: Operation, posX: number, posY: number): void => {
      const key = `${operationType}/${bId}`;
      const group = groups.get(key) ?? { bId, operationType, posList: [] };
      groups.set(key, group);
      group.posList.push({ posX, posY });
    };
    for (const { m, n, id } of this.cells) {
      const before = Math.max(0, this.idAt(m, n) ?? 0);
      if (before > 0 || id === Broken) note(before, Operation.Remove, m, n);
      if (id !== Broken) note(id, Operation.Place, m, n);
    }
    return [...groups.values()].sort((a, b) => b.operationType! - a.operationType!);
  }

  /** Returns false on failure; the changes stay, so that the player can try again. */
  async save(): Promise<boolean> {
    const { cells } = this;
    const names = ['C2S_SAVE_NEW_POSTION', 'S2C_SAVE_NEW_POSTION'] as const;
    const saved = await waits.for(() => claim('manage_build', names, this.send(this.changes())));
    if (!saved.ok) return false;
    for (const { m, n, id } of cells) this.keep(m, n, id);
    this.restore();
    return true;
  }
}

export class ManorRoadEditModeManager extends ManorTileEditor {
  protected readonly effect = 'road_effect';

  protected get painted(): RectangularMap<number> {
    return this.ground.newRoad;
  }
  protected idAt(m: number, n: number): number | undefined {
    return this.emm.map.getRoad(m, n);
  }
  protected keep(m: number, n: number, id: number): void {
    this.emm.map.setRoad(m, n, id);
  }
  protected send(roadList: Changes) {
    return { roadList };
  }
  protected draw(cell: IsoRect): void {
    this.ground.paintRoads(cell);
  }

  /** @outside */
  replaceRoad(m: number, n: number, id: number): void {
    this.change(m, n, id);
  }
  /** @outside */
  saveRoad(): Promise<boolean> {
    return this.save();
  }
  /** @outside */
  restoreRoad(): void {
    this.restore();
  }
}

export class ManorTerrainEditModeManager extends ManorTileEditor {
  protected readonly effect = 'terrain_effect';
  protected override readonly takesBack = false;

  protected get painted(): RectangularMap<number> {
    return this.ground.newTerrain;
  }
  protected idAt(m: number, n: number): number | undefined {
    return this.emm.map.getTerrain(m, n);
  }
  protected keep(m: number, n: number, id: number): void {
    this.emm.map.setTerrain(m, n, id);
  }
  protected send(terrainList: Changes) {
    return { terrainList };
  }
  protected draw(cell: IsoRect): void {
    this.ground.paintTerrain(cell);
  }

  /** @outside */
  replaceTerrain(m: number, n: number, id: number): void {
    this.change(m, n, id);
  }
  /** @outside */
  saveTerrain(): Promise<boolean> {
    return this.save();
  }
  /** @outside */
  restoreTerrain(): void {
    this.restore();
  }
}
