// Holds what the player is editing on the farm. All edit modes are entered and left here. A call that doesn't fit the
// current mode is ignored, so callers may call several exits in a row.

import { val } from '#client/framework/reactive/react-index.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { ManorMapItem } from '../../src/ManorMapItem.ts';
import { ManorMapViewMod } from '../../view/ManorMapView.ts';
import { ManorMovePointView } from '../movePoint/ManorMovePointView.ts';
import { ManorItemEditModeManager } from './ManorItemEditModeManager.ts';
import { ManorRoadEditModeManager, ManorTerrainEditModeManager, type ManorTileEditor } from './ManorTileEditor.ts';
import { ManorEditMode, ManorItemEditMode, type ManorItemEditModeCreateState, type TileMode } from './modes.ts';
import { ManorTerrainSelectView } from './view/ManorTerrainSelectView.ts';

/** The decorations category of the build menu. */
const DECORATION = 4;

export class ManorEditModeManager extends ManorMapViewMod {
  @val mode = ManorEditMode.None;
  readonly itemEditModeManager = new ManorItemEditModeManager(this);
  /** True if the build menu opened the editor; the menu then opens again afterwards. */
  isBuildSelect = false;
  /** Also paints sidewalks, which lie on the same layer. */
  readonly roadEditModeManager = new ManorRoadEditModeManager(this, ManorEditMode.RoadEditMode);
  readonly terrainEditModeManager = new ManorTerrainEditModeManager(this, ManorEditMode.TerrainEditMode);
  private readonly editors: Partial<Record<ManorEditMode, ManorTileEditor>> = {
    [ManorEditMode.SidewalkEditMode]: new ManorRoadEditModeManager(this, ManorEditMode.SidewalkEditMode),
    [ManorEditMode.RoadEditMode]: this.roadEditModeManager,
    [ManorEditMode.TerrainEditMode]: this.terrainEditModeManager,
  };

  get itemEditMode(): ManorItemEditMode | undefined {
    return this.itemEditModeManager.mode;
  }
  get itemEditModeCreateState(): ManorItemEditModeCreateState {
    return this.itemEditModeManager.createState;
  }
  get inNoneMode(): boolean {
    return this.mode === ManorEditMode.None;
  }
  get inItemEditMode(): boolean {
    return this.mode === ManorEditMode.ItemEditMode;
  }
  /** @outside */
  get inTerrainEditMode(): boolean {
    return this.mode === ManorEditMode.TerrainEditMode;
  }
  /** @outside */
  get inSidewalkEditMode(): boolean {
    return this.mode === ManorEditMode.SidewalkEditMode;
  }
  /** @outside */
  get inRoadEditMode(): boolean {
    return this.mode === ManorEditMode.RoadEditMode;
  }

  private is(...modes: ManorEditMode[]): boolean {
    return modes.includes(this.mode);
  }

  // ---- buildings

  async enterItemSelectMode(type?: number, taskSkip?: boolean): Promise<void> {
    if (!this.inNoneMode) return;
    if (await this.itemEditModeManager._enterCreateSelectMode(type, taskSkip)) this.mode = ManorEditMode.ItemEditMode;
  }

  exitItemSelectMode(): void {
    if (this.inItemEditMode && this.itemEditModeManager._exitCreateSelectMode()) this.mode = ManorEditMode.None;
  }

  async enterItemPrepareMode(type: number): Promise<void> {
    if (!this.is(ManorEditMode.None, ManorEditMode.ItemEditMode)) return;
    if (await this.itemEditModeManager._enterCreatePrepareMode(type)) this.mode = ManorEditMode.ItemEditMode;
  }

  exitItemPrepareMode(): void {
    if (this.inItemEditMode && this.itemEditModeManager._exitCreatePrepareMode()) this.mode = ManorEditMode.None;
  }

  async enterItemEditMode(item: ManorMapItem): Promise<void> {
    if (!this.is(ManorEditMode.None, ManorEditMode.ItemEditMode)) return;
    this.input?.cancelSelectByBuilding();
    // Ends any other selecting, placing or moving.
    this.exitItemSelectMode();
    this.exitItemPrepareMode();
    this.exitItemEditMode();
    this.map.buildEditManager.initEditInfo(item);
    ManorMovePointView.hide(this.mapView);
    ManorMovePointView.show(this.mapView, item);
    this.itemEditModeManager.mode = ManorItemEditMode.Edit;
    this.mode = ManorEditMode.ItemEditMode;
    await this.itemEditModeManager.__enterEditMode();
  }

