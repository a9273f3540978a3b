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
/** Where a toast comes to rest, and how many seconds it takes to get there. */
const REST = 300;
const RISE = 0.75;
/** So many characters are read in passing; each further one takes a while, up to a limit. In seconds. */
const AT_A_GLANCE = 12;
const CHARACTER = 0.1;
const LONGEST = 2;
const readingTime = (width: number): number =>
  Math.min(LONGEST, CHARACTER * Math.max(0, width / FONT_SIZE - AT_A_GLANCE));

/** Who taps twice reads the same words once. */
const ECHO = 500; // ms

/** Toasts of one kind. They are copies of the templates and move between the screen and the cache. */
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

  /** Puts one back. */
  drop(item: Node): void {
    this.shown.splice(this.shown.indexOf(item), 1);
    stopTweens(item);
    item.removeFromParent();
    item.opacity = 0;
    item.active = false;
    this.idle.push(item);
  }
}

/** Short messages that float up, one after the other. */
export class ToastUI extends XComponent {
  @bind(Label) text!: Label;
  @bind(RichText) rich_text!: RichText;
  @bind(Node) mask!: Node;
  @bind(Node) bg!: Node;
  img_toastBg: SpriteFrame | null = null;
  /** A title that no toast covers while it is shown. */
  heading: Node | null = null;
  /** The title of the dialog in front, which it speaks of. */
  titleInFront: () => Node | null = () => null;
  /** The toast that brought the mask. */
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

  /** Before the node is shown for the first time. */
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
    const isEcho = text === this.latest.text && time - this.latest.time < ECHO;
    if (isEcho && !withMask) return;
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
        .to(RISE, { y: this.restFor(item.height) })
        .start();
    tween(item)
      .delay(0.1 * toasts.shown.length)
      .to(0.15, { opacity: 255 })
      .call(rise) // a dialog that is opening has its size by now
      .delay(RISE + (withMask ? 0.6 : 0.6 + readingTime(width)))
      .to(0.25, { opacity: 0 })
      .call(() => {
        toasts.drop(item);
        if (this.masking === item) this.mask.active = false;
      })
      .start();
  }

  private restFor(height: number): number {
    const title = this.titleInFront();
    return Math.max(REST, title ? this.above(title, height) : REST);
  }

  /** The lowest place for a toast of this height. */
  private floorFor(height: number): number {
    const { heading } = this;
    return heading?.isValid && heading.activeInHierarchy ? this.above(heading, height) : -Infinity;
  }

  /** Inside of the window, in any case. */
  private above(title: Node, height: number): number {
    const top = { x: 0, y: title.y + title.height / 2 };
    const edge = view.win_size.height / 2;
    return Math.min(this.node.toLocal(title.parent!.toWorld(top)).y, edge - height) + height / 2;
  }

  /** Who is overtaken moves up by the height of the newer one, so that both can be read. At the top they push back. */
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

  /** Takes all toasts away at once. */
  hide(): void {
    stopTweens(this.node);
    this.hide_tween.start();
    for (const toasts of [this.plain, this.rich]) while (toasts.shown[0]) toasts.drop(toasts.shown[0]);
    this.mask.active = false;
    this.latest.text = '';
  }
}
