import { bind } from '#engine';
import { view } from '#client/framework/view/View.ts';
import { SlidingArea } from '../main/SlidingArea.ts';
import { HallLeftActivityArea } from './HallLeftActivityArea.ts';

/** Distance from the edge while it is hidden. */
const AWAY = 222;

/** The left side of the lobby: a column of activities. */
export class HallLeftNew extends SlidingArea {
  @bind(HallLeftActivityArea) comp_hallLeftAct!: HallLeftActivityArea;
  protected override readonly axis = 'x';
  protected override readonly showTime = 0.2;
  private offset = 0;

  override runInit(): void {
    this.showTweenStart();
    this.comp_hallLeftAct.runInit();
  }

  override sceen169(): void {
    this.offset = 20;
  }

  override sceen219(): void {
    this.offset = 93;
  }

  override sceenIpad(): void {
    this.offset = 0;
  }

  protected override outside(): number {
    return -view.win_size.width / 2 - AWAY;
  }

  protected override inside(): number {
    return (this.node.width - view.win_size.width) / 2 + this.offset;
  }
}
