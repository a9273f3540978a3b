// Handles all touches on the map. Editors come first, then the camera. A tap on the player's own farm selects an item and
// opens its screen.

import { input, type TouchEvent, touches, type Vec2 } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio, withClick } from '#client/framework/audio/clicks.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { isSecondTap } from '#client/framework/ui/SecondTap.ts';
import { CoinType } from '../../../../../framework/view/flycoin/CoinType.ts';
import { buildingConfigTable } from '../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType } from '../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { ManorAudioID } from '../../../audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../../../skip/SkipManager.ts';
import type { IsoVec } from '../../common/IsometricUtils.ts';
import { ManorBriefView } from '../../mods/brief/view/ManorBriefView.ts';
import { flyFrom } from '../../mods/builder/ManorBuildManager.ts';
import type { LandBuilding } from '../../mods/building/src/land/LandBuilding.ts';
import { ManorBuildingNameArea } from '../../mods/building/view/base/ManorBuildingNameArea.ts';
import { HandleType } from '../../mods/land/ManorLandManager.ts';
import { FlagView } from '../../mods/land/view/flag/FlagView.ts';
import { ManorPitchView } from '../../mods/pitch/view/ManorPitchView.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';
import { EventType, type ManorMapRenderable } from '../render/ManorMapRenderable.ts';
import { ManorMapInputItemController } from './ManorMapInputItemController.ts';
import { ManorMapInputTileController } from './ManorMapInputTileController.ts';

const KEY_STEP = 0.1;
const WHEEL_STEP = 0.03;
/** Scroll distance of one notch of a mouse wheel. */
const NOTCH = 100;
const DOUBLE_TAP_SECONDS = 0.5;
const KEYS: Readonly<Record<number, number>> = { 81: KEY_STEP, 69: -KEY_STEP };

export class ManorMapInputManager extends ManorMapViewMod {
  readonly event = { onSelectedObjChanged: new TinyEvent<[ManorMapRenderable?]>() };
  @val selectedObj: ManorMapRenderable | null = null;
  readonly itemController = new ManorMapInputItemController(this);
  readonly tileController = new ManorMapInputTileController(this);
  /**
   * Items that are being finished on the server. They ignore taps until shortly after the reply, so that a double tap opens
   * nothing.
   */
  private readonly finishing = new Set<ManorMapItem>();
  /** The first finger on the map. Only this one can tap. */
  private touch1: number | null = null;
  /** The last touch that began on the map. */
  private own = touches.lifted;

  override onInit(): void {
    const layer = this.mapView.input_layer;
    const { itemController, tileController } = this;
    const { controller } = this.camera!;
    NodeTool.onTouchStart(layer, (event) => {
      // A second tap on a button must not reach the map after the first one has removed the button.
      if (this.own === touches.lifted || !isSecondTap(event.getLocation())) this.touch1 ??= event.id;
      itemController.onTouchStart(event);
      tileController.onTouchStart(event);
      controller.onStart(event);
    });
    NodeTool.onTouchMove(layer, (event) => {
      itemController.onTouchMove(event);
      tileController.onTouchMove(event);
      controller.onMove(event);
    });
    const release = (event: TouchEvent): void => {
      if (event.type === 'touch-end') this.onItemRelease(event);
      itemController.onTouchEnd(event);
      tileController.onTouchEnd(event);
      controller.onRelease(event);
      this.touch1 = null;
      this.own = touches.lifted;
    };
    NodeTool.onTouchEnd(layer, release);
    NodeTool.onTouchCancel(layer, release);
    layer.on('mouse-wheel', this.turned, this);
    input.on('key-up', this.pressed, this);
  }

  override onDestroy(): void {
    input.off('key-up', this.pressed, this);
    this.itemController.dispose();
    super.onDestroy();
  }

  private pressed({ keyCode }: { keyCode: number }): void {
    const { scale, controller } = this.camera!;
    const step = KEYS[keyCode];
    if (step) controller.scaleByScreen(scale + step);
  }

  /** Limits a step to one notch. Trackpads send a gesture as many small steps. */
  private turned({ scrollY, getLocation }: { scrollY: number; getLocation(): Vec2 }): void {
    const { scale, controller } = this.camera!;
    const notches = Math.max(-1, Math.min(1, scrollY / NOTCH));
    controller.scaleByScreen(scale + notches * WHEEL_STEP, getLocation(), 0);
  }

  /** The view of the item at a point of the screen. */
  viewAt(point: Vec2): ManorMapRenderable | undefined {
    return this.renderer?.getItemViewByPolygonRegion(this.camera!.convertScreenToMapSpace(point));
  }

  // ---- taps

  onItemRelease(event: TouchEvent): void {
    const { isInControl, isPinch } = this.camera!.controller;
    if (isInControl || isPinch || event.id !== this.touch1 || !this.emm?.inNoneMode || !this.isSelfMap) return;
    const point = event.getLocation();
    const signed = this.renderer?.getItemViewBySign(point);
    const view = signed ?? this.viewAt(point);
    if (view?.linkedItem && this.finishing.has(view.linkedItem)) return;
    const flag = signed
      ? undefined
      : this.renderer?.getItemsByType(FlagView.Type).find(({ node }) => node.children[0]!.hitTest(point));
    if (flag && flag.sortIndex > (view?.sortIndex ?? -1)) this.selectBlackBlock(flag.defRect!.center);
    else if (!view) this.selectBlackBlock(this.camera!.convertScreenToIsoSpace(point));
    else withClick(event.touch, () => this.tap(view));
  }