  exitItemEditMode(): void {
    if (!this.inItemEditMode || this.itemEditMode !== ManorItemEditMode.Edit) return;
    ManorMovePointView.hide(this.mapView);
    this.itemEditModeManager.__exitEditMode();
    this.itemEditModeManager.mode = undefined;
    this.mode = ManorEditMode.None;
  }

  // ---- ground and roads

  /** The editor of the ground, sidewalks or roads. */
  editor(mode: ManorEditMode): ManorTileEditor | undefined {
    return this.editors[mode];
  }

  async enterChooseMode(): Promise<void> {
    if (!this.inNoneMode) return;
    const extra = { mode: ManorEditMode.ChooseMode };
    const panel = ui.get(ManorTerrainSelectView);
    if (panel) panel.switchMode(extra);
    else if (!(await ui.waitsOpen(ManorTerrainSelectView, extra))) return;
    this.mode = ManorEditMode.ChooseMode;
  }

  exitChooseMode(): void {
    if (!this.is(ManorEditMode.ChooseMode)) return;
    ui.closeAs(ManorTerrainSelectView);
    this.mode = ManorEditMode.None;
  }

  async enterSelect(mode: TileMode, fromBuildMenu: boolean): Promise<void> {
    const editor = this.editor(mode);
    if (!editor || !this.is(ManorEditMode.None, ManorEditMode.ChooseMode)) return;
    this.isBuildSelect = fromBuildMenu;
    await editor._enterSelectMode();
    this.mode = mode;
  }

  /** Returns to the panel or menu that the player came from. */
  async exitSelect(mode: TileMode): Promise<void> {
    if (this.mode !== mode) return;
    this.editor(mode)?._exitSelectMode();
    this.mode = ManorEditMode.None;
    const { isBuildSelect } = this;
    this.isBuildSelect = false;
    await this.enterChooseMode();
    if (!isBuildSelect) return;
    this.exitChooseMode();
    void this.enterItemSelectMode(DECORATION, true);
  }

  async enterReplace(mode: TileMode, id: number): Promise<void> {
    if (this.is(mode, ManorEditMode.None) && (await this.editor(mode)?._enterReplaceMode(id))) this.mode = mode;
  }

  async exitReplace(mode: TileMode, restore: boolean): Promise<void> {
    if (this.mode === mode) await this.editor(mode)?._exitReplaceMode(restore);
  }

  enterTerrainSelectMode = (fromMenu = false) => this.enterSelect(ManorEditMode.TerrainEditMode, fromMenu);
  exitTerrainSelectMode = () => this.exitSelect(ManorEditMode.TerrainEditMode);
  /** @outside */
  enterTerrainReplaceMode = (id: number) => this.enterReplace(ManorEditMode.TerrainEditMode, id);
  /** @outside */
  exitTerrainReplaceMode = (restore = false) => this.exitReplace(ManorEditMode.TerrainEditMode, restore);
  enterSidewalkSelectMode = (fromMenu = false) => this.enterSelect(ManorEditMode.SidewalkEditMode, fromMenu);
  exitSidewalkSelectMode = () => this.exitSelect(ManorEditMode.SidewalkEditMode);
  /** @outside */
  enterSidewalkReplaceMode = (id: number) => this.enterReplace(ManorEditMode.SidewalkEditMode, id);
  /** @outside */
  exitSidewalkReplaceMode = (restore = false) => this.exitReplace(ManorEditMode.SidewalkEditMode, restore);
  enterRoadSelectMode = (fromMenu = false) => this.enterSelect(ManorEditMode.RoadEditMode, fromMenu);
  exitRoadSelectMode = () => this.exitSelect(ManorEditMode.RoadEditMode);
  /** @outside */
  enterRoadReplaceMode = (id: number) => this.enterReplace(ManorEditMode.RoadEditMode, id);
  /** @outside */
  exitRoadReplaceMode = (restore = false) => this.exitReplace(ManorEditMode.RoadEditMode, restore);
}
