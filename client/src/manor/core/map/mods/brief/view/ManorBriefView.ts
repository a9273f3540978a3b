// Shows the remaining time of the selected building or crop, and the buttons that speed it up.

import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { watchVideo } from '../../../../../../common/watchVideo.ts';
import BiReportMgr from '../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../framework/BI_report/BiReportName.ts';
import { miscellaneousConfigTable } from '../../../../../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { plantConfigTable } from '../../../../../../generated/PlantConfigTable/PlantConfigTable.ts';
import type { Granted } from '../../../../../../net/ask.ts';
import { ManorAddSpeedProduceDialog } from '../../../../../view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { InsufficientCashDialog } from '../../../../../view_warehouse/InsufficientCashDialog.ts';
import { SpeedType } from '../../../../freeSpeed/ManorFreeSpeed.ts';
import { type ManorMapItem, ManorMapItemState } from '../../../src/ManorMapItem.ts';
import { ManorMapViewLayer } from '../../../view/ManorMapView.ts';
import {
  floatScale,
  manorClass,
  ManorMapItemViewType,
  ManorMapOverlay,
} from '../../../view/render/ManorMapRenderable.ts';
import { BUILDING_NO_GOLD } from '../../builder/ManorBuildManager.ts';
import { CROP_NO_GOLD, FarmlandBuilding } from '../../building/src/farmland/FarmlandBuilding.ts';
import type { LandBuilding } from '../../building/src/land/LandBuilding.ts';
import { HandleType } from '../../land/ManorLandManager.ts';

/** Offset of the price from the button's middle, next to its icon. */
const BESIDE_ICON = 12;
const HOUR_SECONDS = 3600;

@manorClass({ type: ManorMapItemViewType.Brief, template: R['manor-corePre'].map.mods.brief.view.ManorBriefView })
export class ManorBriefView extends ManorMapOverlay {
  @bind(Node) btn_speed!: Node;
  /** Speeds up for watching a video. */
  @bind(Node) btn_video!: Node;
  @bind(Label) speed_label_price!: Label;
  @bind(Node) speed_icon_price!: Node;
  @bind(ProgressBar) pro_time!: ProgressBar;
  @bind(Label) lbl_name!: Label;
  @bind(Label) speed_time!: Label;
  private item: ManorMapItem | null = null;
  /** The item whose speed-up request is in progress. Further taps on it are ignored. */
  private asking: ManorMapItem | null = null;

  override onLoad(): void {
    onTap(this.btn_speed, () => this.speed(false), this);
    onTap(this.btn_video, () => this.speedByVideo(), this);
  }

  override onReuse(item: ManorMapItem): void {
    this.item = item;
    this.setLayer(ManorMapViewLayer.Float);
    this.setPositionFromIso(item.isoRect.center);
    this.node.y -= 10;
    this.onMapScaleChange();
    this.onMapScaleChangeEvent();
    const { retainer } = this.root;
    retainer.echo(() => this.refresh());
    retainer.schedule(() => this.refresh(), 1);
  }

  override onRecycle(): void {
    this.item = null;
  }

  override onMapScaleChange(): void {
    this.node.scale = floatScale(this.root.camera!.scale, 1.1, 1.3);
  }

  // ---- what is running

  private get crop(): FarmlandBuilding | null {
    const { item } = this;
    return item instanceof FarmlandBuilding && item.nowPlant && item.residueTime > 0 ? item : null;
  }

  /** Remaining seconds; undefined when nothing is running. */
  private get left(): number | undefined {
    if (this.crop) return this.crop.residueTime;
    if (this.item?.state !== ManorMapItemState.Building) return undefined;
    const task = this.root.map?.buildManager.getTaskByBuildingId(this.item.id);
    return task && Math.max(0, (task.finishTimestamp - farm.manor!.serverTimestamp) / 1000);
  }

  private get isFree(): boolean {
    const { crop, item } = this;
    const free = farm.player?.manorFreeSpeed;
    if (crop) return free?.getSpeedIsFree(SpeedType.Plant, crop.nowPlant!.seedId) ?? false;
    return free?.getSpeedIsFree(SpeedType.BuildSpeed, item?.type ?? 0) ?? false;
  }

