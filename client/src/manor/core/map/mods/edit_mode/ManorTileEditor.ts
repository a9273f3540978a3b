// Painting ground, sidewalks and roads. What is painted shows at once and is marked, but the map learns of it only when
// the server has kept it.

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

/** Painting ground or roads. */
export abstract class ManorTileEditor {
  private readonly _mode = val(ManorTileEditMode.Select);
  /** What is painted; -1 takes a road away. */
  replaceSelectedId: number = Broken;
  /** Where the finger has gone since it came down. `isNew`: it painted there. */
  private track: { cell: IsoVec; isNew: boolean }[] = [];
  /** The finger came down where it had painted before, and hasn't moved on. */
  private again: IsoVec | null = null;

  constructor(
    protected readonly emm: ManorEditModeManager,
    private readonly panelMode: TileMode,
  ) {}

  get mode(): ManorTileEditMode {
    return this._mode.value;
  }

  /** Painted and not saved, by cell. */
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

  /** Whoever leaves without saving changes nothing. */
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

  /** A finger that goes back the way it came takes back what it has painted, and so does a second tap. */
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

  /** Without regard to what is painted already. */
  paint(m: number, n: number, id: number): void {
    this.painted.set(m, n, id);
    this.refresh(m, n);
  }

  /** The finger has left the screen. */
  endStroke(): void {
    if (this.again && this.takesBack) this.takeBack(this.again);
    this.again = null;
    this.track = [];
  }

  private refresh(m: number, n: number): void {
    this.draw(new IsoRect().fromVec(m, n, m, n));
    this.ground.mark(this.effect, m, n, this.painted.get(m, n));
  }

  /** Nothing of what is painted stays. */
  restore(): void {
    const { cells } = this;
    this.endStroke();
    this.painted.clear();
    for (const { m, n } of cells) this.refresh(m, n);
  }

  // ---- for callers from outside

  /** Paints a cell, unless it looks like that already. */
  protected change(m: number, n: number, id: number): void {
    if (id !== (this.painted.get(m, n) ?? this.idAt(m, n))) this.paint(m, n, id);
  }

  /** Painted and not saved. @outside */
  hasEffectId(m: number, n: number): boolean {
    return this.painted.get(m, n) !== undefined;
  }

  /** Everything anew, as the map has it. @outside */
  updateLayerStyleFromMap(): void {
    this.ground.paint();
  }

  // ---- saving

  /** By what lies there and what becomes of it; what goes comes first. */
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

  /** False leaves all as it is, so that the player may try again. */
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