  /** Handles a tap on an item. */
  tap(view: ManorMapRenderable): void {
    if (!this.selectByBuildState(view) && !this.selectByBuilding(view)) this.selectItem(view);
  }

  /** Finishes a building or plot whose construction time is over. */
  selectByBuildState(view: ManorMapRenderable): boolean {
    const item = view.linkedItem;
    if (item?.state !== ManorMapItemState.BuildingToBeConfirmed) return false;
    if (item.isLandExpand) void this.once(item, () => this.finishLand(item as LandBuilding));
    else if (buildingConfigTable.getBuildTypeByType(item.type) === BuildType.Community) {
      void skipManager.skip(SkipID.ExtendDialog, { extendType: 1, buildID: item.id });
      return false;
    } else void this.once(item, () => this.finishBuilding(item));
    return true;
  }

  private async once(item: ManorMapItem, finish: () => Promise<void>): Promise<void> {
    if (this.finishing.has(item)) return;
    this.finishing.add(item);
    await finish();
    this.scheduleOnce(() => this.finishing.delete(item), DOUBLE_TAP_SECONDS);
  }

  private async finishBuilding({ id }: ManorMapItem): Promise<void> {
    const done = await this.map.buildManager.confimBuilding(id);
    if (!done.ok) toast.show(done.err);
  }

  private async finishLand(item: LandBuilding): Promise<void> {
    const { map } = this;
    const { land } = map;
    const exp = land.getLandIsExpandByCnt(true)?.exp ?? 0;
    const done = await land.landExpand(item.landID!, HandleType.FINISH);
    if (!done.ok) {
      toast.show(done.err);
      return;
    }
    farm.manor?.audio.playManorAudio(ManorAudioID.BuildSuccess);
    flyFrom(item, CoinType.ManorExperience, exp);
    map.removeItem(item);
  }

  /** Selects a building and opens its screen. */
  selectByBuilding(view: ManorMapRenderable): boolean {
    const opening = this.openBuilding(view);
    return opening !== null;
  }

  /** Like `selectByBuilding`, but resolves when the screen is open. @outside */
  async selectByBuildingOfGuild(view: ManorMapRenderable): Promise<boolean> {
    const opening = this.openBuilding(view);
    await opening;
    return opening !== null;
  }

  private openBuilding(view: ManorMapRenderable): Promise<unknown> | null {
    const item = view.linkedItem;
    if (item?.state !== ManorMapItemState.Idle) return null;
    if (!item.isFarmland) this.cancelSelectByBuilding();
    const { building } = view;
    if (!building?.open) return null;
    this.selectItem(view);
    return building.open();
  }

  private selectBlackBlock(cell: IsoVec): void {
    if (!this.selectedObj) {
      this.selectUnlockLand(cell);
      return;
    }
    this.cancelSelectObj();
    this.cancelSelectByBuilding();
  }

  private selectUnlockLand(cell: IsoVec): void {
    const { land } = this.map;
    if (land.checkPointIsOfBeenExpandLand(cell)) return;
    const id = land.checkIsCanExpandLand(cell);
    if (id !== undefined) {
      playClickAudio();
      void skipManager.skip(SkipID.LandExpandDialog, { id });
    } else if (land.checkPointIsOfExpandingLand(cell) !== undefined) toast.show('正在扩建中!');
  }

  // ---- selection

  selectItem(view: ManorMapRenderable): void {
    const { linkedItem: item, building } = view;
    if (!item || !building || item.state === ManorMapItemState.Cannot) return;
    ManorBuildingNameArea.hide(this.mapView);
    // Fields show their crop instead of a name, and hints need the space.
    if (!item.isFarmland) ManorBuildingNameArea.show(this.mapView, building);
    if (view === this.selectedObj) return;
    if (!item.isFarmland) this.cancelSelectByBuilding();
    this.cancelSelectObj();
    view.isSelected = true;
    this.selectedObj = view;
    view.node.on(EventType.ITEM_REMOVE, this.cancelSelectObj, this);
    ManorBriefView.show(this.mapView, item);
    ManorPitchView.show(building);
    this.event.onSelectedObjChanged.emit(view);
  }

  cancelSelectObj(): void {
    const { selectedObj: view } = this;
    if (!view) return;
    view.node.off(EventType.ITEM_REMOVE, this.cancelSelectObj, this);
    view.isSelected = false;
    this.selectedObj = null;
    ManorBriefView.hide(this.mapView);
    ManorPitchView.hide();
    this.event.onSelectedObjChanged.emit();
  }

  /** Closes the seeds and tools. */
  cancelSelectByBuilding(): void {
    if (farm.player) farm.player.plantInfo.isPlantMode.value = false;
  }
}
