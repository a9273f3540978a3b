import { instantiate, Label, type Node, Prefab, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { floatScale } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildTask } from '../../../builder/ManorBuildManager.ts';
import { ManorBuildingExtra } from './ManorBuildingExtra.ts';

/** The builders' animation for each stage. */
const WORK = ['jianzao_01hammer', 'jianzao_02saw', 'jianzao_03paint'] as const;
const STAGES = WORK.length;
const TICK_SECONDS = 0.5;
/** Scale of the construction pictures, for buildings and for land. */
const SITE = [1.28, 1.28] as const;
const LAND = [1.2, 0.8] as const;

/** A building under construction: grows in three stages, with the remaining time above it. */
export class ManorBuilderBuildingEffect extends ManorBuildingExtra {
  private stage = 0;
  private clock: Node | null = null;
  private builders: Node[] = [];

  protected override onShow(): void {
    this.root.enableCulling = false;
    this.stage = 0;
    const camera = this.root.camera;
    if (camera) this.root.retainer.on(camera.event.onCameraScale, this.fitClock, this);
    // Visitors don't get the remaining time from the server.
    if (this.root.isSelfMap) void this.showClock();
    this.tick();
    this.schedule(this.tick, TICK_SECONDS);
  }

  override hide(): void {
    this.unscheduleAllCallbacks();
    this.stage = 0;
    if (this.root.camera) this.root.retainer.off(this.root.camera.event.onCameraScale, this.fitClock, this);
    this.clock?.destroy();
    this.clock = null;
    this.dismiss();
    this.view.setBuildingImage();
    this.root.enableCulling = true;
  }

  private dismiss(): void {
    for (const node of this.builders.splice(0)) node.destroy();
  }

  private async showClock(): Promise<void> {
    const route = R['manor-corePre'].intoRes(Prefab, 'map/mods/building/view/extra/clock/BuildingClock');
    const { value } = await this.retainer.load(route);
    const layer = this.root.mapView?.getLayerNode(ManorMapViewLayer.Float);
    if (!value || !layer || this.stage === 0 || this.clock) return;
    this.clock = instantiate(value);
    layer.addChild(this.clock);
    this.onPlace();
    this.fitClock();
    this.tick();
  }

  override onPlace(): void {
    this.clock?.setPosition(this.node.x, this.node.y + this.view.top * 0.4);
  }

  private fitClock(): void {
    if (this.clock) this.clock.scale = floatScale(this.root.camera!.scale, 1, 1.2);
  }

  private get task(): ManorBuildTask | undefined {
    const item = this.root.linkedItem;
    return item ? this.root.map?.buildManager.getTaskByBuildingId(item.id) : undefined;
  }

  private readonly tick = (): void => {
    const { task } = this;
    const now = farm.manor?.serverTimestamp ?? 0;
    const all = task ? task.finishInitialTimestamp - task.startTimestamp : 1;
    // The device's clock may be slightly behind the server's.
    const left = task ? Math.min(all, Math.max(0, task.finishTimestamp - now)) : 0;
    this.showStage(Math.min(STAGES, 1 + Math.floor((STAGES * (all - left)) / all)));
    if (!this.clock) return;
    this.clock.getComponentInChildren(ProgressBar)!.progress = 1 - left / all;
    this.clock.getComponentInChildren(Label)!.string = secondeTime2DHMS(Math.ceil(left / 1000));
  };

  private showStage(stage: number): void {
    if (stage === this.stage) return;
    this.stage = stage;
    const { width = 1, height = 1 } = this.root.linkedItem?.isoRect ?? {};
    const [short, long] = [Math.min(width, height), Math.max(width, height)];
    const isLand = this.root.linkedItem?.isLandExpand;
    if (isLand) this.view.setBuildingImage(undefined, LAND);
    else this.view.setBuildingImage(`${short}${long}${stage}`, SITE);
    this.dismiss();
    const sides = short === 1 ? ([-1] as const) : ([-1, 1] as const);
    this.builders = sides.map((side) => this.builder(side, WORK[stage - 1]!));
    for (const node of this.builders) this.view.buildingView.addChild(node);
  }
}
