import { bind, Node, RichText, stopTweens, tween } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { manorRadioManager, RadioSceneType } from '#client/src/common/ManorRadioManager.ts';
import { Scene } from '#protocol/numbers.ts';

/** Units per second. */
const SPEED = 80;
const MARGIN = 5;
const GAP_SECONDS = 0.5;

/** Shows the server's broadcasts one after the other. */
export class HallRadioUI extends XComponent {
  @bind(RichText) lbl_radioContent!: RichText;
  @bind(Node) nd_radioMask!: Node;
  @bind(Node) sp_radioBg!: Node;
  /** Duration of the current message's way across the strip, in seconds. */
  time = 0;
  isManor = false;
  curRadioType = RadioSceneType.Hall;

  override onLoad(): void {
    this.isManor = game.SCENE === Scene.Farm;
    this.curRadioType = this.isManor ? RadioSceneType.Manor : RadioSceneType.Hall;
    this.retainer.on(manorRadioManager.event.onReceived, this.onReceived, this);
    if (!this.isManor) this.remind();
    this.next();
  }

  private readonly remind = (): void => this.retainer.scheduleOnce(this.remind, manorRadioManager.remind());

  private onReceived(): void {
    if (!this.node.active) this.next();
  }

  private next(): void {
    const { manorRadioManager: radio } = apc;
    this.node.active = radio!.getRadioListLen(this.curRadioType) > 0;
    if (!this.node.active) return;
    const { node } = this.lbl_radioContent;
    this.lbl_radioContent.string = radio!.getFirstRadio(this.curRadioType)!;
    const { width } = this.nd_radioMask;
    const distance = width + 2 * MARGIN + node.width;
    this.time = distance / SPEED;
    stopTweens(node);
    node.x = width / 2 + MARGIN;
    tween(node)
      .by(this.time, { x: -distance })
      .delay(GAP_SECONDS)
      .call(() => this.next())
      .start();
  }
}
