import { bind, Label, type Node, Sprite, SpriteFrame, type TouchEvent, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import type { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { AnimalState } from '../core/animal/ManorFarm.ts';
import type { TankItem } from './TankItem.ts';

interface Handlers {
  taken: (fodder: Node) => void;
  moved: () => void;
  /** Resolves to true if the animal was fed. */
  feed: (tank: TankItem) => Promise<boolean>;
}

/** Dragging the fodder further than this closes its tip. */
const HELD = 20;

/** The farm's fodder. Dragged over the troughs, it feeds the animals one after the other. */
export class FodderItem extends XComponent {
  @bind(Sprite) sp_fodder!: Sprite;
  @bind(Label) lbl_num!: Label;
  private tanks: readonly TankItem[] = [];
  private taps!: TapGuard;
  private handlers!: Handlers;
  private readonly passed = new Set<TankItem>();
  /** True when the fodder has run out. */
  private isEmpty = false;
  private home: Vec2 = { x: 0, y: 0 };

  /** `taps` is shared with the dialog, so that only one request runs at a time. */
  init(tanks: readonly TankItem[], taps: TapGuard, handlers: Handlers): void {
    this.tanks = tanks;
    this.taps = taps;
    this.handlers = handlers;
    const { node } = this.sp_fodder;
    this.home = { x: node.x, y: node.y };
    NodeTool.onTouchStart(node, this.take, this);
    NodeTool.onTouchMove(node, this.carry, this);
    NodeTool.onTouchEnd(node, this.fodderRecover, this);
    NodeTool.onTouchCancel(node, this.fodderRecover, this);
  }

  refreshUI(feed: number): void {
    this.lbl_num.string = `x${farm.player?.warehouse.get(feed).count ?? 0}`;
    void this.retainer.load(R.common.intoRes(SpriteFrame, `public/items/${feed}`)).then(({ value }) => {
      if (value && this.isValid) this.sp_fodder.spriteFrame = value;
    });
  }

  private take(): void {
    this.isEmpty = false;
    if (!this.taps.isBusy) this.passed.clear();
    this.handlers.taken(this.sp_fodder.node);
  }

  private carry(event: TouchEvent): void {
    if (this.isEmpty) return;
    const { node } = this.sp_fodder;
    const at = event.getLocation();
    const { x, y } = node.parent!.toLocal(at);
    node.setPosition(x, y);
    if (Math.max(Math.abs(x - this.home.x), Math.abs(y - this.home.y)) > HELD) this.handlers.moved();
    for (const tank of this.tanks)
      if (tank.node.active && tank.Animal?.state === AnimalState.HUNGER && tank.node.hitTest(at)) this.passed.add(tank);
    if (!this.taps.isBusy) void this.feedPassed();
  }

  private fodderRecover(): void {
    this.sp_fodder.node.setPosition(this.home.x, this.home.y);
    this.handlers.moved();
  }

  private async feedPassed(): Promise<void> {
    for (const tank of this.passed) {
      this.isEmpty = !(await this.handlers.feed(tank));
      if (this.isEmpty) this.passed.clear();
      else this.passed.delete(tank);
    }
  }
}
