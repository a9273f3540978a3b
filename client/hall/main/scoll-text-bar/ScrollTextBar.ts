import { bind, Label, type Node, Node as SceneNode } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface Doors {
    ScrollTextBar?: typeof ScrollTextBar;
  }
}

/** What to show after the new texts: a random one, or all in turn. */
export enum ScrollMode {
  Random = 1,
  Order = 2,
}

/** Scrolls texts from right to left, one at a time. Two labels are used in turn. */
export class ScrollTextBar extends XComponent {
  @bind(Label) text1!: Label;
  @bind(Label) text2!: Label;
  @bind(SceneNode) content!: Node;
  /** Units per second. */
  speed = 150;
  /** Seconds between two texts. */
  roundtime = 1;
  /** Seconds between two checks for new texts. */
  fresh_delay_s = 3;
  fresh_now_s = 0;
  scrolling = false;
  text1_go = false;
  text2_go = false;
  text1_inview = false;
  text2_inview = false;
  /** New texts, which are shown once and before all others. */
  stack: string[] = [];
  radom_pool: string[] = [];
  order: string[] = [];
  orderNum = 0;
  view_width = 0;

  override onLoad(): void {
    this.view_width = this.content.width;
  }

  put(texts: readonly string[], mode = ScrollMode.Random): void {
    this.stack.push(...texts);
    this.radom_pool = mode === ScrollMode.Random ? [...texts] : [];
    this.order = mode === ScrollMode.Order ? [...texts] : [];
  }

  restartScroll(): void {
    if (this.scrolling) return;
    this.scrolling = true;
    this.text1_inview = this.text2_inview = false;
    this.text1.node.x = this.text2.node.x = 0;
    this.start1();
  }

  stopScroll(): void {
    this.scrolling = false;
  }

  private readonly start1 = (): void => {
    [this.text1_go, this.text2_go] = [true, false];
    this.fill(this.text1);
  };

  private readonly start2 = (): void => {
    [this.text1_go, this.text2_go] = [false, true];
    this.fill(this.text2);
  };

  private fill(label: Label): void {
    label.string = this.nextText();
    label.node.x = 0;
  }

  private nextText(): string {
    const first = this.stack.shift();
    if (first !== undefined) return first;
    if (this.radom_pool.length > 0) return this.radom_pool[Math.floor(Math.random() * this.radom_pool.length)]!;
    if (this.order.length === 0) return '';
    const at = this.orderNum < this.order.length ? this.orderNum : 0;
    this.orderNum = (at + 1) % this.order.length;
    return this.order[at]!;
  }

  private isInView({ node }: Label): boolean {
    return node.x <= 0 && -this.view_width - node.width < node.x;
  }

  override update(dt: number): void {
    if (!this.scrolling) return;
    if (this.text1_go) this.text1.node.x -= dt * this.speed;
    if (this.text2_go) this.text2.node.x -= dt * this.speed;
    const [saw1, saw2] = [this.text1_inview, this.text2_inview];
    this.text1_inview = this.isInView(this.text1);
    this.text2_inview = this.isInView(this.text2);
    if (saw1 && !this.text1_inview) this.scheduleOnce(this.start2, this.roundtime);
    if (saw2 && !this.text2_inview) this.scheduleOnce(this.start1, this.roundtime);
    this.stopWhenEmpty(dt);
  }

  private stopWhenEmpty(dt: number): void {
    this.fresh_now_s += dt;
    if (this.fresh_now_s < this.fresh_delay_s) return;
    this.fresh_now_s = 0;
    if (!this.text1.string.trim() && !this.text2.string.trim()) this.scrolling = false;
  }
}

apc.defineVar('ScrollTextBar', ScrollTextBar);
