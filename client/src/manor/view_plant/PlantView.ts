// Seeds to drag onto empty fields, or the sickle for ripe ones. The map below stays active, and a tap on another field
// changes the content. The fields send the requests themselves.

import { bind, instantiate, Node, Sprite, SpriteFrame, stopTweens, type TouchEvent, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import { WarehouseID } from '#protocol/items.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { plantConfigTable } from '../../generated/PlantConfigTable/PlantConfigTable.ts';
import { HARVEST } from '../core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import type { FarmlandBuildingView } from '../core/map/mods/building/view/farmland/FarmlandBuildingView.ts';
import { harvestAll } from '../core/map/mods/building/view/farmland/harvestAll.ts';
import type { SeedInfo } from '../core/plant/ManorPlant.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { SeedBubble } from './SeedBubble.ts';

declare global {
  interface ApcMembers {
    PlantView?: typeof PlantView;
    listType?: typeof listType;
  }
}

export enum listType {
  SEED,
  TOOL,
}

const TIPS = ['拖动作物至空闲农田进行种植', '拖动工具或者双击成熟作物进行收割'];
/** Distance from the middle of a field within which a seed or the sickle works. */
const REACH = 80;
const LIFT = 50;

const priceOf = (seed: number): number => plantConfigTable.get(seed)?.buy[0]?.[1] ?? 0;

/** The current drag. */
interface Drag {
  cell: Node;
  /** Seed id, or `HARVEST` for the sickle. */
  use: number;
  from: Vec2;
  /** True after the drag has worked on the selected field. It then works on every field that it crosses. */
  isOpen: boolean;
}

export class PlantView extends UIPanel {
  static override PrefabRoute = R['manor-otherPre'].view_plant.view.plantView.PlantView;

  declare extra: { type: listType; targetFarmland: Node };

  @bind(Node) lbl_plantTips!: Node;
  @bind(Node) nd_seedList!: Node;
  @bind(Node) nd_seeds!: Node;
  /** Template, copied for each seed. */
  @bind(Node) nd_seed!: Node;
  @bind(Node) nd_tools!: Node;
  @bind(Node) btn_tool!: Node;
  @bind(Node) btn_harvest!: Node;
  @bind(Sprite, 'nd_held') held!: Sprite;
  @bind(SeedBubble, 'SeedBubble') bubble!: SeedBubble;
  @bind(Node) nd_staffInfo!: Node;
  /** The node of the tapped field. */
  selectFarmland: Node | null = null;
  plantViewType = listType.SEED;
  private drag: Drag | null = null;
  /** Price of seeds whose request is in progress. The money is only subtracted when the server replies. */
  private unpaid = 0;

  private get model() {
    return farm.player!.plantInfo;
  }

  override onInit(): void {
    const { isPlantMode } = this.model;
    isPlantMode.value = true;
    this.echo(() => {
      if (!isPlantMode.value) this.close();
    });
    this.model.getPlantInfo();
    for (const seed of this.model.seedInfo) this.addSeed(seed);
    this.listen(this.btn_tool, HARVEST);
    onTap(
      this.btn_harvest,
      () => {
        this.close();
        void harvestAll();
      },
      this,
    );
    const { type, targetFarmland } = this.extra;
    this.change(type, targetFarmland);
    farm.scene?.hideDownUI();
  }

  override onClose(): void {
    if (farm.map?.view?.emm?.inNoneMode) farm.scene?.showDownUI();
  }

  private close(): void {
    this.ui_director?.close(this);
  }

  /** Switches to another field. */
  change(type: listType, field: Node): void {
    this.selectFarmland = field;
    this.plantViewType = type;
    this.refreshSeedList();
  }

  refreshSeedList(): void {
    NodeTool.setLabel(this.lbl_plantTips.getChildByName('label'), TIPS[this.plantViewType]!);
    // The guide shows the same text in this place.
    this.lbl_plantTips.active = !farm.player?.tasks?.guideOPen;
    this.nd_seeds.active = this.plantViewType === listType.SEED;
    this.nd_tools.active = this.plantViewType === listType.TOOL;
  }

  /** Hides the seeds while the finger continues to sow. The farm's buttons return in the place of the population. */
  hideSeedList(): void {
    this.nd_seedList.opacity = 0;
    this.lbl_plantTips.active = false;
    this.nd_staffInfo.active = false;
  }

  // ---- seeds

  private addSeed({ plantId, needManorLv }: SeedInfo): void {
    const cell = instantiate(this.nd_seed);
    this.nd_seeds.addChild(cell);
    cell.active = true;
    const hasLevel = (farm.player?.lv ?? 0) >= needManorLv;
    NodeTool.setLabel(cell.getChildByName('lbl_name'), plantConfigTable.get(plantId)!.plantName);
    NodeTool.setLabel(cell.getChildByName('lbl_level'), hasLevel ? '' : `${needManorLv}级`);
    void this.retainer.load(R['manor-res'].intoRes(SpriteFrame, `farmland/seedIcon/${plantId}`)).then(({ value }) => {
      const icon = cell.getChildByName('sp_icon');
      if (!value || !icon) return;
      NodeTool.setSpriteFrame(icon, value);
      if (!hasLevel) Gray.setAllChilds(cell);
    });
    this.listen(cell, plantId);
  }

  // ---- dragging

  private listen(cell: Node, use: number): void {
    NodeTool.onTouchStart(cell, () => this.take(cell, use), this);
    NodeTool.onTouchMove(cell, (event) => this.move(event), this);
    const letGo = (event: TouchEvent): void => {
      // During the drag, the tapped field has to be first. A drop counts for any field, except behind the list of seeds.
      const at = event.getLocation();
      if (this.drag && !NodeTool.checkTouchInBoundingBox(at, cell.parent)) this.workOnFields(this.drag, at, true);
      this.drop();
    };
    NodeTool.onTouchEnd(cell, letGo, this);
    NodeTool.onTouchCancel(cell, letGo, this);
  }

  private take(cell: Node, use: number): void {
    if (this.drag) return;
    const { node } = this.held;
    const from = node.parent!.toLocal(cell.toWorld());
    const isLocked = use !== HARVEST && this.bubble.show(use);
    this.bubble.node.setPosition(from.x, from.y + cell.height / 2 + 8);
    if (isLocked) {
      this.scheduleOnce(() => this.drag || (this.bubble.node.active = false), 1.5);
      return;
    }
    this.drag = { cell, use, from: { x: from.x, y: from.y + LIFT }, isOpen: false };
    this.held.spriteFrame = cell.getChildByName('sp_icon')!.sprite!.spriteFrame;
    node.active = true;
    node.scale = 1;
    node.setPosition(from.x, from.y);
    cell.opacity = 0;
    tween(node)
      .to(0.06, { scale: 1.2, y: from.y + LIFT })
      .start();
  }

  private move(event: TouchEvent): void {
    const { drag } = this;
    if (!drag) return;
    const { node } = this.held;
    stopTweens(node);
    node.scale = 1.2;
    this.bubble.node.active = false;
    const space = node.parent!;
    const [start, now] = [space.toLocal(event.getStartLocation()), space.toLocal(event.getLocation())];
    node.setPosition(drag.from.x + now.x - start.x, drag.from.y + now.y - start.y);
    this.workOnFields(drag, event.getLocation());
  }

  /** Works on the fields near the finger or near the dragged picture, which is above it. */
  private workOnFields(drag: Drag, finger: Vec2, isDropped = false): void {
    const spots = [this.held.node.toWorld(), finger];
    for (const { viewRoot } of farm.map?.getItemsByType(BuildingID.Farmland) ?? []) {
      if (!viewRoot || (!drag.isOpen && !isDropped && viewRoot.node !== this.selectFarmland)) continue;
      const { x, y } = viewRoot.node.toWorld();
      if (spots.every((at) => Math.hypot(x - at.x, y - at.y) >= REACH)) continue;
      const field = viewRoot.building as FarmlandBuildingView;
      // Skip fields that are already sown before checking the money.
      if (drag.use !== HARVEST && !field.hasUseFor(drag.use)) continue;
      if (drag.use !== HARVEST && !this.canPay(drag.use)) return;
      drag.isOpen = true;
      void this.workOn(field, drag.use);
    }
  }

  private async workOn(field: FarmlandBuildingView, use: number): Promise<void> {
    const price = priceOf(use);
    this.unpaid += price;
    const isDone = await field.changeUI(use);
    this.unpaid -= price;
    if (!isDone || use === HARVEST || !this.isValid) return;
    this.hideSeedList();
    farm.scene?.showDownUI();
  }

  private canPay(seed: number): boolean {
    if (farm.player!.warehouse.get(WarehouseID.Money).count >= this.unpaid + priceOf(seed)) return true;
    this.drop();
    InsufficientCashDialog.showUI(WarehouseID.Money);
    return false;
  }

  private drop(): void {
    const { drag } = this;
    this.bubble.node.active = false;
    if (!drag) return;
    this.drag = null;
    stopTweens(this.held.node);
    this.held.node.active = false;
    drag.cell.opacity = 255;
    if (drag.isOpen || drag.use === HARVEST) this.close();
  }
}

apc.defineVar('PlantView', PlantView);
apc.defineVar('listType', listType);
skipManager.registerForUILayer(SkipID.PlantView, PlantView);
