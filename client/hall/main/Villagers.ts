import { bindAll, Label, Node, stopTweens, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** X from the left edge of the window, Y of the feet, and scale. */
const PLACES = {
  [RatioType.x16_9]: { left: 310, y: -251, scale: 1 },
  [RatioType.x18_9]: { left: 450, y: -251, scale: 1 },
  [RatioType.Pad]: { left: 284, y: -330, scale: 1.12 },
};
const FADE_SECONDS = 0.25;
const HOP = 30;
const SPEECH_SECONDS = 2.6;
const WELCOME = '来啦？快请坐！';
const HARVEST = '庄稼熟了，去庄园看看吧！';
const SAYINGS = [
  '来，坐下打一局！',
  '今年的豆子真饱满！',
  '王炸可别急着出。',
  '四张一样的，先留着。',
  '地主来了，咱俩一起上！',
  '输赢不要紧，开心就好。',
];

/** The two villagers who greet the player in the lobby. They react to taps. */
export class Villagers extends XComponent {
  /** The farmer and the girl, with their speech bubbles. */
  @bindAll(Node, 'nd_people') people!: Node[];
  private isWelcomed = false;
  private said = WELCOME;

  override onLoad(): void {
    this.retainer.on(view.adapter.event.ON_RESIZED, this.place, this);
    this.place();
    for (const who of this.people) onTap(who.getChildByName('doll')!, () => this.onTap(who), this);
  }

  private place(): void {
    const { left, y, scale } = PLACES[view.ratio_type];
    this.node.setPosition(left - view.win_size.width / 2, y);
    this.node.scale = scale;
  }

  setShown(isShown: boolean): void {
    const { node } = this;
    stopTweens(node);
    if (isShown) node.active = true;
    tween(node)
      .to(FADE_SECONDS, { opacity: isShown ? 255 : 0 })
      .call(() => (node.active = isShown))
      .start();
    if (!isShown || this.isWelcomed) return;
    this.isWelcomed = true;
    this.say(user.redPointStatus.ripeFields > 0 ? HARVEST : WELCOME, this.people[1]!);
  }

  private onTap(who: Node): void {
    const doll = who.getChildByName('doll')!;
    if (doll.y !== 0) return;
    tween(doll)
      .to(0.16, { y: HOP }, { easing: 'sineOut' })
      .to(0.16, { y: 0 }, { easing: 'sineIn' })
      .to(0.1, { y: HOP / 4 }, { easing: 'sineOut' })
      .to(0.1, { y: 0 }, { easing: 'sineIn' })
      .start();
    const others = SAYINGS.filter((words) => words !== this.said);
    this.say(others[utils.random(0, others.length - 1)]!, who);
  }

  private say(words: string, who: Node): void {
    this.said = words;
    for (const other of this.people) NodeTool.setActivity(other.getChildByName('speech'), false);
    const bubble = who.getChildByName('speech')!;
    bubble.getComponentInChildren(Label)!.string = words;
    stopTweens(bubble);
    bubble.scale = 0.6;
    bubble.opacity = 0;
    bubble.active = true;
    tween(bubble)
      .to(0.2, { scale: 1, opacity: 255 }, { easing: 'backOut' })
      .delay(SPEECH_SECONDS)
      .to(0.2, { opacity: 0 })
      .call(() => (bubble.active = false))
      .start();
  }
}
