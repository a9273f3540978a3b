// The inside of a factory: available products, current production and finished products. All factories share this screen.

import { bind, bindAll, Label, Node, Sprite, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { ok } from '#client/framework/shared/task/result.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import { WarehouseID } from '#protocol/items.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { manorFacPosConfigTable } from '../../generated/ManorFacPosConfigTable/ManorFacPosConfigTable.ts';
import { manorFactoryConfigTable } from '../../generated/ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import type { Granted } from '../../net/ask.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { Lack, manorFeedMill } from '../core/factory/ManorFeedMill.ts';
import type { Mill } from '../core/factory/production.ts';
import type { IsoRect } from '../core/map/common/IsometricUtils.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForRoom, tellRest } from '../core/warehouse/askForRoom.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { showHarvest } from '../hint/Hint.ts';
import { ManorAddSpeedProduceDialog } from '../view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { FactoryHall } from './FactoryHall.ts';
import { FactoryProduct } from './FactoryProduct.ts';
import { ProductionTip } from './ProductionTip.ts';
import { isOpen, type Product } from './products.ts';

export class FactoryView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_factory.view.FactoryView;

  @bind(Label) lbl_title!: Label;
  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  @bind(FactoryHall, 'nd_hall') hall!: FactoryHall;
  @bind(Node) btn_speedUp!: Node;
  @bind(Node) btn_harvest!: Node;
  @bind(Node) btn_feedInfoTip!: Node;
  /** Products that wait for the machine, next one first. */
  @bindAll(Node, 'nd_boxes') boxes!: Node[];
  /** Finished products. */
  @bindAll(Node, 'nd_goods') goods!: Node[];
  @bind(Sprite, 'nd_held') held!: Sprite;
  @bind(ProductionTip, 'nd_tip') tip!: ProductionTip;
  private readonly taps = new TapGuard();
  private isHumming = false;

  private get factoryId(): number {
    return (this.extra as { factoryId: number }).factoryId;
  }
  private get pos() {
    const { mMin: posX, nMin: posY } = (this.extra as { pos: IsoRect }).pos;
    return { posX, posY };
  }
  private get mill(): Mill | undefined {
    return manorFeedMill.get(this.pos);
  }
  private get isWorking(): boolean {
    return (this.mill?.orders[0]?.end ?? 0) > 0;
  }
  /** Price of the next production slot, in gold bars. */
  private get placePrice(): number {
    const places = manorFacPosConfigTable.getProductPosFormFactory(this.factoryId);
    return places[this.mill?.slots ?? 0]?.currency[0]?.[1] ?? 0;
  }
  private get products() {
    return manorFactoryConfigTable.getProductFormFactory(this.factoryId);
  }

  override onInit(): void {
    const model = manorFeedMill;
    BiReportMgr.reportEvent(BiReportName.reportName.manor_feed_exposure);
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.lbl_title.string = buildingConfigTable.getBuildDataByType(this.factoryId)?.name ?? '';
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_feedInfoTip, () => this.tip.showStaff(this.btn_feedInfoTip), this);
    this.tap(this.btn_speedUp, () => this.speedUp());
    this.tap(this.btn_harvest, () => this.collectAll());
    this.boxes.forEach((box) => this.tap(box.getChildByName('btn_open')!, () => this.openPlace()));
    this.goods.forEach((node, i) =>
      this.tap(node, async () => {
        const isThere = this.mill?.store.some(({ place }) => place === i + 1);
        return isThere ? this.collect(model.harvest(this.factoryId, this.pos, i + 1), Lack.room) : undefined;
      }),
    );
    void this.hall.load(this.factoryId);
    void model.getFeedMillInfo(this.factoryId, this.pos).then((reply) => reply.ok || toast.show(reply.err));
    this.echo(() => this.refresh());
    this.echo(() => this.hum(this.isWorking));
  }

  override onOpen(): void {
    // Depends on the stock of materials, so it runs as an effect.
    this.echo(() => (this.list.numItems = this.products.length));
    // A short list doesn't scroll, so that it stays still while a product is dragged.
    const { scrollView } = this.list;
    scrollView.vertical = scrollView.getMaxOffset().y > 0;
  }

  override onClose(): void {
    this.hum(false);
    manorFeedMill.clearCurFeedFactoryKey();
  }

  /** Plays the factory's sound while it works. */
  private hum(isOn: boolean): void {
    if (isOn === this.isHumming) return;
    this.isHumming = isOn;
    if (isOn) farm.manor?.audio.playManorAudio(ManorAudioID.Factory, true);
    else farm.manor?.audio.stopManorAudio(ManorAudioID.Factory);
  }

  private tap(button: Node, ask: () => Promise<Granted<unknown> | undefined>): void {
    onTap(button, (tap) => this.once(ask, tap), this);
  }

  private async once(ask: () => Promise<Granted<unknown> | undefined>, tap?: TouchEvent): Promise<void> {
    const done = await this.taps.run(ask, tap);
    if (done?.ok === false) toast.show(done.err);
  }

  // ---- production

  private refresh(): void {
    const { mill, placePrice } = this;
    const canPay = placePrice <= farm.player!.warehouse.Gold;
    this.boxes.forEach((box, i) => {
      const place = i + 1;
      const isOpen = place < (mill?.slots ?? 0);
      const isNext = place === mill?.slots;
      box.getChildByName('nd_box')!.active = isOpen;
      box.getChildByName('btn_open')!.active = isNext;
      box.getChildByName('nd_lock')!.active = !isOpen && !isNext;
      const price = box.getChildByName('btn_open')!.getChildByName('label')!;
      price.label!.string = String(placePrice);
      price.color = canPay ? INK.white : SHORT;
    });
    this.hall.show(mill);
  }

  /** `full`: error code of this request for a full warehouse. */
  private async collect(asking: Promise<Granted<unknown>>, full: number): Promise<Granted<unknown> | undefined> {
    const before = this.mill?.store ?? [];
    const done = await asking;
    if (!done.ok && done.code === full) {
      askForRoom();
      return undefined;
    }
    if (!done.ok || !this.isValid) return done;
    for (const { place, product } of before) {
      const row = this.products.find(({ productType }) => productType === product);
      const isLeft = this.mill?.store.some((thing) => thing.place === place);
      if (row && !isLeft) showHarvest(row, this.goods[place - 1]!.toWorld());
    }
    return done;
  }

  private async collectAll(): Promise<Granted<unknown> | undefined> {
    const done = await this.collect(manorFeedMill.commandOneHarvest(this.factoryId, this.pos), Lack.roomForAll);
    const isLeft = ({ productType }: Product): boolean =>
      this.mill?.store.some(({ product }) => product === productType) === true;
    if (done?.ok) tellRest(this.products.filter(isLeft));
    return done;
  }

  private async speedUp(): Promise<Granted<unknown> | undefined> {
    const atWork = [...manorFeedMill.mills.values()].filter(({ orders }) => (orders[0]?.end ?? 0) > 0);
    // With several factories at work, open the dialog that speeds up all of them.
    if (atWork.length > 1) {
      const { posX: x, posY: y } = this.pos;
      const targetProduceId = this.mill?.orders[0]?.product ?? 0;
      await ui.waitsOpen(ManorAddSpeedProduceDialog, { targetProduceId, targetSelect: 2, targetPos: { x, y } });
      return undefined;
    }
    const head = this.mill?.orders[0];
    const stored = this.mill?.store.length;
    const done = await manorFeedMill.speedUpProduction(this.factoryId, this.pos);
    if (!done.ok) return done.code === Lack.goldForSpeed ? this.toShop() : done;
    const row = this.products.find(({ productType }) => productType === head?.product);
    // A product that doesn't fit into the warehouse stays in the factory's store.
    if (row && this.isValid && this.mill?.store.length === stored) showHarvest(row, this.hall.sp_product.toWorld());
    return done;
  }

  private async openPlace(): Promise<Granted<unknown> | undefined> {
    if (this.placePrice > farm.player!.warehouse.Gold) return this.toShop();
    const done = await manorFeedMill.openProducBox(this.factoryId, this.pos);
    return !done.ok && done.code === Lack.goldForPlace ? this.toShop() : done;
  }

  /** Too few gold bars: shows where to buy them. */
  private toShop(): undefined {
    InsufficientCashDialog.showUI(WarehouseID.Gold, () => this.ui_director?.close(this));
  }

  // ---- products: a tap explains one, a drag into the factory produces it

  onListRender(row: Node, index: number): void {
    const product = this.products[index]!;
    const cell = row.getComponent(FactoryProduct)!;
    cell.show(product, this.retainer);
    for (const type of ['touch-start', 'touch-move', 'touch-end', 'touch-cancel']) row.off(type);
    const drag = (event: TouchEvent): void => {
      const { node } = this.held;
      node.active = isOpen(product);
      this.held.spriteFrame = cell.sp_icon.spriteFrame;
      const { x, y } = node.parent!.toLocal(event.getLocation());
      node.setPosition(x, y);
      this.hall.invite(node.active && this.isInHall(event) ? cell.sp_icon.spriteFrame : null);
    };
    const drop = (event: TouchEvent): void => {
      this.held.node.active = false;
      this.hall.invite(null);
      if (!this.isInHall(event) || !isOpen(product)) return;
      playClickAudio();
      void this.once(() => this.order(product));
    };
    NodeTool.onTouchMove(row, drag, this);
    NodeTool.onTouchEnd(
      row,
      () => {
        this.held.node.active = false;
        playClickAudio();
        this.tip.show(product, row, this.retainer);
      },
      this,
    );
    NodeTool.onTouchCancel(row, drop, this);
  }

  private isInHall(event: TouchEvent): boolean {
    const { x, y, width, height } = this.hall.wall.getBoundingBoxToWorld();
    const at = event.getLocation();
    return at.x > x && at.x < x + width && at.y > y && at.y < y + height;
  }

  private async order(product: Product): Promise<Granted<unknown> | undefined> {
    const { mill } = this;
    if (!mill || mill.orders.length >= mill.slots) {
      toast.show('没有可生产的位置！');
      return undefined;
    }
    const done = await manorFeedMill.addTask(this.factoryId, this.pos, product.productType);
    if (done.ok || done.code !== Lack.materials) return done;
    askForGoods(manorFeedMill.rawMaterialsPurchased(product.productType), { target: this });
    return undefined;
  }
}

const MILLS = [
  [SkipID.FeedMillDialog, BuildingID.FeedFactory],
  [SkipID.SugarMillDialog, BuildingID.SugarFactory],
  [SkipID.MilkMillDialog, BuildingID.DairyFactory],
  [SkipID.BakeryMillDialog, BuildingID.Bakery],
  [SkipID.TextileMillDialog, BuildingID.TextileMill],
  [SkipID.ClothingMillDialog, BuildingID.ClothingFactory],
] as const;
for (const [id, factoryId] of MILLS)
  skipManager.register(id, async (extra) => ok(await ui.waitsOpen(FactoryView, { ...(extra as object), factoryId })));
