import { bind, Label, Node, type SpriteFrame } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showPicture } from './visual/showPicture.ts';

const TURN_SECONDS = 0.1;

/** Explains something step by step, one page each. Turns the pages automatically until the player does. */
export abstract class StepsDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_pre!: Node;
  @bind(Node) btn_next!: Node;
  @bind(Label) lbl_pageNum!: Label;
  @bind(Label) lbl_stepWrite!: Label;
  @bind(List) list!: List;

  protected abstract readonly steps: readonly (readonly [text: string, picture: AssetRoute<SpriteFrame>])[];
  /** Length of a picture's longer side. */
  protected readonly pictureSize: number = 110;
  /** Seconds for which a page is shown. */
  protected readonly pause: number = 3;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.showSteps();
  }

  protected showSteps(): void {
    onTap(this.btn_pre, () => this.turn(this.list.curPageNum - 1), this);
    onTap(this.btn_next, this.onNext, this);
    this.list.node.on('scrolling', () => this.unschedule(this.turnOn), this);
    this.list.node.on('scroll-ended', this.onPage, this);
    this.list.numItems = this.steps.length;
    this.onPage();
  }

  onStep(page: Node, index: number): void {
    const [text, picture] = this.steps[index]!;
    NodeTool.setLabel(page.getChildByName('lbl_text'), text);
    void showPicture(page.getChildByName('sp_picture')!, this.load(picture), this.pictureSize);
  }

  private async load(picture: AssetRoute<SpriteFrame>): Promise<SpriteFrame | null> {
    return (await this.retainer.load(picture)).value ?? null;
  }

  protected onNext(): void {
    this.turn(this.list.curPageNum + 1);
  }

  protected readonly turnOn = (): void => this.turn((this.list.curPageNum + 1) % this.steps.length);

  private turn(page: number): void {
    this.list.skipPage(Math.min(Math.max(0, page), this.steps.length - 1), TURN_SECONDS);
    this.wait();
  }

  private onPage(): void {
    const page = this.list.curPageNum + 1;
    this.lbl_pageNum.string = `${page}/${this.steps.length}`;
    this.lbl_stepWrite.string = `第 ${page} 步`;
    this.wait();
  }

  private wait(): void {
    this.unschedule(this.turnOn);
    this.scheduleOnce(this.turnOn, this.pause);
  }
}
