import { bind, game, input, Label, Node, Sprite, type SpriteFrame, tween } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType, QQ_WEB_TOO } from '#client/src/framework/sdk/base/enums/type.ts';
import { layCloth } from '../main/cloth.ts';
import { rData } from '../tableinfo/RData.ts';
import { forShape, Shape } from '../ui/shape.ts';
import { ResultBanner } from './ResultBanner.ts';
import './resultEvents.ts';

/** Indices in `info_bg_sprite`. The picture for a loss follows the one for a win. */
export enum Look {
  paper = 0,
  ownRow = 2,
  win = 4,
  lose = 6,
  keptTitle = 8,
}
export enum Title {
  win = 1,
  lose = 2,
  /** A card saved the streak in spite of the loss. */
  kept = 3,
}

const ENTRANCE_SECONDS = 0.3;
const TITLE_SECONDS = 0.1;
const COVER_SECONDS = 0.2;
const SLIDE = 50;
const BANNER_LIFT = 65;
/** Distance from the left edge of the screen, clear of a notch (safe area). */
const MARK_X = 152;
/** Width of a normal screen, and how far left of its centre the lines are there. */
const USUAL = { width: 1334, lean: 114 } as const;

/** Base class of the result panels: the look of a win or a loss, the entrance, and the look at the table below. */
export abstract class SettleFrame extends XComponent {
  info_bg_sprite: SpriteFrame[] = [];
  /** A second table cloth, which covers everything on the table. */
  @bind(Sprite) nd_cover!: Sprite;
  @bind(Node) box!: Node;
  @bind(Node) lookdesktop!: Node;
  @bind(Node) adpateArea!: Node;
  @bind(Node) nd_infobg!: Node;
  @bind(Node) nd_heading!: Node;
  @bind(Node) title_bg!: Node;
  @bind(Node) title_text!: Node;
  /** Light behind the title of a win. */
  @bind(Node) nd_glory!: Node;
  @bind(Node) info_node!: Node;
  /** The lines of the result, and the parts to the right of them. */
  @bind(Node) nd_info!: Node;
  @bind(Node) nd_side!: Node;
  @bind(Node) top_area!: Node;
  @bind(Label) label_reward!: Label;
  @bind(Label) label_reward_descibe!: Label;

  protected banner!: ResultBanner;
  private rewardStep: (() => void) | null = null;
  /** True while further taps are ignored. */
  protected pointclick = false;

  override onLoad(): void {
    super.onLoad();
    this.banner = new ResultBanner(this);
    const { showReuslt } = BiReportName.reportName;
    BiReportMgr.reportEvent(showReuslt, null, ReportMode.direct);
    this.node.widget?.updateAlignment();
    this.retainer.on(view.adapter.event.ON_RESIZED, this.onResized, this);
    this.retainer.on(ui.event.layerOpened, () => this.coverHeading(), this);
    this.retainer.on(ui.event.layerClosed, () => this.coverHeading(), this);
    this.fitBand();
    this.nd_infobg.width = 0;
    this.bubble.active = false;
    void this.coverTable();
  }

  /** Hides the heading behind the title of a dialog, where its upper half would stick out. */
  private coverHeading(): void {
    const { nd_heading, title_bg } = this;
    const titles = ui.getDialogs().map(({ node }) => node.find('nd_main/ribbon'));
    const isCovered = titles.some((title) => title && Math.abs(title.y - nd_heading.y) < title_bg.height);
    // Only the opacity changes, since the heading may still be moving in.
    nd_heading.opacity = isCovered ? 0 : 255;
  }

  private async coverTable(): Promise<void> {
    const { node } = this.nd_cover;
    node.opacity = 0;
    await layCloth(this, this.nd_cover);
    if (!this.isValid) return;
    tween(node).to(COVER_SECONDS, { opacity: 255 }).start();
  }

  override start(): void {
    input.multiTouch = false;
    rData.showEndPanel(true);
    game.on('show', this.onReturn, this);
    events.emit('S2C_TASK_INFO_TIPS');
    events.emit('BANNER_PLACE_TAKEN', true);
  }

  override onDestroy(): void {
    events.emit('BANNER_PLACE_TAKEN', false);
    input.multiTouch = true;
    rData.showEndPanel(false);
    game.off('show', this.onReturn, this);
    this.banner?.end();
    super.onDestroy();
  }

  /** Shows the panel again if the player left the app while looking at the table. */
  private onReturn(): void {
    if (this.node.opacity <= 0) this.node.opacity = 255;
  }

  private onResized(): void {
    this.fitBand();
    void layCloth(this, this.nd_cover);
  }

  /** The paper begins at the left edge of the window. */
  private fitBand(): void {
    const { width } = view.win_size;
    const isOpen = this.nd_infobg.width > 0;
    this.nd_infobg.x = -width / 2;
    if (isOpen) this.nd_infobg.width = width;
  }

