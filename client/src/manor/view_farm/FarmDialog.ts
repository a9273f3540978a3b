// The animals of one farm: feed them, wait, and collect what they give.

import { bind, bindAll, Label, Node, Skeleton, SkeletonData, Sprite, SpriteFrame, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import { WarehouseID } from '#client/protocol/items.ts';
import { watchVideo } from '../../common/watchVideo.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { animalBreedingConfigTable } from '../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { animalBuyConfigTable } from '../../generated/AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { ANIMALS } from '../core/animal/animations.ts';
import { type Animal, AnimalState, type Barn, manorFarm, NO_FEED, NO_GOLD, NO_ROOM } from '../core/animal/ManorFarm.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SpeedType } from '../core/freeSpeed/ManorFreeSpeed.ts';
import type { IsoRect } from '../core/map/common/IsometricUtils.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { showHarvest } from '../hint/Hint.ts';
import { HintDialogUI, HintType } from '../hint/HintDialog.ts';
import { ManorAddSpeedProduceDialog } from '../view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';

declare global {
  interface ApcMembers {
    FarmDialog?: typeof FarmDialog;
  }
}

interface Extra {
  /** The farm's building. */
  farmType: number;
  pos: IsoRect;
}

const { reportName } = BiReportName;
/** What is heard, and what is reported when the dialog opens. */
const KINDS: Readonly<Record<number, { sound: ManorAudioID; report: keyof typeof reportName }>> = {
  [BuildingID.DairyFarm]: { sound: ManorAudioID.Cow, report: 'manor_dairy_exposure' },
  [BuildingID.ChickenFarm]: { sound: ManorAudioID.Chicken, report: 'manor_chicken_exposure' },
  [BuildingID.SheepFarm]: { sound: ManorAudioID.Sheep, report: 'manor_sheep_exposure' },
};

const timeText = (seconds: number): string =>
  `${String(Math.floor(seconds / 60)).padStart(2, '0')}:${String(seconds % 60).padStart(2, '0')}`;

export class FarmDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_farm.view.FarmDialog;

  declare extra: Extra;

  @bind(Label) lbl_title!: Label;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_harvest!: Node;
  @bind(Sprite) sp_fodder!: Sprite;
  @bind(Label) lbl_fodder!: Label;
  @bindAll(Node, 'nd_tanks') tanks!: Node[];
  private readonly taps = new TapGuard();
  /** Hungry animals that the fodder has passed. */
  private readonly passed = new Set<number>();
  /** There is no more fodder to be carried. */
  private isEmpty = false;
  private figure: SkeletonData | null = null;

  private get barn(): Barn {
    const { farmType, pos } = this.extra;
    return { buildId: farmType, pos: { posX: pos.mMin, posY: pos.nMin } };
  }
  private get animals(): readonly Animal[] {
    return manorFarm.get(this.barn.pos);
  }
  private get row() {
    return animalBreedingConfigTable.get(this.barn.buildId)!;
  }
  private get feed(): number {
    return this.row.feedCost[0]![0];
  }
  private get places() {
    return animalBuyConfigTable.getAnimInfoByType(this.barn.buildId);
  }

  override onInit(): void {
    const { buildId } = this.barn;
    const { sound, report } = KINDS[buildId]!;
    BiReportMgr.reportEvent(reportName[report]);
    farm.manor?.audio.playManorAudio(sound);
    this.lbl_title.string = buildingConfigTable.getBuildDataByType(buildId)?.name ?? '';
    onTap(this.btn_close, () => this.ui_director?.close(this), this);
    onTap(this.btn_harvest, (tap) => this.once(() => this.collect(manorFarm.commandOneHarvest(this.barn)), tap), this);
    this.tanks.forEach((tank, i) => {
      onTap(tank.getChildByName('btn_act'), (tap) => this.act(i + 1, tap), this);
      onTap(tank.getChildByName('btn_video'), () => this.speedByVideo(i + 1), this);
    });
    const fodder = this.sp_fodder.node;
    const { x, y } = fodder;
    const putBack = (): void => fodder.setPosition(x, y);
    NodeTool.onClickStart(fodder, this.takeFodder, this);
    NodeTool.onTouchMove(fodder, this.carry, this);
    NodeTool.onTouchEnd(fodder, putBack, this);
    NodeTool.onTouchCancel(fodder, putBack, this);
    void this.load();
    void this.once(() => manorFarm.commandFarmInfo(this.barn));
    this.echo(() => this.refresh());
    this.schedule(this.count, 0.5);
  }

  private async load(): Promise<void> {
    const [figure, fodder] = await Promise.all([
      this.retainer.load(R['manor-res'].intoRes(SkeletonData, ANIMALS[this.barn.buildId]!.figure)),
      this.retainer.load(R.common.intoRes(SpriteFrame, `public/items/${this.feed}`)),
    ]);
    if (!this.isValid) return;
    this.figure = figure.value ?? null;
    this.sp_fodder.spriteFrame = fodder.value ?? null;
    this.refresh();
  }

  private takeFodder(): void {
    this.isEmpty = false;
    if (!this.taps.isBusy) this.passed.clear();
  }

  /** Feeds all whom the fodder passes, one after the other. */
  private carry(event: TouchEvent): void {
    if (this.isEmpty) return;
    const { node } = this.sp_fodder;
    const at = event.getLocation();
    const { x, y } = node.parent!.toLocal(at);
    node.setPosition(x, y);
    for (const { pos, state } of this.animals)
      if (state === AnimalState.HUNGER && this.tanks[pos - 1]!.hitTest(at)) this.passed.add(pos);
    if (!this.taps.isBusy) void this.feedPassed();
  }

  private async feedPassed(): Promise<void> {
    for (const place of this.passed) {
      this.isEmpty = !(await this.once(() => manorFarm.commandOperate(this.barn, place, 1)));
      if (this.isEmpty) this.passed.clear();
      else this.passed.delete(place);
    }
  }

  /** Whether it has been done. */
  private async once(ask: () => Promise<Result<unknown, string>>, tap?: TouchEvent): Promise<boolean> {
    const done = await this.taps.run(ask, tap);
    if (!done) return false;
    if (done.ok) return true;
    if (done.err === NO_GOLD && InsufficientCashDialog)
      InsufficientCashDialog.showUI(WarehouseID.Gold, () => this.ui_director?.close(this));
    else if (done.err === NO_FEED)
      askForGoods([{ id: this.feed, cnt: 1 }], { target: this, complete: () => this.refresh() });
    else if (done.err === NO_ROOM) void HintDialogUI.show(HintType.SPACE, { cb: () => void this.once(ask) });
    else toast.show(done.err);
    return false;
  }

  /** What the button of a trough does now. */
  private act(place: number, tap: TouchEvent): Promise<unknown> | undefined {
    const animal = this.animals.find(({ pos }) => pos === place);
    const { barn } = this;
    if (animal?.state === AnimalState.EAT && this.hasMoreAtWork()) {
      const { posX: x, posY: y } = barn.pos;
      const target = { targetProduceId: barn.buildId, targetSelect: 1, targetPos: { x, y } };
      return this.taps.run(() => ui.waitsOpen(ManorAddSpeedProduceDialog, target), tap);
    }
    if (!animal) {
      const buy = (): Promise<boolean> => this.once(() => manorFarm.commandBuy(barn, place), tap);
      if (this.places[place - 1]?.price.length === 0) return buy();
      return skipManager.skip(SkipID.BuyAnimalDialog, { farmType: barn.buildId, buyId: place, call: buy });
    }
    return this.once(() => {
      if (animal.state === AnimalState.HUNGER) return manorFarm.commandOperate(barn, place, 1);
      if (animal.state === AnimalState.EAT) return manorFarm.commandOperate(barn, place, 2, { isFree: this.isFree });
      return this.collect(manorFarm.commandOperate(barn, place, 3));
    }, tap);
  }

  /** A video is about one animal, also when several eat. */
  private async speedByVideo(place: number): Promise<void> {
    if (this.taps.isBusy || (await watchVideo()) === null || !this.isValid) return;
    const isDone = await this.once(() => manorFarm.commandOperate(this.barn, place, 2, { watchVideo: true }));
    if (isDone) toast.show('成功加速五分钟!');
  }

  private async collect(asking: Promise<Result<unknown, string>>): Promise<Result<unknown, string>> {
    const ready = this.animals.filter(({ state }) => state === AnimalState.PRODUCE_FINISH);
    const done = await asking;
    if (!done.ok || !this.isValid) return done;
    for (const { pos } of ready) {
      const isLeft = this.animals.some((one) => one.pos === pos && one.state === AnimalState.PRODUCE_FINISH);
      if (!isLeft) showHarvest(this.row, this.tanks[pos - 1]!.toWorld());
    }
    return done;
  }

  /** Then the player may speed up several at once. */
  private hasMoreAtWork(): boolean {
    const barns = farm.map?.getItemsByType(this.barn.buildId) ?? [];
    const animals = barns.flatMap(({ isoRect }) => manorFarm.get({ posX: isoRect.mMin, posY: isoRect.nMin }));
    return animals.filter(({ state }) => state === AnimalState.EAT).length > 1;
  }

  private get isFree(): boolean {
    const { buildId } = this.barn;
    const used = farm.player?.manorFreeSpeed.getUseCntByType(SpeedType.Farm, buildId) ?? 0;
    return used < this.row.freeAcceleration;
  }

  private refresh(): void {
    const { play } = ANIMALS[this.barn.buildId]!;
    this.lbl_fodder.string = `x${farm.player?.warehouse.get(this.feed).count ?? 0}`;
    this.tanks.forEach((tank, i) => {
      const animal = this.animals.find(({ pos }) => pos === i + 1);
      const skeleton = tank.getChildByName('animal')!.getComponent(Skeleton)!;
      skeleton.node.active = animal !== undefined;
      tank.getChildByName('nd_empty')!.active = animal === undefined;
      if (!animal || !this.figure) return;
      skeleton.data = this.figure;
      skeleton.skin = farm.player!.skin.animalSkinOf(this.barn.buildId);
      if (skeleton.animation !== play[animal.state]) skeleton.animation = play[animal.state];
    });
    this.count();
  }

  private readonly count = (): void => {
    const now = farm.manor?.serverTime ?? 0;
    const speedUps = farm.player!.manorFreeSpeed;
    const videos = this.isFree ? 0 : speedUps.getUseCntByVideo();
    this.tanks.forEach((tank, i) => {
      const animal = this.animals.find(({ pos }) => pos === i + 1);
      const left = Math.max(0, (animal?.endTime ?? 0) - now);
      const isEating = animal?.state === AnimalState.EAT;
      const price = animal
        ? isEating && !this.isFree
          ? miscellaneousConfigTable.priceOfTime(left)
          : 0
        : (this.places[i]?.price[0]?.[1] ?? 0);
      const button = tank.getChildByName('btn_act')!;
      const text = !animal ? '购买' : isEating ? '加速' : animal.state === AnimalState.HUNGER ? '喂养' : '收取';
      NodeTool.setLabel(button.getChildByName('label'), text);
      const label = button.getChildByName('price')!;
      NodeTool.setLabel(label, price > 0 ? price : '');
      label.color = animal || price <= farm.player!.warehouse.Gold ? INK.main : SHORT;
      button.getChildByName('gold')!.active = price > 0;
      const clock = tank.getChildByName('clock')!;
      clock.active = isEating;
      NodeTool.setLabel(clock.getChildByName('time'), timeText(left));
      const video = tank.getChildByName('btn_video')!;
      video.active = isEating && videos > 0;
      NodeTool.setLabelForChild(video, `${videos}/${speedUps.getMaxCntByType(SpeedType.Video, 1)}`);
      // Its button makes room for the one below.
      clock.y = video.active ? 76 : 40;
      button.y = video.active ? 28 : -24;
    });
  };
}

skipManager.registerForUILayer(SkipID.FarmDialog, FarmDialog);
apc.defineVar('FarmDialog', FarmDialog);
