// Selecting, placing and moving buildings.

import type { Size } from '#engine';
import { val } from '#client/framework/reactive/react-index.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { iso, IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { footprint } from '../../src/ManorMap.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorBuildMoveView } from '../builder/view/ManorBuildMoveView.ts';
import { ManorBuildSelectView } from '../builder/view/ManorBuildSelectView.ts';
import { ManorBuildTypeSelectView } from '../builder/view/ManorBuildTypeSelectView.ts';
import { ManorMovePointView } from '../movePoint/ManorMovePointView.ts';
import type { ManorEditModeManager } from './ManorEditModeManager.ts';
import { ManorItemEditMode, ManorItemEditModeCreateState } from './modes.ts';

const NEW = -1;
const PAN_SECONDS = 0.5;

export class ManorItemEditModeManager {
  private readonly _mode = val<ManorItemEditMode | undefined>(ManorItemEditMode.Create);
  private readonly _createState = val(ManorItemEditModeCreateState.Select);

  constructor(private readonly emm: ManorEditModeManager) {}

  get mode(): ManorItemEditMode | undefined {
    return this._mode.value;
  }
  set mode(mode: ManorItemEditMode | undefined) {
    this._mode.value = mode;
  }
  get createState(): ManorItemEditModeCreateState {
    return this._createState.value;
  }
  set createState(state: ManorItemEditModeCreateState) {
    this._createState.value = state;
  }

  private get edit() {
    return this.emm.map.buildEditManager;
  }

  // ---- selecting

  async _enterCreateSelectMode(type?: number, taskSkip?: boolean): Promise<boolean> {
    this.emm.input?.cancelSelectObj();
    this.mode = ManorItemEditMode.Create;
    this.createState = ManorItemEditModeCreateState.Select;
    const menu = taskSkip
      ? await ui.waitsOpen(ManorBuildSelectView, { type })
      : await ui.waitsOpen(ManorBuildTypeSelectView);
    return menu !== null;
  }

  _exitCreateSelectMode(): boolean {
    if (this.mode !== ManorItemEditMode.Create || this.createState !== ManorItemEditModeCreateState.Select)
      return false;
    for (const menu of [ManorBuildSelectView, ManorBuildTypeSelectView]) ui.closeAs(menu);
    return true;
  }

  // ---- placing

  async _enterCreatePrepareMode(type: number): Promise<boolean> {
    if (this.mode === ManorItemEditMode.Edit) return false;
    this.mode = ManorItemEditMode.Create;
    this._exitCreateSelectMode();
    const { map, input, camera } = this.emm;
    input?.cancelSelectObj();
    map.removeItemById(NEW);
    const item = map.instantiateItem(NEW, type);
    item.isoRect = this.getItemCreateInitIsoRect(item);
    item.state = ManorMapItemState.PrepareBuilding;
    map.addItem(item);
    this.hold(item);
    camera?.controller.moveToByIso(item.isoRect.center, PAN_SECONDS);
    this.edit.initEditInfo(item);
    this.createState = ManorItemEditModeCreateState.Prepare;
    await this.openBar();
    return true;
  }

  /** Removes a building that was not confirmed. */
  _exitCreatePrepareMode(): boolean {
    if (this.mode !== ManorItemEditMode.Create || this.createState !== ManorItemEditModeCreateState.Prepare)
      return false;
    this.edit.clearEditInfo();
    this.hold(null);
    this.emm.map.removeItemById(NEW);
    this.closeBar();
    return true;
  }

  /** Makes the building draggable and shows arrows around it. */
  private hold(item: ManorMapItem | null): void {
    const { input, mapView } = this.emm;
    if (input) input.itemController.attackItem = item;
    ManorMovePointView.hide(mapView);
    if (item) ManorMovePointView.show(mapView, item);
  }

  // ---- moving

  async __enterEditMode(): Promise<void> {
    const item = this.edit.nowEditItem;
    if (!item) return;
    this.emm.input?.cancelSelectObj();
    item.state = ManorMapItemState.Moving;
    this.hold(item);
    this.emm.camera?.controller.moveToByIso(item.isoRect.center, PAN_SECONDS);
    await this.openBar();
  }

  /** Returns an unsaved building to its old place. */
  __exitEditMode(): void {
    this.edit.itemBack();
    const item = this.edit.nowEditItem;
    if (item) item.state = ManorMapItemState.Idle;
    this.edit.clearEditInfo();
    this.hold(null);
    this.closeBar();
  }

  private async openBar(): Promise<void> {
    const bar = ui.get(ManorBuildMoveView);
    if (bar) bar.refresh();
    else await ui.waitsOpen(ManorBuildMoveView, { mapView: this.emm.mapView });
  }

  private closeBar(): void {
    ui.get(ManorBuildMoveView)?.leave();
  }

  // ---- wild trees

  /** @outside */
  clearItemLayerByRect(rect: IsoRect): void {
    this.emm.ground?.fellTrees([rect]);
  }
  /** Removes all wild trees on opened land. @outside */
  clearItemOfBeenExpandLand(): void {
    this.emm.ground?.fellTrees(this.emm.ground.openedLand);
  }

  // ---- first place of a new building

  /** Next to a visible building of the same type, or near the middle of the screen. */
  getItemCreateInitIsoRect(item: ManorMapItem): IsoRect {
    const seen = this.emm.camera!.isoVisibleRect;
    const size = footprint(item.type, 0, iso.v2()) ?? iso.rect();
    const isFree = (rect: IsoRect): boolean => !item.checkAttackItem(rect).isIntersect;
    const farthest = item.type === (BuildingID.Farmland as number) ? 1 : 2;
    let found: IsoRect | undefined;
    for (const { isoRect } of this.emm.map.getItemsByType(item.type)) {
      if (!isoRect.intersects(seen)) continue;
      for (let away = farthest; away > 0; away--) {
        const free = neighbours(isoRect, away, size).find(isFree);
        found = free ?? found;
        if (found) break;
      }
    }
    return found ?? this.getRectRoundIsCanBuild(item, size.width, size.height);
  }

  /** Searches in growing rings around the middle of the screen. */
  getRectRoundIsCanBuild(item: ManorMapItem, width: number, height: number): IsoRect {
    const seen = this.emm.camera!.isoVisibleRect;
    const [m0, n0] = [Math.ceil(seen.center.m), Math.ceil(seen.center.n)];
    const at = (m: number, n: number): IsoRect => new IsoRect().fromSize(new IsoVec(m, n), { width, height });
    const rings = Math.max(Math.ceil(seen.width / 2), Math.ceil(seen.height / 2));
    for (let ring = 0; ring < rings; ring++)
      for (const [m, n] of cornersOf(ring)) {
        const rect = at(m0 + m, n0 + n);
        if (!item.checkAttackItem(rect).isIntersect) return rect;
      }
    return at(m0, n0);
  }
}

/** The cells of a square ring: upper and lower edge, then left and right. */
function* cornersOf(ring: number): Generator<[m: number, n: number]> {
  for (const n of [-ring, ring]) for (let m = -ring; m <= ring; m++) yield [m, n];
  for (const m of [-ring, ring]) for (let n = 1 - ring; n < ring; n++) yield [m, n];
}

/** Uses the size of the new building, because the old one may be turned. */
function neighbours({ mMin, nMin, width, height }: IsoRect, away: number, size: Size): IsoRect[] {
  const [dm, dn] = [width * away, height * away];
  return [
    [0, dn],
    [0, -dn],
    [-dm, 0],
    [dm, 0],
  ].map(([m, n]) => new IsoRect().fromSize(new IsoVec(mMin + m!, nMin + n!), size));
}
