import { bind, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { List } from '#client/framework/list/List.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';

const { gift } = R['activity-assets'].texture;
const STEPS = [
  ['1、点击复制话题按钮进行复制话题', gift.record],
  ['2、关闭小程序，进入到朋友圈，长按发表朋友圈', gift.circle],
  ['3、点击粘贴复制话题内容', gift.sign],
  ['4、发表朋友圈', gift.friend],
  ['5、点击朋友圈的话题搜索到【Tovrak斗地主】', gift.spark],
  ['6、点击搜索出来的【Tovrak斗地主】小游戏进入到游戏内', gift.welfare],
] as const;
const PICTURE = 110;
/** Seconds. */
const PAUSE = 3;
const TURN = 0.1;

/** How a topic is shared, step by step. Turns its pages by itself until the player does. */
export class ShareTalkTeachDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_known!: Node;
  @bind(Node) btn_again!: Node;
  @bind(Node) btn_left!: Node;
  @bind(Node) btn_right!: Node;
  @bind(Label) lbl_page!: Label;
  @bind(Label) lbl_step!: Label;
  @bind(List) list!: List;

  override onInit(): void {
    NodeTool.onClickEnd(this.btn_close, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_known, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_again, () => apc.modFun.playClickAudio(), this);
    NodeTool.onClickEnd(this.btn_left, () => this.turn(this.list.curPageNum - 1), this);
    NodeTool.onClickEnd(this.btn_right, () => this.turn(this.list.curPageNum + 1), this);
    this.list.node.on('scrolling', () => this.unschedule(this.turnOn), this);
    this.list.node.on('scroll-ended', this.onPage, this);
    this.list.numItems = STEPS.length;
    this.onPage();
  }

  onStep(page: Node, index: number): void {
    const [text, picture] = STEPS[index]!;
    NodeTool.setLabel(page.getChildByName('lbl_text'), text);
    void showPicture(page.getChildByName('sp_picture')!, this.load(picture), PICTURE);
  }

  private async load(picture: AssetRoute<SpriteFrame>): Promise<SpriteFrame | null> {
    return (await this.retainer.load(picture)).value ?? null;
  }

  private readonly turnOn = (): void => this.turn((this.list.curPageNum + 1) % STEPS.length);

  private turn(page: number): void {
    this.list.skipPage(Math.min(Math.max(0, page), STEPS.length - 1), TURN);
    this.wait();
  }

  private onPage(): void {
    const page = this.list.curPageNum + 1;
    this.lbl_page.string = `${page}/${STEPS.length}`;
    this.lbl_step.string = `第 ${page} 步`;
    this.wait();
  }

  private wait(): void {
    this.unschedule(this.turnOn);
    this.scheduleOnce(this.turnOn, PAUSE);
  }
}
