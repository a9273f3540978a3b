import {
  bind,
  engine,
  instantiate,
  Label,
  Node,
  type Prefab,
  RichText,
  Sprite,
  type SpriteFrame,
  stopTweens,
  type Tween,
  tween,
} from '#engine';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { zIndex } from '../ui/UIZIndex.ts';
import { view } from '../view/View.ts';
import { XComponent } from '../x-component.ts';

const WIDTH = 742;
const MARGIN = 100;
const FONT_SIZE = 30;
/** Final height of a toast, and how long it takes to rise there. */
const REST_Y = 300;
const RISE_SECONDS = 0.75;
/** Longer texts stay longer: each character beyond the first 12 adds time, up to a limit. */
const SHORT_TEXT_LENGTH = 12;
const SECONDS_PER_CHARACTER = 0.1;
const MAX_EXTRA_SECONDS = 2;
const readingTime = (width: number): number =>
  Math.min(MAX_EXTRA_SECONDS, SECONDS_PER_CHARACTER * Math.max(0, width / FONT_SIZE - SHORT_TEXT_LENGTH));

/** The same text again within this time is a double tap, and isn't shown twice. */
const DOUBLE_TAP_MS = 500;

/** Toasts with plain or rich text. The nodes are copies of the templates and come from an object pool. */
class Toasts<T extends Label | RichText> {
  readonly shown: Node[] = []; // oldest first
  private readonly idle: Node[] = [];

  constructor(
    private readonly background: Node,
    private readonly text: T,
  ) {}

  take(): Node {
    const idle = this.idle.shift();
    if (idle) return idle;
    const item = instantiate(this.background);
    const text = instantiate(this.text.node);
    item.addChild(text, 0);
    text.setPosition(0, 0);
    text.active = true;
    return item;
  }

  textOf(item: Node): T {
    return item.children[0]!.getComponent(this.text.constructor as new () => T)!;
  }

  /** Removes a toast and returns it to the pool. */
  drop(item: Node): void {
    this.shown.splice(this.shown.indexOf(item), 1);
    stopTweens(item);
    item.removeFromParent();
    item.opacity = 0;
    item.active = false;
    this.idle.push(item);
  }
}

/** Short messages that rise over the screen one after another. */
export class ToastUI extends XComponent {
  @bind(Label) text!: Label;
  @bind(RichText) rich_text!: RichText;
  @bind(Node) mask!: Node;
  @bind(Node) bg!: Node;
  img_toastBg: SpriteFrame | null = null;
  /** Toasts don't cover this title while it is visible. */
  heading: Node | null = null;
  /** The title of the front dialog, which toasts must not cover either. */
  titleInFront: () => Node | null = () => null;
  /** The toast that blocks touches. */
  private masking: Node | null = null;
  private latest = { text: '', time: -Infinity };

  private hide_tween!: Tween<Node>;
  private plain!: Toasts<Label>;
  private rich!: Toasts<RichText>;

  static create(prefab: Prefab): ToastUI {
    const node = instantiate(prefab);
    const ui = node.getComponent(ToastUI)!;
    ui.prepare();
    NodeTool.getCanvas()!.addChild(node);
    node.zIndex = zIndex.Toast;
    return ui;
  }

  /** Call before the node is shown for the first time. */
  prepare(): void {
    this.hide_tween = tween(this.node)
      .to(0.2, { opacity: 0 })
      .call((node) => (node.active = false));
    this.plain = new Toasts(this.bg, this.text);
    this.rich = new Toasts(this.bg, this.rich_text);
    for (const node of [this.node, this.mask, this.bg, this.text.node, this.rich_text.node]) node.active = false;
  }

  show(text: string, withMask = false): void {
    this.rise(this.plain, text, withMask);
  }

  showRich(text: string, withMask = false): void {
    this.rise(this.rich, text, withMask);
  }

  private rise(toasts: Toasts<Label> | Toasts<RichText>, text: string, withMask: boolean): void {
    const { time } = engine;
    const isDoubleTap = text === this.latest.text && time - this.latest.time < DOUBLE_TAP_MS;
    if (isDoubleTap && !withMask) return;
    this.latest = { text, time };
    this.appear();
    const item = toasts.take();
    item.opacity = 0;
    item.active = true;
    this.node.addChild(item);
    item.getComponent(Sprite)!.spriteFrame = this.img_toastBg;
    const label = toasts.textOf(item);
    label.fontSize = FONT_SIZE;
    if (label instanceof Label) label.node.color = 0xffffff;
    label.string = text;
    label.updateSize();
    const { width } = label.node;
    item.width = width < WIDTH ? WIDTH : width + MARGIN;
    this.mask.active = withMask;
    if (withMask) this.masking = item;
    toasts.shown.push(item);
    item.y = 50;
    const rise = (): void =>
      void tween(item)
        .to(RISE_SECONDS, { y: this.restFor(item.height) })
        .start();
    tween(item)
      .delay(0.1 * toasts.shown.length)
      .to(0.15, { opacity: 255 })
      .call(rise) // by now, an opening dialog has its final size
      .delay(RISE_SECONDS + (withMask ? 0.6 : 0.6 + readingTime(width)))
      .to(0.25, { opacity: 0 })
      .call(() => {
        toasts.drop(item);
        if (this.masking === item) this.mask.active = false;
      })
      .start();
  }

  private restFor(height: number): number {
    const title = this.titleInFront();
    return Math.max(REST_Y, title ? this.above(title, height) : REST_Y);
  }

  /** The lowest position for a toast of this height. */
  private floorFor(height: number): number {
    const { heading } = this;
    return heading?.isValid && heading.activeInHierarchy ? this.above(heading, height) : -Infinity;
  }

  /** The position above a title, but always inside the window. */
  private above(title: Node, height: number): number {
    const top = { x: 0, y: title.y + title.height / 2 };
    const edge = view.win_size.height / 2;
    return Math.min(this.node.toLocal(title.parent!.toWorld(top)).y, edge - height) + height / 2;
  }

  /**
   * Moves older toasts up when a newer one reaches them, so that all can be read. At the top edge they are pushed down
   * instead.
   */
  override lateUpdate(): void {
    const toasts = this.node.children.filter((item) => item !== this.mask && item.active && item.opacity > 0);
    const newest = toasts.at(-1);
    if (newest) newest.y = Math.max(newest.y, this.floorFor(newest.height));
    for (let i = toasts.length - 2; i >= 0; i--) {
      const newer = toasts[i + 1]!;
      toasts[i]!.y = Math.max(toasts[i]!.y, newer.y + newer.height);
    }
    let top = view.win_size.height / 2;
    for (const toast of toasts) {
      toast.y = Math.min(toast.y, top - toast.height / 2);
      top = toast.y - toast.height / 2;
    }
  }

  private appear(): void {
    if (this.node.active && !this.hide_tween.running) return;
    this.hide_tween.stop();
    this.node.active = true;
    this.node.opacity = 255;
  }

  /** Removes all toasts at once. */
  hide(): void {
    stopTweens(this.node);
    this.hide_tween.start();
    for (const toasts of [this.plain, this.rich]) while (toasts.shown[0]) toasts.drop(toasts.shown[0]);
    this.mask.active = false;
    this.latest.text = '';
  }
}
