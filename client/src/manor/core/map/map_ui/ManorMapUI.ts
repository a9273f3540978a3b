import { bind } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { HallLeftNew } from '#client/hall/hall_left/HallLeftNew.ts';
import { HallTop } from '#client/hall/hall_top/HallTop.ts';
import type { SlidingArea } from '#client/hall/main/SlidingArea.ts';
import { Scene } from '#protocol/numbers.ts';
import { onNewDay } from '../../../../common/newDay.ts';
import { FlyCoinKey } from '../../../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../../../framework/view/flycoin/FlyCoinControl2.ts';
import { BuildingID } from '../../../../generated/BuildingConfigTable/BuildingID.ts';
import { SkipID, skipManager } from '../../skip/SkipManager.ts';
import { IsoRect, IsoVec } from '../common/IsometricUtils.ts';
import { ManorEditModeManager } from '../mods/edit_mode/ManorEditModeManager.ts';
import { ManorItemEditMode } from '../mods/edit_mode/modes.ts';
import { ManorMapCamera } from '../view/camera/ManorMapCamera.ts';
import { ManorMapDebugView } from '../view/debug/ManorMapDebugView.ts';
import { ManorMapGround } from '../view/ground/ManorMapGround.ts';
import { ManorMapInputManager } from '../view/input/ManorMapInputManager.ts';
import { ManorMapLodManager } from '../view/lod/ManorMapLodManager.ts';
import { ManorMapView } from '../view/ManorMapView.ts';
import { ManorMapRenderer } from '../view/render/ManorMapRenderer.ts';
import { HallBottom } from './HallBottom.ts';
import { ManorMapAccessFriendUI } from './ManorMapAccessFriendUI.ts';

declare global {
  interface FarmMembers {
    /** The farm's scene: the map with the lobby's bars. */
    scene?: ManorMapUI | undefined;
  }
  interface ApcMembers {
    ManorMapUI?: typeof ManorMapUI;
  }
}

const MODS = [
  ManorMapGround,
  ManorMapCamera,
  ManorMapLodManager,
  ManorMapRenderer,
  ManorMapInputManager,
  ManorEditModeManager,
  ManorMapDebugView,
];

/** Id, type, corner cell (m, n), and size in cells. */
const SAMPLES = [
  [1, BuildingID.Warehouse, 56, 51, 7, 7],
  [2, BuildingID.Farmland, 66, 55, 3, 3],
  [3, BuildingID.Compound, 55, 62, 13, 17],
] as const;

/** The farm's scene: the map with the lobby's bars around it. */
export class ManorMapUI extends UIScene {
  static override PrefabRoute = R['manor-corePre'].map_ui.view.Manor;

  @bind(ManorMapView, 'mapView') mapViewComp!: ManorMapView;
  @bind(HallTop, 'hall_top_node') topUI!: HallTop;
  @bind(HallLeftNew, 'hall_left_node_new') leftUI!: HallLeftNew;
  @bind(HallBottom, 'hall_bottom_node') manorBottomUI!: HallBottom;
  @bind(ManorMapAccessFriendUI, 'nd_visit') accessFriendUI!: ManorMapAccessFriendUI;

  private get areas(): readonly (SlidingArea | HallBottom)[] {
    return [this.topUI, this.leftUI, this.manorBottomUI];
  }

  override onAsync(): Promise<void> {
    return this.mapViewComp.init(farm.map!, MODS);
  }

  override onInit(): void {
    farm.scene = this;
    game.SCENE = Scene.Farm;
    ui.closeAllDialog();
    flyCoin2.setNewKey(FlyCoinKey.Manor);
    farm.player?.startTipsToLandLord();
    for (const area of this.areas) area.mainView = this;
    this.retainer.on(view.adapter.event.ON_RESIZED, this.onResized, this);
    onNewDay(this, () => farm.manor?.catchUp());
  }

  override onOpen(): void {
    this.adaptShape();
    for (const area of this.areas) area.runInit();
    this.echo(() => this.showBars());
  }

  override onClose(): void {
    if (farm.scene === this) farm.scene = undefined;
  }

  private adaptShape(): void {
    const { ratio_type: shape } = view;
    const call = shape === RatioType.x18_9 ? 'sceen219' : shape === RatioType.Pad ? 'sceenIpad' : 'sceen169';
    for (const area of this.areas) area[call]();
  }

  private onResized(): void {
    this.adaptShape();
    for (const area of this.areas) area.fit();
  }

  /** Hides the bars while the player builds. */
  showBars(): void {
    const { emm } = this.mapViewComp;
    const isVisit = Boolean(farm.manor?.accessPlayer);
    if (!isVisit) this.accessFriendUI.hideUI();
    if (isVisit || !emm || emm.inNoneMode) this.showUI();
    else if (emm.inItemEditMode && emm.itemEditMode === ManorItemEditMode.Create) this.hideDownUI();
    else this.hideBars();
  }

  private hideBars(): void {
    for (const area of this.areas) area.hide();
  }

  /** On a friend's farm only shows the owner and the button that leads home. */
  showUI(): void {
    if (farm.manor?.accessPlayer) {
      this.hideBars();
      this.accessFriendUI.showUI();
    } else for (const area of this.areas) area.show();
  }

  hideUI(): void {
    this.hideBars();
    this.accessFriendUI.hideUI();
  }

  showDownUI(): void {
    this.manorBottomUI.show();
    this.leftUI.show();
  }

  hideDownUI(): void {
    this.manorBottomUI.hide();
    this.leftUI.hide();
  }

  /** For tests of the map: adds three buildings that exist only on this client. @outside */
  createMapTestData(): void {
    const map = farm.map!;
    for (const [id, type, m, n, width, height] of SAMPLES) {
      const item = map.instantiateItem(id, type);
      item.isoRect = new IsoRect().fromSize(new IsoVec(m, n), { width, height });
      map.addItem(item);
    }
  }
}

apc.defineVar('ManorMapUI', ManorMapUI);
skipManager.registerForUILayer(SkipID.ManorMapUI, ManorMapUI);
