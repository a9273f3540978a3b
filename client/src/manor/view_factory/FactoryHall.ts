import {
  bind,
  bindAll,
  Label,
  Node,
  ProgressBar,
  Skeleton,
  SkeletonData,
  type SpriteFrame,
  stopTweens,
  tween,
} from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { secondTimestamp2Time } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import type { Mill, Order } from '../core/factory/production.ts';

const MOVE_IN = '04produce-1in2';
const WORK = '04produce-2ing2';
const MOVE_OUT = '04produce-3out';
/** Distance between two boxes. */
const BOX_DISTANCE = 112;
const RIDE_SECONDS = 0.9;
/** Where products drop onto the lower conveyor, and its speed in units per second. */
const CHUTE = { x: 170, height: 150 };
const CONVEYOR_SPEED = 240;
const DROP_SECONDS = 0.35;
/** Height from which new boxes and their content fall. */
const FALL_HEIGHT = 110;
/** Height of a product inside its box. */
const PRODUCT_HEIGHT = 30;
/** Interval at which finished products hop. */
const HOP_INTERVAL_SECONDS = 6;

function fallIn(node: Node, y: number): void {
  stopTweens(node);
  node.y = y + FALL_HEIGHT;
  tween(node)
    .to(0.3, { y }, { easing: 'quadIn' })
    .to(0.1, { y: y + 12 }, { easing: 'quadOut' })
    .to(0.1, { y }, { easing: 'quadIn' })
    .start();
}

/** The inside of a factory: boxes move to the machine, and finished products drop onto the conveyor below. */
export class FactoryHall extends XComponent {
  @bind(Node) wall!: Node;
  @bind(Skeleton, 'sk_machine') machine!: Skeleton;
  @bind(Skeleton, 'sk_trackRight') upper!: Skeleton;
  @bind(Skeleton, 'sk_trackLeft') lower!: Skeleton;
  @bind(Node) sk_light!: Node;
  @bind(Node) sp_product!: Node;
  @bind(ProgressBar) pgs_progress!: ProgressBar;
  @bind(Label) ltxt_time!: Label;
  @bind(Node) btn_speedUp!: Node;
  @bind(Label) ltxt_need!: Label;
  @bind(Node) nd_boxes!: Node;
  /** Finished products. */
  @bindAll(Node, 'nd_goods') goods!: Node[];
  private mill: Mill | undefined;
  /** Product and end time of the last refresh, to notice a change; undefined before the first one. */
  private making: string | undefined;
  /** Places in the store that were filled at the last refresh. */
  private stored: ReadonlySet<number> = new Set();
  private readonly sliding = new Set<Node>();
  /** Item shown by each node. */
  private readonly pictures = new Map<Node, number | undefined>();
  private inviting: Node | undefined;
  private hopped = 0;

  override onLoad(): void {
    super.onLoad();
    this.schedule(this.count, 0.5);
    this.schedule(this.hop, HOP_INTERVAL_SECONDS);
  }

  async load(factoryId: number): Promise<void> {
    const route = R['manor-res'].intoRes(SkeletonData, `spine/factory/machine${factoryId}`);
    const { value } = await this.retainer.load(route);
    if (!value || !this.isValid) return;
    this.machine.data = value;
    if (this.making) this.play(WORK);
  }

  show(mill: Mill | undefined): void {
    const before = this.mill;
    const isFirst = before === undefined;
    this.mill = mill;
    const head = mill?.orders[0];
    const hasMoved = this.runMachine(head, isFirst);
    this.nd_boxes.children.forEach((_, i) => {
      const icon = this.boxIcon(i)!;
      this.fill(icon, mill?.orders[i + 1]?.product);
      if (!before || !mill || hasMoved) return;
      if (before.slots <= i + 1 && mill.slots > i + 1) fallIn(icon.parent!, 0);
      if (!before.orders[i + 1] && mill.orders[i + 1]) fallIn(icon, PRODUCT_HEIGHT);
    });
    this.fill(this.sp_product, head?.product);
    const store = mill?.store ?? [];
    this.goods.forEach((node, i) => {
      const thing = store.find(({ place }) => place === i + 1);
      this.fill(node.getChildByName('sp_icon')!, thing?.product);
      if (thing && !isFirst && !this.stored.has(thing.place)) this.drop(node);
      node.getChildByName('light')!.active = thing !== undefined && !this.sliding.has(node);
    });
    this.stored = new Set(store.map(({ place }) => place));
    this.count();
  }

