import { bind, engine, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { playDraw } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { tellNoDraw } from '../core/lucky/ManorLuckyRoom.ts';

const PICTURE_SIZE = 34;

/** Chooses the number of draws. */
export class ManorLuckyRoomMoreDraw extends XComponent {
  @bind(Node) btn_sub!: Node;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_max!: Node;
  @bind(Node) btn_draw!: Node;
  @bind(Label) lbl_num!: Label;
  @bind(Node) nd_item!: Node;
  maxCount = 0;
  nowCount = 0;
  private shownAt = -Infinity;

  private get lucky() {
    return farm.player!.lucky;
  }

  override onLoad(): void {
    super.onLoad();
    const choose = (button: Node, count: () => number): void => onTap(button, () => this.choose(count()), this);
    choose(this.btn_sub, () => this.nowCount - 1);
    choose(this.btn_add, () => this.nowCount + 1);
    choose(this.btn_max, () => this.maxCount);
    onTap(this.btn_draw, () => this.drawMany(), this);
  }

  show(): void {
    const { lucky } = this;
    const { id, cnt } = lucky.ticket;
    const owned = farm.player!.warehouse.get(id).count;
    this.maxCount = Math.min(Math.floor(owned / Math.max(1, cnt)), lucky.getDrawNum());
    this.node.active = true;
    this.shownAt = engine.time;
    void showPicture(this.nd_item, lucky.getItemIcon(id), PICTURE_SIZE);
    this.choose(this.maxCount);
  }

  hide(): void {
    this.node.active = false;
  }

  /** True right after opening, to ignore the second tap of a double tap. */
  get isFresh(): boolean {
    return isSecondTap(this.shownAt);
  }

  private choose(count: number): void {
    this.nowCount = Math.max(1, Math.min(count, this.maxCount));
    this.lbl_num.string = String(this.nowCount);
    NodeTool.setLabel(this.nd_item.getChildByName('lbl_cnt'), `x${this.nowCount * this.lucky.ticket.cnt}`);
  }

  private async drawMany(): Promise<void> {
    const { lucky } = this;
    if (lucky.isPaying) return;
    playDraw();
    const drawn = await lucky.drawReward(this.nowCount);
    if (!drawn.ok) tellNoDraw(drawn);
    else if (this.isValid) {
      this.hide();
      lucky.event.showDrawTween.emit();
    }
  }
}