  private refresh(): void {
    const { left, crop } = this;
    this.node.active = left !== undefined;
    if (left === undefined) return;
    const { isFree } = this;
    const free = farm.player!.manorFreeSpeed;
    this.speed_icon_price.active = !isFree;
    this.speed_label_price.node.x = isFree ? 0 : BESIDE_ICON;
    this.speed_label_price.string = isFree ? '免费加速' : String(miscellaneousConfigTable.priceOfTime(left));
    const videos = free.getUseCntByVideo();
    this.btn_video.active = !isFree && videos > 0;
    NodeTool.setLabel(this.btn_video.getChildByName('label'), `${videos}/${free.getMaxCntByType(SpeedType.Video, 1)}`);
    this.pro_time.node.active = crop !== null;
    if (!crop) return;
    const { seedId, startTime, endTime } = crop.nowPlant!;
    this.lbl_name.string = plantConfigTable.get(seedId)?.plantName ?? '';
    // The label has only minutes and seconds, so a full hour would read as 00.
    this.speed_time.string = secondTimestamp2TimeMS(Math.min(Math.ceil(left), HOUR_SECONDS - 1), '分', '秒');
    this.pro_time.progress = 1 - left / Math.max(1, endTime - startTime);
  }

  // ---- speed-ups

  private async speedByVideo(): Promise<void> {
    const { item, isFree, crop } = this;
    if (!item || this.asking === item) return;
    const { videoSpeedCnt_btn_click, videoSpeedPeople_btn_click } = BiReportName.reportName;
    const what = crop ? '种植加速' : item.isLandExpand ? '土地扩建' : '建筑建造加速';
    if (crop) BiReportMgr.replaceTipsReport({ rData: videoSpeedCnt_btn_click, tipStr: [what] });
    if ((await watchVideo()) === null || this.item !== item) return;
    void this.speed(true, isFree);
    BiReportMgr.replaceTipsReport({ rData: videoSpeedPeople_btn_click, tipStr: [what] });
  }

  private async speed(watchVideo: boolean, isFree = this.isFree): Promise<void> {
    const { item, crop } = this;
    if (!item || this.asking === item) return;
    if (crop && !watchVideo && this.hasMoreCrops) {
      const { mMin: x, nMin: y } = crop.isoRect;
      const extra = { targetProduceId: crop.nowPlant!.seedId, targetSelect: 0, targetPos: { x, y } };
      void ui.waitsOpen(ManorAddSpeedProduceDialog, extra);
      return;
    }
    this.asking = item;
    const done = await (crop
      ? crop.commandSpeedRequest(isFree, watchVideo)
      : this.speedBuilding(item, isFree, watchVideo));
    if (this.asking === item) this.asking = null;
    if (done?.ok && watchVideo) toast.show('成功加速五分钟!');
    if (!done || done.ok) return;
    const isShort = !item.isLandExpand && done.code === (crop ? CROP_NO_GOLD : BUILDING_NO_GOLD);
    if (isShort) InsufficientCashDialog.showUI(WarehouseID.Gold);
    else toast.show(done.err);
  }

  /** With more than one growing crop, the player may speed up several at once. */
  private get hasMoreCrops(): boolean {
    const fields = this.root.map!.getItemsByType(this.item!.type) as FarmlandBuilding[];
    return fields.filter((field) => field.nowPlant && field.residueTime > 0).length > 1;
  }

  private async speedBuilding(item: ManorMapItem, isFree: boolean, watchVideo: boolean): Promise<Granted<unknown>> {
    const { buildManager, land } = this.root.map!;
    const task = buildManager.getTaskByBuildingId(item.id);
    if (!item.isLandExpand) return buildManager.speedBuilding(task?.id ?? item.id, isFree, watchVideo);
    const done = await land.landExpand((item as LandBuilding).landID!, HandleType.SPEED, isFree, watchVideo);
    if (done.ok && task && done.value) {
      task.finishTimestamp = done.value.endTime * 1000;
      buildManager.checkAnswer(task);
      if (item.viewRoot) this.root.input?.selectByBuildState(item.viewRoot);
    }
    return done;
  }
}
