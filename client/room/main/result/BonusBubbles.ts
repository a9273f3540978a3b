import { bind, Label, Node, type SpriteFrame, type Vec2 } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2Time } from '#client/framework/shared/utils/times.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { rData } from '../tableinfo/RData.ts';
import { bonusText } from './bonusText.ts';
import './resultEvents.ts';

const log = logger('table');

/** Offsets from an icon: to the middle of its explanation, and to the tail of the bubble with the time left. */
const BESIDE = { x: 80, y: 90 };
const ABOVE = { x: 0, y: 70 };
/** Smallest distance between the explanation and the edge of the window. */
const MARGIN = 12;
const BUBBLE_SECONDS = 5;

/** Explains the icons in the strip of a result panel, and shows how long their cards still work. */
export class BonusBubbles extends XComponent {
  /** Backgrounds after a win and after a loss. */
  bubble_bg_spf: SpriteFrame[] = [];
  @bind(Node) node_bubble!: Node;
  @bind(Node) node_bubble_limit!: Node;
  private endTime = 0;

  override onLoad(): void {
    super.onLoad();
    const { retainer } = this;
    retainer.on('CLICK_WIN_ICON', this.explainBonus, this);
    retainer.on('SHOW_BUBBLE_TIME_LIMIT', this.showTimeLeft, this);
    retainer.on('BEGAN_SCROLL', () => void (this.node_bubble_limit.active = false), this);
  }

  private explainBonus(kind: number, place: Vec2, value: number): void {
    const { node_bubble: bubble } = this;
    if (bubble.active) {
      bubble.active = false;
      return;
    }
    bubble.active = true;
    const label = bubble.getChildByName('label')?.getComponent(Label);
    const background = bubble.getChildByName('bg');
    if (!label || !background) {
      log.error('气泡组件未找到');
      return;
    }
    const { isWin } = rData.isEyMode ? rData.resultInfo : rData.resultScoreInfo;
    label.string = bonusText(kind, value);
    label.horizontalAlign = label.string.length < 12 ? 'center' : 'left';
    label.node.color = isWin ? 0xc56d28 : 0x6a77a1;
    NodeTool.setSpriteFrame(background, this.bubble_bg_spf[isWin ? 0 : 1]!);
    background.setSize(label.node.width + 30, label.node.height + 45);
    this.putBubble(bubble, place, BESIDE);
    bubble.x = Math.min(bubble.x, (view.win_size.width - background.width) / 2 - MARGIN);
    this.unschedule(this.closeBubble);
    this.scheduleOnce(this.closeBubble, BUBBLE_SECONDS);
  }

  private readonly closeBubble = (): void => void (this.node_bubble.active = false);

  private putBubble(bubble: Node, place: Vec2, { x, y }: Vec2): void {
    const at = bubble.parent!.toLocal(place);
    bubble.setPosition(at.x + x, at.y + y);
  }

  private showTimeLeft(endTime: number, place: Vec2): void {
    this.endTime = endTime;
    this.node_bubble_limit.active = true;
    this.putBubble(this.node_bubble_limit, place, ABOVE);
    this.schedule(this.tickTimeLeft, 1);
    this.tickTimeLeft();
  }

  private readonly tickTimeLeft = (): void => {
    const left = this.endTime - serverSeconds();
    if (left >= 0) {
      NodeTool.setLabelForChild(this.node_bubble_limit, `剩余时间:${secondTimestamp2Time(left)}`);
      return;
    }
    this.node_bubble_limit.active = false;
    this.unschedule(this.tickTimeLeft);
  };
}
