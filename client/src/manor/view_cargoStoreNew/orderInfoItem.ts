import { bind, Label, Layout, Node, SpriteFrame, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeDHM } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { fillChildren } from '../../common/visual/childRows.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { watchFor } from '../../common/watchVideo.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { customerOf, Handle, type ManorCargoStores, type Order, OrderStatus } from '../core/cargo/ManorCargoStores.ts';
import { countDataType } from '../core/cargo/ManorCargoStoresType.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { goodsNewItem } from './goodsNewItem.ts';

export { OrderStatus as OrderTagStatus };

/** Actions of an order that concern the whole board. */
export interface OrderBoard {
  /** False after the board has closed. */
  readonly isValid: boolean;
  /** Plays the delivery. The reward then flies to the player from this point. */
  sendOff(order: Order, from: Vec2): void;
  askForGoods(order: Order): void;
}

const VIDEO = '模拟经营货栈看视频加速';
const COLOUR = { fair: 0x7a564e, dear: 0xd93131 } as const;
const HEAD_SIZE = 84;
const REWARD_SIZE = 40;
/** With more items than this, the list scrolls. */
const SIDE_BY_SIDE = 6;
/** Maximum widths of the two lists. */
const WIDTH = { goods: 330, rewards: 224 } as const;
/** Positions of the two buttons when both are visible. */
const PLACES = { free: -48.834, pay: 87.048 } as const;

/** Arranges the cells in a row and scales them down if they are too wide. */
function fit(row: Node, gap: number, room: number): void {
  const layout = row.getComponent(Layout)!;
  layout.spacingX = gap;
  layout.updateLayout();
  row.scale = Math.min(1, room / Math.max(1, row.width));
}

/** A customer's order, or the waiting time until the next one. */
export class orderInfoItem extends XComponent {
  @bind(Node) itemBg!: Node;
  @bind(Node) itemBg2!: Node;
  @bind(Node) nd_customer!: Node;
  @bind(Node) sp_head!: Node;
  @bind(Node) nameBg!: Node;
  @bind(Node) nd_oparte!: Node;
  @bind(Node) nd_goods!: Node;
  @bind(List) sv_goods!: List;
  @bind(Node) nd_reward!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_delivery!: Node;
  @bind(Node) nd_speed!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_free!: Node;
  @bind(Label) lbl_freeCnt!: Label;
  @bind(Node) btn_pay!: Node;
  @bind(Label) lbl_num!: Label;
  private data!: Order;
  private board!: OrderBoard;
  private readonly taps = new TapGuard();

  private get cargo(): ManorCargoStores {
    return farm.player!.cargo;
  }

  override onLoad(): void {
    const tap = (button: Node, work: () => Promise<void>): void =>
      onTap(
        button,
        (event) => {
          return this.taps.run(work, event);
        },
        this,
      );
    tap(this.btn_cancel, () => this.discard());
    tap(this.btn_delivery, () => this.deliver());
    tap(this.btn_free, () => this.hurryByVideo());
    tap(this.btn_pay, () => this.hurryForGold());
    this.schedule(this.count, 1);
    this.echo(() => {
      for (const button of [this.btn_cancel, this.btn_delivery]) Gray.show(button, this.cargo.isPlayTruckAnimation);
    });
  }

  init(order: Order, board: OrderBoard): void {
    this.data = order;
    this.board = board;
    const isWaiting = order.status === OrderStatus.Refresh;
    const isReady = !isWaiting && this.cargo.isInStock(order);
    this.itemBg.active = !isReady;
    this.itemBg2.active = isReady;
    this.nd_oparte.active = this.nd_customer.active = !isWaiting;
    this.nd_speed.active = isWaiting;
    if (isWaiting) this.showWait();
    else this.showOrder();
  }

  // ---- an order

  private showOrder(): void {
    const { needItems, rewards, headId } = this.data;
    void showPicture(this.sp_head, this.loadHead(headId), HEAD_SIZE);
    NodeTool.setLabelForChild(this.nameBg, customerOf(this.data));
    const scrolls = needItems.length > SIDE_BY_SIDE;
    this.sv_goods.node.active = scrolls;
    this.sv_goods.numItems = scrolls ? needItems.length : 0;
    fillChildren(this.nd_goods, scrolls ? [] : needItems, (cell, good) => cell.getComponent(goodsNewItem)!.init(good));
    fit(this.nd_goods, 0, WIDTH.goods);
    fillChildren(this.nd_reward, rewards, (cell, { id, cnt }) => {
      showGood(cell.children[0]!, { id }, this.retainer, REWARD_SIZE);
      NodeTool.setLabel(cell.children[1], calcValueZh(cnt));
    });
    fit(this.nd_reward, rewards.length > 3 ? 0 : 20, WIDTH.rewards);
  }

  onGoodsListRender(cell: Node, index: number): void {
    cell.getComponent(goodsNewItem)!.init(this.data.needItems[index]!);
  }

  private async loadHead(id: string): Promise<SpriteFrame | null> {
    return (await this.retainer.load(R['manor-res'].intoRes(SpriteFrame, `order/head/${id}`))).value ?? null;
  }

  private async discard(): Promise<void> {
    const { cargo, data } = this;
    if (cargo.isPlayTruckAnimation) return;
    const discard = (): Promise<unknown> => cargo.cargoStoresOrderHandle(data.id, Handle.Discard);
    if (data.status === OrderStatus.Transport) toast.show('订单已发货，无法取消');
    // The delivery button is next to this one, so ask first.
    else if (cargo.isInStock(data)) tipsUI.ask('货物已备齐，确定删除该订单吗？', discard);
    else await discard();
  }

  private async deliver(): Promise<void> {
    const { cargo, data, board } = this;
    if (cargo.isPlayTruckAnimation) return;
    if (!cargo.isInStock(data)) {
      board.askForGoods(data);
      return;
    }
    const from = this.node.toWorld();
    const isSent = await cargo.cargoStoresOrderHandle(data.id, Handle.Deliver);
    if (isSent) board.sendOff(data, from);
  }

  // ---- waiting time

  private showWait(): void {
    const [used = 0, limit = 0] = this.cargo.getCountData(countDataType.videoRefresh);
    const isFree = used < limit;
    this.btn_free.active = isFree;
    this.btn_free.x = PLACES.free;
    this.btn_pay.x = isFree ? PLACES.pay : 0;
    this.lbl_freeCnt.string = `${limit - used}/${limit}`;
    this.count();
  }

  private get left(): number {
    return Math.max(0, this.data.endTime - (farm.manor?.serverTime ?? 0));
  }
  private get price(): number {
    return miscellaneousConfigTable.priceOfTime(this.left);
  }

  private readonly count = (): void => {
    if (!this.nd_speed.active) return;
    this.lbl_time.string = secondTimestamp2TimeDHM(this.left);
    this.lbl_num.string = String(this.price);
    this.lbl_num.node.color = this.price > (farm.player?.warehouse.Gold ?? 0) ? COLOUR.dear : COLOUR.fair;
  };

  private async hurryByVideo(): Promise<void> {
    const { id } = this.data;
    if ((await watchFor(VIDEO, 0)) !== null) await this.cargo.cargoRefreshAddSpeed(true, id);
  }

  private async hurryForGold(): Promise<void> {
    if (this.price > (farm.player?.warehouse.Gold ?? 0)) InsufficientCashDialog.showUI(WarehouseID.Gold);
    else await this.cargo.cargoRefreshAddSpeed(false, this.data.id);
  }
}
