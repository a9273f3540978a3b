import { bind, Label, Node, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { catchSecondTap } from '#client/framework/ui/SecondTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { ModLoadAsset } from '../../../../../../common/mod/ModLoadAsset.ts';
import BiReportMgr from '../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../framework/BI_report/BiReportName.ts';
import { buildingConfigTable } from '../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { ManorMapItemSubType } from '../../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { formationConfigTable } from '../../../../../../generated/FormationConfigTable/FormationConfigTable.ts';
import { SkipID, skipManager } from '../../../../skip/SkipManager.ts';
import { ManorMapRoadID } from '../../../config/ManorMapTileConfig.ts';
import { ManorEditMode, ManorTileEditMode, type TileMode, type TilePanelExtra } from '../modes.ts';
import { TerrainLockBubble } from './TerrainLockBubble.ts';

declare global {
  interface ApcMembers {
    /** The panel for painting ground and roads. */
    ManorTerrainSelectView?: typeof ManorTerrainSelectView;
  }
}

const LAYERS: Readonly<Record<TileMode, { subType: ManorMapItemSubType; title: string; name: string }>> = {
  [ManorEditMode.TerrainEditMode]: { subType: ManorMapItemSubType.Terrain, title: '选择地形', name: '地形' },
  [ManorEditMode.SidewalkEditMode]: { subType: ManorMapItemSubType.SidWalk, title: '选择人行道类型', name: '人行道' },
  [ManorEditMode.RoadEditMode]: { subType: ManorMapItemSubType.HighWay, title: '选择铺路类型', name: '道路' },
};
const { Broken } = ManorMapRoadID;
const LIFT = 30;

const levelOf = (id: number): number => formationConfigTable.getDataByTypeCnt(id, 1)?.needManorLv ?? 1;
const isLocked = (id: number): boolean => (farm.player?.lv ?? 0) < levelOf(id);

/** The panel for painting ground, sidewalks or roads: first the choice of tiles, then the buttons to save or cancel. */
export class ManorTerrainSelectView extends UIPanel {
  static override PrefabRoute =
    R['manor-corePre'].map.mods.edit_mode.view.terrain_layer.select_view.ManorTerrainSelectView;

  declare extra: TilePanelExtra;

  @bind(Node) view_entry!: Node;
  @bind(Node) view_entry_btn_close!: Node;
  @bind(Node) btn_terrain!: Node;
  @bind(Node) btn_road!: Node;
  @bind(Node) btn_sidewalk!: Node;
  @bind(Node) view_select!: Node;
  @bind(Label, 'view_select_text/lbl_title') view_select_text!: Label;
  @bind(Node) view_select_btn_close!: Node;
  @bind(TerrainLockBubble, 'view_select_bubble') bubble!: TerrainLockBubble;
  @bind(List) tile_list!: List;
  @bind(Node) btn_broken!: Node;
  @bind(Node) btn_clear!: Node;
  @bind(Node) view_replace!: Node;
  @bind(Sprite) view_replace_img!: Sprite;
  @bind(Label) view_replace_text!: Label;
  @bind(Node) btn_confim!: Node;
  @bind(Node) btn_cancel!: Node;
  datas: readonly number[] = [];
  /** The tile that each list cell currently shows. */
  private readonly kinds = new WeakMap<Node, number>();

  private get emm() {
    return farm.map!.view!.emm!;
  }
  private get mode(): TileMode {
    return this.extra.mode as TileMode;
  }

  override onInit(): void {
    const { emm } = this;
    const taps: [Node, () => unknown][] = [
      [this.view_entry_btn_close, () => emm.exitChooseMode()],
      [this.btn_terrain, () => emm.enterTerrainSelectMode()],
      [this.btn_sidewalk, () => emm.enterSidewalkSelectMode()],
      [this.btn_road, () => emm.enterRoadSelectMode()],
      [this.view_select_btn_close, () => emm.exitSelect(this.mode)],
      [this.btn_broken, () => emm.enterReplace(this.mode, Broken)],
      [this.btn_clear, () => skipManager.skip(SkipID.RoadDeleteDialog, { mod: this.mode })],
      [this.btn_confim, () => this.save()],
      [this.btn_cancel, () => emm.exitReplace(this.mode, true)],
    ];
    for (const [button, act] of taps) onTap(button, () => act(), this);
    this.bubble.node.active = false;
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_terrain_exposure);
    this.switchMode(this.extra);
  }

  switchMode(extra: TilePanelExtra): void {
    // Ignore the second tap of a double tap, because other buttons appear under the finger.
    catchSecondTap(ui.stage);
    this.extra = extra;
    const { mode, subMode } = extra;
    this.view_entry.active = mode === ManorEditMode.ChooseMode;
    this.view_select.active = subMode === ManorTileEditMode.Select;
    this.view_replace.active = subMode === ManorTileEditMode.Replace;
    if (this.view_select.active) this.updateSelectView();
    if (this.view_replace.active) this.updateReplaceView(extra.id ?? Broken);
  }

  // ---- choosing a tile

  private updateSelectView(): void {
    const { subType, title } = LAYERS[this.mode];
    this.view_select_text.string = title;
    this.btn_broken.active = this.btn_clear.active = this.mode !== ManorEditMode.TerrainEditMode;
    this.datas = buildingConfigTable
      .getBySecondarySubType(subType)
      .map(({ type }) => type)
      .sort((a, b) => Number(isLocked(a)) - Number(isLocked(b)) || levelOf(a) - levelOf(b));
    this.tile_list.numItems = this.datas.length;
  }

  updateRenderList(cell: Node, index: number): void {
    const id = this.datas[index]!;
    const locked = isLocked(id);
    if (!this.kinds.has(cell)) this.wire(cell);
    this.kinds.set(cell, id);
    const img = cell.getChildByName('img')!.sprite!;
    void this.showTile(img, id);
    if (locked) Gray.set(img);
    else Gray.unset(img);
    NodeTool.setLabel(cell.getChildByName('lbl_name'), buildingConfigTable.getBuildDataByType(id)?.name ?? '');
    cell.getChildByName('icon_lock')!.active = locked;
  }

  /** Pressing a locked tile shows the level that it needs. */
  private wire(cell: Node): void {
    const kind = (): number => this.kinds.get(cell)!;
    const press = (): void => {
      if (isLocked(kind())) this.explain(cell, kind());
    };
    const choose = (): void => {
      if (isLocked(kind())) this.bubble.leave();
      else void this.emm.enterReplace(this.mode, kind());
    };
    NodeTool.onTouchStart(cell, press, this);
    NodeTool.onTouchEndWithAudio(cell, choose, this);
    NodeTool.onTouchCancel(cell, () => this.bubble.leave(), this);
  }

  private explain(cell: Node, id: number): void {
    const { node } = this.bubble;
    const { x, y } = node.parent!.toLocal(cell.toWorld());
    this.bubble.init(LAYERS[this.mode].name, levelOf(id));
    node.setPosition(x, y + cell.height / 2 + LIFT);
  }

  private async showTile(sprite: Sprite, id: number): Promise<void> {
    const { value } = await (id === Broken
      ? this.retainer.load(R['manor-res'].map.kind_erase)
      : ModLoadAsset.loadBuildingsImg(this.retainer, id, 'terrainSelect'));
    if (value && sprite.node.isValid) sprite.spriteFrame = value;
  }

  // ---- painting

  private updateReplaceView(id: number): void {
    void this.showTile(this.view_replace_img, id);
    this.view_replace_text.string = id === Broken ? '点击区域即可拆除' : '拖动手指即可放置';
  }

  private save(): Promise<void> {
    return waits.for(async () => {
      if (await this.emm.editor(this.mode)!.save()) await this.emm.exitReplace(this.mode, false);
      else toast.show('存储地形数据失败，请重试');
    });
  }
}

apc.defineVar('ManorTerrainSelectView', ManorTerrainSelectView);