  private fill(node: Node, item: number | undefined): void {
    if (node === this.inviting) return;
    node.active = item !== undefined;
    if (item === this.pictures.get(node)) return;
    this.pictures.set(node, item);
    if (item !== undefined) showGood(node, { id: item }, this.retainer, Math.max(node.width, node.height));
  }

  // ---- the machine

  /** Updates the machine's animation. Returns true if it has started another product. */
  private runMachine(head: Order | undefined, isFirst: boolean): boolean {
    const isWorking = (head?.end ?? 0) > 0;
    this.sk_light.active = this.pgs_progress.node.active = this.btn_speedUp.active = isWorking;
    const making = isWorking ? `${head!.product} ${head!.end}` : '';
    const before = this.making;
    if (making === before) return false;
    this.making = making;
    if (isFirst) this.play(...(isWorking ? [WORK] : []));
    else this.play(...(before ? [MOVE_OUT] : []), ...(isWorking ? [MOVE_IN, WORK] : []));
    if (isWorking && !isFirst) this.ride();
    return true;
  }

  private play(...animations: string[]): void {
    if (!this.machine.data || animations.length === 0) return;
    const [first = '', ...others] = animations;
    this.machine.setAnimation(0, first, first === WORK);
    for (const name of others) this.machine.addAnimation(0, name, name === WORK);
  }

  /** Moves the boxes up by one place. */
  private ride(): void {
    this.upper.paused = false;
    stopTweens(this.nd_boxes);
    this.nd_boxes.x = -BOX_DISTANCE;
    tween(this.nd_boxes)
      .to(RIDE_SECONDS, { x: 0 })
      .call(() => (this.upper.paused = true))
      .start();
  }

  private readonly count = (): void => {
    const head = this.mill?.orders[0];
    if (!head?.end) return;
    const left = Math.max(0, head.end - (farm.manor?.serverTime ?? 0));
    this.ltxt_time.string = secondTimestamp2Time(left);
    this.pgs_progress.progress = 1 - left / Math.max(1, head.seconds);
    this.ltxt_need.string = String(miscellaneousConfigTable.priceOfTime(left));
  };

  // ---- finished products

  /** A product drops out of the machine and moves along the conveyor to its place. */
  private drop(node: Node): void {
    const icon = node.getChildByName('sp_icon')!;
    const way = CHUTE.x - node.x;
    this.sliding.add(node);
    this.lower.paused = false;
    stopTweens(icon);
    icon.setPosition(way, CHUTE.height);
    tween(icon)
      .to(DROP_SECONDS, { y: 0 }, { easing: 'quadIn' })
      .to(way / CONVEYOR_SPEED, { x: 0 })
      .call(() => {
        this.sliding.delete(node);
        this.lower.paused = this.sliding.size === 0;
        node.getChildByName('light')!.active = icon.active;
      })
      .start();
  }

  /** Finished products hop in turn, to remind the player to collect them. */
  private readonly hop = (): void => {
    const { goods } = this;
    const next = [...goods.keys()].map((i) => (this.hopped + 1 + i) % goods.length);
    const index = next.find((i) => this.stored.has(i + 1) && !this.sliding.has(goods[i]!));
    this.hopped = index ?? 0;
    if (index === undefined) return;
    const icon = goods[index]!.getChildByName('sp_icon')!;
    tween(icon)
      .to(0.5, { y: 30 }, { easing: 'elasticOut' })
      .delay(0.2)
      .to(0.5, { y: 0 }, { easing: 'elasticIn' })
      .start();
  };

  // ---- dragging a product

  /** The place for a dragged product blinks. Null stops it. */
  invite(picture: SpriteFrame | null): void {
    const { orders = [], slots = 0 } = this.mill ?? {};
    const free = orders.length === 0 ? this.sp_product : this.boxIcon(orders.length - 1);
    const place = picture && orders.length < slots ? free : undefined;
    if (place === this.inviting) return;
    const before = this.inviting;
    this.inviting = place;
    if (before) {
      stopTweens(before);
      before.opacity = 255;
      this.pictures.delete(before);
      this.show(this.mill);
    }
    if (!place) return;
    place.active = true;
    place.sprite!.spriteFrame = picture;
    tween(place)
      .repeatForever(
        tween(place).to(0.6, { opacity: 0 }, { easing: 'sineOut' }).to(0.6, { opacity: 255 }, { easing: 'sineIn' }),
      )
      .start();
  }

  private boxIcon(index: number): Node | undefined {
    return this.nd_boxes.children[index]?.getChildByName('nd_box')?.getChildByName('sp_icon') ?? undefined;
  }
}
