import { bind, Label, stopTweens, tween } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';

const STAY_MS = 180_000;
const SHAKE = { way: 10, s: 0.1, times: 3, pause: 4 };

/** Button that leads back to a closed offer for some minutes. */
export class RoomPayOneCrl extends XComponent {
  @bind(Label) label_time!: Label;
  private startX = 0;
  private end = 0;

  override onLoad(): void {
    super.onLoad();
    this.startX = this.node.x;
    this.node.active = false;
    onTap(this.node, this.open, this);
    this.retainer.on('PAY_ONE_SHOW', this.show, this);
    this.retainer.on('PAY_ONE_HIDE', this.hide, this);
    this.retainer.on('LOSS_RETURNED', this.hide, this);
  }

  private show(): void {
    this.hide();
    RoomPayData.isShowIcon = true;
    this.node.active = true;
    this.end = serverNow() + STAY_MS;
    this.shake();
    this.countDown();
    this.schedule(this.countDown, 1);
  }

  private hide(): void {
    this.unschedule(this.countDown);
    stopTweens(this.node);
    this.node.x = this.startX;
    this.node.active = false;
    RoomPayData.isShowIcon = false;
  }

  private shake(): void {
    const { way, s, times, pause } = SHAKE;
    const course = tween(this.node);
    for (let time = 0; time < times; time++) course.to(s, { x: this.startX + way }).to(s, { x: this.startX - way });
    course.set({ x: this.startX }).delay(pause).repeatForever().start();
  }

  private readonly countDown = (): void => {
    const left = Math.floor((this.end - serverNow()) / 1000);
    if (left <= 0) this.hide();
    else this.label_time.string = utils.secondTimestamp2TimeMS(left);
  };

  private open(): void {
    void ui.waitsOpen(apc.PayOneDialog, { isClick: true });
  }
}
