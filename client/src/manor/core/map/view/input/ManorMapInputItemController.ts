import { display, type TouchEvent } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { Retainer } from '#client/framework/retainer/retainer.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ManorArrowView } from '../../mods/arrow/ManorArrowView.ts';
import { ManorBuildEditManager } from '../../mods/builder/ManorBuildEditManager.ts';
import { ManorItemEditMode, ManorItemEditModeCreateState } from '../../mods/edit_mode/modes.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import type { ManorMapInputManager } from './ManorMapInputManager.ts';

/** How long a finger holds a building until the arrow shows, and until it can be moved. */
const ARROW_SECONDS = 0.3;
const HOLD_SECONDS = 1;
/** When a dragged building is this close to an edge of the screen, the map pans with the finger. */
const EDGE = { left: 400, right: 500, up: 300, down: 300 };
const PAN_RATIO = 1 / 30;

/** Starts moving a building after a long press, and drags the item that is being placed or moved. */
export class ManorMapInputItemController {
  /** The finger that drags an item. The camera ignores it. */
  touch1: { readonly id: number } | null = null;
  /** The item that is being placed or moved. */
  attackItem: ManorMapItem | null = null;
  private pressItem: ManorMapItem | null = null;
  private isPress = false;
  private readonly retainer = new Retainer();

  constructor(private readonly input: ManorMapInputManager) {}

  onTouchStart(event: TouchEvent): void {
    const { emm } = this.input;
    if (this.touch1 || !emm) return;
    const item = this.input.viewAt(event.getLocation())?.linkedItem;
    if (emm.inItemEditMode && emm.itemEditMode === ManorItemEditMode.Edit) {
      if (item && item === emm.map.buildEditManager.nowEditItem) this.touch1 = event.touch;
      else if (item?.state === ManorMapItemState.Idle) void this.changeTo(item);
    } else if (emm.inItemEditMode) {
      if (item && emm.itemEditModeCreateState === ManorItemEditModeCreateState.Prepare) this.touch1 = event.touch;
    } else if (emm.inNoneMode && this.input.isSelfMap && item?.state === ManorMapItemState.Idle) this.press(item);
  }

  private press(item: ManorMapItem): void {
    this.release();
    this.isPress = true;
    this.pressItem = item;
    this.retainer.scheduleOnce(() => ManorArrowView.show(this.input.mapView, item.isoRect), ARROW_SECONDS);
    this.retainer.scheduleOnce(() => this.touchHold(), HOLD_SECONDS);
  }

  private touchHold(): void {
    const { pressItem } = this;
    if (this.isPress && pressItem) void this.input.emm?.enterItemEditMode(pressItem);
    this.release();
  }

  private release(): void {
    if (!this.isPress) return;
    this.retainer.unscheduleAll();
    this.isPress = false;
    ManorArrowView.hide(this.input.mapView);
  }

  /** Saves the building that is being moved and continues with another one. */
  private async changeTo(item: ManorMapItem): Promise<void> {
    const { emm, map } = this.input;
    const moved = map.buildEditManager.nowEditItem;
    const done = await map.buildEditManager.saveItemEdit();
    if (!emm?.isValid) return;
    if (!done.ok) {
      toast.show('更新位置失败!');
      return;
    }
    if (moved !== map.buildEditManager.nowEditItem) return;
    emm.exitItemEditMode();
    await emm.enterItemEditMode(item);
  }

  onTouchMove(event: TouchEvent): void {
    if (event.id !== this.touch1?.id) return;
    const { attackItem: item } = this;
    const camera = this.input.camera!;
    if (!item?.viewRoot) return;
    const cell = camera.convertScreenToIsoSpace(event.getLocation());
    farm.map?.buildEditManager.moveTo(ManorBuildEditManager.around(item.isoRect, cell));
    const { x, y } = camera.convertIsoToScreenSpace(item.isoRect.center);
    const { width, height } = display.winSize;
    if (x > EDGE.left && x < width - EDGE.right && y > EDGE.down && y < height - EDGE.up) return;
    const [from, to] = [event.getStartLocation(), event.getLocation()];
    camera.changePosition({ x: (from.x - to.x) * PAN_RATIO, y: (from.y - to.y) * PAN_RATIO });
  }

  onTouchEnd(event: TouchEvent): void {
    this.release();
    if (event.id === this.touch1?.id) this.touch1 = null;
  }

  dispose(): void {
    this.retainer.dispose();
  }
}
