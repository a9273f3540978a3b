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
/** From one box to the next. */
const PITCH = 112;
const RIDE = 0.9; // s
/** Where goods drop onto the lower track, and how fast it carries them, in units a second. */
const CHUTE = { x: 170, height: 150 };
const SPEED = 240;
const DROP = 0.35; // s
/** How high new boxes come from, and what is packed into them. */
const ABOVE = 110;
/** How high a product lies in its box. */
const IN_BOX = 30;
/** Seconds between two hops of what waits to be collected. */
const HOP = 6;

function fallIn(node: Node, y: number): void {
  stopTweens(node);
  node.y = y + ABOVE;
  tween(node)
    .to(0.3, { y }, { easing: 'quadIn' })
    .to(0.1, { y: y + 12 }, { easing: 'quadOut' })
    .to(0.1, { y }, { easing: 'quadIn' })
    .start();
}

/** The hall of a factory: boxes ride to the machine, and what it has made drops onto the track below. */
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
  /** What is done. */
  @bindAll(Node, 'nd_goods') goods!: Node[];
  private mill: Mill | undefined;
  /** What the machine made when the hall was drawn last; nothing before the first time. */
  private making: string | undefined;
  /** Places where something lay then. */
  private stored: ReadonlySet<number> = new Set();
  private readonly sliding = new Set<Node>();
  /** Items by the nodes that show them. */
  private readonly pictures = new Map<Node, number | undefined>();
  private inviting: Node | undefined;
  private hopped = 0;

  override onLoad(): void {
    super.onLoad();
    this.schedule(this.count, 0.5);
    this.schedule(this.hop, HOP);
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
      if (!before.orders[i + 1] && mill.orders[i + 1]) fallIn(icon, IN_BOX);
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

  /** Whether it makes something else than before. */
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

  /** The boxes move up by one. */
  private ride(): void {
    this.upper.paused = false;
    stopTweens(this.nd_boxes);
    this.nd_boxes.x = -PITCH;
    tween(this.nd_boxes)
      .to(RIDE, { x: 0 })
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

  // ---- what is done

  /** Out of the machine, and along the track to its place. */
  private drop(node: Node): void {
    const icon = node.getChildByName('sp_icon')!;
    const way = CHUTE.x - node.x;
    this.sliding.add(node);
    this.lower.paused = false;
    stopTweens(icon);
    icon.setPosition(way, CHUTE.height);
    tween(icon)
      .to(DROP, { y: 0 }, { easing: 'quadIn' })
      .to(way / SPEED, { x: 0 })
      .call(() => {
        this.sliding.delete(node);
        this.lower.paused = this.sliding.size === 0;
        node.getChildByName('light')!.active = icon.active;
      })
      .start();
  }

  /** One after the other, so that nobody forgets them. */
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

  // ---- what the player carries

  /** Where it would go blinks; without a picture nothing does. */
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
