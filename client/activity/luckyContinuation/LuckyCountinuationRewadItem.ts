import { bind, Label, Node, stopTweens, tween } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { TipUI } from '#client/src/manor/core/tips/propTip.ts';
import { captionOf, kindOf, type Prize } from './prizes.ts';

const BLINKS = 6;

/** A prize on the board. */
export class LuckyCountinuationRewadItem extends XComponent {
  @bind(Node) nd_highLight!: Node;
  @bind(Label) lbl_reward!: Label;
  @bind(Node) nd_propIcon!: Node;
  private prize: Prize | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, this.explain, this);
  }

  initRender(prize: Prize, index: number, lastStop: number): void {
    this.prize = prize;
    const kind = kindOf(prize);
    const { url } = ConfigMgr.getConfigInfo(kind, prize.id, 'headUrl');
    this.lbl_reward.string = captionOf(prize).replace('(永久)', '\n(永久)');
    this.nd_highLight.opacity = index === lastStop ? 255 : 0;
    void showPicture(this.nd_propIcon, ModLoadAsset.loadGather(kind, url, this.retainer), 58);
  }

  private explain(): void {
    if (!this.prize) return;
    const { id } = this.prize;
    TipUI.show({ target: this.node, data: { id, effectType: warehouseConfigTable.get(id)?.effectType ?? 0 } });
  }

  /** The light passes over the prize. */
  passByTween(): void {
    stopTweens(this.nd_highLight);
    tween(this.nd_highLight).to(0.05, { opacity: 255 }).to(0.4, { opacity: 0 }).start();
  }

  /** The light stops on the prize, and stays on the last one. */
  selectTween(isLast: boolean, then: () => void): void {
    stopTweens(this.nd_highLight);
    const half = 0.5 / BLINKS;
    const course = tween(this.nd_highLight);
    for (let blink = 0; blink < BLINKS; blink++)
      course.set({ opacity: 255 }).delay(half).set({ opacity: 0 }).delay(half);
    course
      .set({ opacity: isLast ? 255 : 0 })
      .call(then)
      .start();
  }
}