  /**
   * On long screens the marks keep to the left edge. On all wide screens the other parts move right, but parts left of the
   * centre don't cross it.
   */
  protected spread(marks: readonly Node[], ...others: Node[]): void {
    const { title_bg, title_text, nd_glory, nd_info, nd_side } = this;
    const moved = [title_bg, title_text, nd_glory, nd_info, nd_side, ...others].map((node) => ({ node, x: node.x }));
    const places = marks.map(({ x }) => x);
    forShape(this, (shape) => {
      const { width } = view.win_size;
      for (const [i, mark] of marks.entries()) mark.x = shape === Shape.long ? MARK_X - width / 2 : places[i]!;
      const way = Math.min(USUAL.lean, Math.max(0, (width - USUAL.width) / 2));
      for (const { node, x } of moved) node.x = x > 0 ? x + way : Math.min(0, x + way);
    });
  }

  fitBanner(shown: boolean): void {
    const counts = shown && !isThisPfid([ChannelType.QQWeb, QQ_WEB_TOO, ChannelType.Ksong]);
    this.adpateArea.y = counts ? BANNER_LIFT : 0;
  }

  protected guard(seconds: number): void {
    this.pointclick = true;
    this.scheduleOnce(() => (this.pointclick = false), seconds);
  }

  /** Ignores further taps for some seconds. */
  protected guarded(seconds: number, action: () => void): void {
    if (this.pointclick) return;
    this.guard(seconds);
    action();
  }

  // ---- looks

  protected applyPaper(isWin: boolean): void {
    NodeTool.setSpriteFrame(this.nd_infobg, this.info_bg_sprite[Look.paper + (isWin ? 0 : 1)]!);
  }

  protected setTitle(title: Title): void {
    const at = title === Title.lose ? Look.lose : Look.win;
    const isKept = title === Title.kept;
    NodeTool.setSpriteFrame(this.title_bg, isKept ? null : this.info_bg_sprite[at]!);
    NodeTool.setSpriteFrame(this.title_text, this.info_bg_sprite[isKept ? Look.keptTitle : at + 1]!);
  }

  // ---- entrance

  /** The mark slides in while the paper opens. Then come the title, the lines and the parts to the right of them. */
  protected enter(mark: Node, isWinLook: boolean): void {
    const { x } = mark;
    Object.assign(mark, { active: true, opacity: 0, x: x - SLIDE });
    tween(mark)
      .to(ENTRANCE_SECONDS, { x, opacity: 255 })
      .call(() => this.onMarkStands())
      .start();
    tween(this.nd_infobg)
      .to(ENTRANCE_SECONDS, { width: view.win_size.width })
      .call(() => this.showTitle(isWinLook))
      .start();
    this.nd_side.opacity = 0;
    tween(this.nd_side).delay(ENTRANCE_SECONDS).to(TITLE_SECONDS, { opacity: 255 }).start();
  }

  protected onMarkStands(): void {}

  private showTitle(isWinLook: boolean): void {
    const { title_text: text } = this;
    this.title_bg.active = this.info_node.active = text.active = true;
    this.nd_glory.active = isWinLook;
    if (isWinLook) text.scale = this.titleSize;
    else text.opacity = 0;
    tween(text)
      .to(TITLE_SECONDS, isWinLook ? { scale: 1 } : { opacity: 255 })
      .call(() => this.onTitleStands())
      .start();
  }

  /** Scale from which the title of a win shrinks. */
  protected abstract readonly titleSize: number;
  protected abstract onTitleStands(): void;

  // ---- a look at the table

  protected bindFade(area: Node): void {
    const back = (): void => {
      this.node.opacity = 255;
      this.banner.show();
    };
    NodeTool.onTouchStart(area, () => {
      this.node.opacity = 0;
      this.banner.hide();
    });
    NodeTool.onTouchEnd(area, back);
    NodeTool.onTouchCancel(area, back);
  }

  // ---- the words beside the reward

  protected get bubble(): Node {
    return this.label_reward_descibe.node.parent!;
  }

  /** Shows the reward's bubble after `after` seconds, for `hold` seconds. */
  protected _rewardBubbleShow(after: number, hold: number): void {
    this.cancelRewardBubble();
    const hide = (): void => void (this.bubble.active = false);
    const show = (): void => {
      this.bubble.active = true;
      this.rewardStep = hide;
      this.scheduleOnce(hide, hold);
    };
    this.rewardStep = show;
    if (after > 0) this.scheduleOnce(show, after);
    else show();
  }

  protected cancelRewardBubble(): void {
    if (this.rewardStep) this.unschedule(this.rewardStep);
    this.rewardStep = null;
  }
}
