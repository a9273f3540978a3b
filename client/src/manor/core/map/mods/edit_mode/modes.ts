// What the player may be editing on the farm, for its manager and its panels alike.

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
  /** In the build menu. */
  Select,
  /** On the map. */
  Prepare,
}

export enum ManorTileEditMode {
  Select,
  Replace,
}

/** What the panel of ground and roads shows. */
export interface TilePanelExtra {
  mode: ManorEditMode;
  subMode?: ManorTileEditMode;
  /** What is painted. */
  id?: number;
}
