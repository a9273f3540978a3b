// Edit modes of the farm, used by their manager and by the panels.

export enum ManorEditMode {
  None,
  ChooseMode,
  ItemEditMode,
  SidewalkEditMode,
  RoadEditMode,
  TerrainEditMode,
}
export type TileMode = ManorEditMode.SidewalkEditMode | ManorEditMode.RoadEditMode | ManorEditMode.TerrainEditMode;

export enum ManorItemEditMode {
  Create,
  Edit,
}

export enum ManorItemEditModeCreateState {
  /** Selecting in the build menu. */
  Select,
  /** Placing on the map. */
  Prepare,
}

export enum ManorTileEditMode {
  Select,
  Replace,
}

/** What the panel for ground and roads shows. */
export interface TilePanelExtra {
  mode: ManorEditMode;
  subMode?: ManorTileEditMode;
  /** The tile to paint. */
  id?: number;
}
