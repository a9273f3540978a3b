// The animals of one building: feeding, speeding up and collecting.

import { bind, bindAll, Label, Node, SkeletonData, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { WarehouseID } from '#protocol/items.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { animalBreedingConfigTable } from '../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { animalBuyConfigTable } from '../../generated/AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import type { Granted } from '../../net/ask.ts';
import { ANIMALS } from '../core/animal/animations.ts';
import { type Animal, AnimalState, type Barn, LACKS, type Lacks, manorFarm } from '../core/animal/ManorFarm.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import type { IsoRect } from '../core/map/common/IsometricUtils.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { tellRest } from '../core/warehouse/askForRoom.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { showHarvest } from '../hint/Hint.ts';
import { HintDialogUI, HintType } from '../hint/HintDialog.ts';
import { ManorAddSpeedProduceDialog } from '../view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { FarmTips, FarmTipType, type SpeedUp } from './FarmTips.ts';
import { FodderItem } from './FodderItem.ts';
import { TankItem } from './TankItem.ts';

declare global {
  interface ApcMembers {
    FarmDialog?: typeof FarmDialog;
  }
}

interface Extra {
  /** Building id. */
  farmType: number;
  pos: IsoRect;
}

const { reportName } = BiReportName;
/** Sound of the animals, and the analytics event when the dialog opens. */
const KINDS: Readonly<Record<number, { sound: ManorAudioID; report: keyof typeof reportName }>> = {
  [BuildingID.DairyFarm]: { sound: ManorAudioID.Cow, report: 'manor_dairy_exposure' },
  [BuildingID.ChickenFarm]: { sound: ManorAudioID.Chicken, report: 'manor_chicken_exposure' },
  [BuildingID.SheepFarm]: { sound: ManorAudioID.Sheep, report: 'manor_sheep_exposure' },
};

/** Values of `operationType`. */
const [FEED, SPEED_UP, COLLECT] = [1, 2, 3] as const;

export class FarmDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_farm.view.FarmDialog;

  declare extra: Extra;

  @bind(Label) lbl_title!: Label;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_harvest!: Node;
  @bind(FodderItem) nd_fodder!: FodderItem;
  @bind(FarmTips) farmTips!: FarmTips;
  @bindAll(TankItem, 'nd_tanks') tanks!: TankItem[];
  private readonly taps = new TapGuard();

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

  override onInit(): void {
    const { buildId } = this.barn;
    BiReportMgr.reportEvent(reportName[KINDS[buildId]!.report]);
    this.playAudio();
    this.lbl_title.string = buildingConfigTable.getBuildDataByType(buildId)?.name ?? '';
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_harvest, (tap) => this.harvest(tap), this);
    for (const tank of this.tanks) {
      onTap(tank.btn_act, (tap) => this.act(tank, tap), this);
      onTap(tank.click, (tap) => this.touch(tank, tap), this);
    }
    this.nd_fodder.init(this.tanks, this.taps, {
      taken: (fodder) => this.tip(fodder, 40),
      moved: () => this.farmTips.hide(),
      feed: (tank) => this.feedOne(tank),
    });
    this.farmTips.taps = this.taps;
    this.farmTips.speedUp = (tank, how) => this.speedUp(tank, how);
    void this.load();
    void this.greet();
    this.echo(() => this.refresh());
    this.schedule(() => this.tanks.forEach((tank) => tank.count()), 0.5);
  }

  /** Loads the animals, then plays their sound. */
  private async greet(): Promise<void> {
    const isKnown = await this.once(() => manorFarm.commandFarmInfo(this.barn));
    if (!this.isValid) return;
    if (isKnown) this.playAudio();
    else this.ui_director?.close(this);
  }

  private playAudio(): void {
    farm.manor?.audio.playManorAudio(KINDS[this.barn.buildId]!.sound);
  }

  private async load(): Promise<void> {
    const { figure } = ANIMALS[this.barn.buildId]!;
    const { value } = await this.retainer.load(R['manor-res'].intoRes(SkeletonData, figure));
    if (value && this.isValid) for (const tank of this.tanks) tank.wear(value);
  }

  /** Shows the animals, followed by the next one to buy. */
  private refresh(): void {
    const { animals } = this;
    const { buildId } = this.barn;
    const free = animalBuyConfigTable
      .getAnimInfoByType(buildId)
      .find(({ buyId }) => !animals.some((one) => one.pos === buyId));
    this.tanks.forEach((tank, i) => {
      const animal = animals[i];
      tank.node.active = animal !== undefined || (i === animals.length && free !== undefined);
      if (tank.node.active) tank.init(buildId, animal?.pos ?? free!.buyId, animal);
    });
    this.nd_fodder.refreshUI(this.feed);
  }

  /** Sends a request unless another one is in progress. Returns true on success; otherwise shows what is missing. */
  private async once(ask: () => Promise<Granted<unknown>>, tap?: TouchEvent, lacks: Lacks = {}): Promise<boolean> {
    const done = await this.taps.run(ask, tap);
    if (!done) return false;
    if (done.ok) return true;
    const lack = lacks[done.code ?? 0];
    if (lack === 'gold') InsufficientCashDialog.showUI(WarehouseID.Gold, () => this.ui_director?.close(this));
    else if (lack === 'feed')
      askForGoods([{ id: this.feed, cnt: 1 }], { target: this, complete: () => this.refresh() });
    else if (lack === 'room')
      void HintDialogUI.show(HintType.SPACE, { cb: () => void this.once(ask, undefined, lacks) });
    else toast.show(done.err);
    return false;
  }

  /** The action of a trough's button: buy, feed, speed up or collect. */
  private act(tank: TankItem, tap: TouchEvent): Promise<unknown> | undefined {
    if (!tank.Animal) return this.buy(tank, tap);
    if (tank.Animal.state !== AnimalState.HUNGER) return this.touch(tank, tap);
    return this.feedOne(tank, tap);
  }

  /** Feeds an animal, which answers with its sound. */
  private async feedOne({ buyId }: TankItem, tap?: TouchEvent): Promise<boolean> {
    const isFed = await this.once(() => manorFarm.commandOperation(this.barn, buyId, FEED), tap, LACKS.operate);
    if (isFed) this.playAudio();
    return isFed;
  }

  private async buy({ buyId }: TankItem, tap: TouchEvent): Promise<void> {
    const call = async (): Promise<void> => {
      if (await this.once(() => manorFarm.commandBuy(this.barn, buyId), tap, LACKS.buy)) this.playAudio();
    };
    await skipManager.skip(SkipID.BuyAnimalDialog, { farmType: this.barn.buildId, buyId, call });
  }

  /** Handles a tap on the animal. */
  private async touch(tank: TankItem, tap: TouchEvent): Promise<void> {
    const state = tank.Animal?.state;
    if (state === AnimalState.HUNGER || state === AnimalState.EAT) this.playAudio();
    if (state === AnimalState.HUNGER) tank.complain();
    else if (state === AnimalState.EAT) await this.taps.run(async () => this.tip(tank.sk_animal.node, 96, tank), tap);
    else if (state === AnimalState.PRODUCE_FINISH)
      await this.once(
        async () => {
          await tank.touched();
          return this.collect(manorFarm.commandOperation(this.barn, tank.buyId, COLLECT));
        },
        tap,
        LACKS.operate,
      );
  }

  /** Shows the tip at this height above the fodder or an animal. */
  private tip(thing: Node, height: number, tank?: TankItem): void {
    const { node } = this.farmTips;
    const { x, y } = node.parent!.toLocal(thing.toWorld());
    node.setPosition(x, y + height);
    this.farmTips.initFodder(tank ? FarmTipType.Animal : FarmTipType.FODDER, this.barn.buildId, tank);
  }

  /** A video speeds up one animal. Otherwise, if several are eating, the player can speed up all of them. */
  private async speedUp(tank: TankItem, how: SpeedUp): Promise<boolean> {
    const { buildId, pos } = this.barn;
    if (how.watchVideo || !this.hasMoreAtWork())
      return this.once(
        () => manorFarm.commandOperation(this.barn, tank.buyId, SPEED_UP, how),
        undefined,
        LACKS.operate,
      );
    const target = { targetProduceId: buildId, targetSelect: 1, targetPos: { x: pos.posX, y: pos.posY } };
    await this.taps.run(() => ui.waitsOpen(ManorAddSpeedProduceDialog, target));
    return true;
  }

  private async harvest(tap: TouchEvent): Promise<void> {
    const isDone = await this.once(() => this.collect(manorFarm.commandOneHarvest(this.barn)), tap, LACKS.batch);
    if (isDone && this.animals.some(({ state }) => state === AnimalState.PRODUCE_FINISH)) tellRest([this.row]);
  }

  private async collect(asking: Promise<Granted<unknown>>): Promise<Granted<unknown>> {
    const ready = this.tanks.filter(
      ({ node, Animal: animal }) => node.active && animal?.state === AnimalState.PRODUCE_FINISH,
    );
    const done = await asking;
    if (!done.ok || !this.isValid) return done;
    for (const tank of ready) {
      if (tank.Animal?.state === AnimalState.PRODUCE_FINISH) continue;
      showHarvest(this.row, tank.sk_animal.node.toWorld());
      void tank.harvest();
    }
    return done;
  }

  /** True if more than one animal of this kind is eating. */
  private hasMoreAtWork(): boolean {
    const barns = farm.map?.getItemsByType(this.barn.buildId) ?? [];
    const animals = barns.flatMap(({ isoRect }) => manorFarm.get({ posX: isoRect.mMin, posY: isoRect.nMin }));
    return animals.filter(({ state }) => state === AnimalState.EAT).length > 1;
  }
}

skipManager.registerForUILayer(SkipID.FarmDialog, FarmDialog);
apc.defineVar('FarmDialog', FarmDialog);
