import { bind, instantiate, Label, Node, type Prefab, Sprite, type SpriteFrame, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { SwitchControl } from '../../utils/SwitchControl.ts';

declare global {
  interface ApcMembers {
    AchievementReach: typeof AchievementReach;
  }
  interface HubEvents {
    /** A menu or a result has shown or hidden buttons at the position of the achievement banner. */
    BANNER_PLACE_TAKEN: [isTaken: boolean];
  }
}

const STARS = [R.common.grade.star_bright, R.common.grade.star_ash];
const HIDDEN = -500;
const SHOWN = -200;
/** Taps on the new banner are ignored at first, because it may appear under a tap meant for something else. */
const IGNORE_TAPS_SECONDS = 0.5;
/** For how long it is shown, and when it counts as read. */
const SHOWN_SECONDS = 3;
const READ_SECONDS = 1;

/** Shows a banner for each completed achievement of the farm, one after the other. */
export class AchievementReach extends XComponent {
  @bind(Node) AchievementReachItem!: Node;
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Label) lbl_name!: Label;
  @bind(Node) lay_star!: Node;
  /** Full and empty star. They load after the first screen. */
  starSpList: (SpriteFrame | undefined)[] = [];
  _isShowAchievement = false;
  /** The achievement in the banner. */
  private told: { aid: number } | null = null;
  private isPlaceTaken = false;
  /** The banner has been visible long enough to be read. */
  private isRead = false;
  private watching: ReturnType<typeof this.retainer.echo> | null = null;

  static create(prefab: Prefab): AchievementReach | null {
    const node = instantiate(prefab);
    node.zIndex = zIndex.Achievement;
    NodeTool.getCanvas()?.addChild(node);
    return node.getComponent(AchievementReach);
  }

  override onLoad(): void {
    super.onLoad();
    onTap(this.AchievementReachItem, this._onClickReachAchievement, this);
    this.retainer.on('ECHO_ACHIEVEIMENT', this.follow, this);
    this.retainer.on('S2C_START_GAME', this.stepAside, this);
    this.retainer.on('S2C_END_GAME', this._initAchievementReach, this);
    this.retainer.on('BANNER_PLACE_TAKEN', this.onPlaceTaken, this);
    ui.event.layerOpened.on(this.stepAside, this);
    ui.event.layerClosed.on(this._initAchievementReach, this);
  }

  override onDestroy(): void {
    ui.event.layerOpened.off(this.stepAside, this);
    ui.event.layerClosed.off(this._initAchievementReach, this);
    super.onDestroy();
  }

  private onPlaceTaken(isTaken: boolean): void {
    this.isPlaceTaken = isTaken;
    if (isTaken) this.stepAside();
    else this._initAchievementReach();
  }

  /** Whether the banner would cover buttons of a dialog, board or menu, or the player's cards. */
  private get isInTheWay(): boolean {
    return (
      TabelState.isInHand ||
      this.isPlaceTaken ||
      ui.getAs(UIPanel).length > 0 ||
      ui.getDialogs().some(({ isPage }) => !isPage)
    );
  }

  /** Hides the banner. If it wasn't read yet, it is shown again later. */
  private stepAside(): void {
    const { told, isRead } = this;
    if (!told || !this.isInTheWay) return;
    this.hide();
    if (!isRead) this.queue.unshift(told);
  }

  /** Follows the queue of the current login. The effect reads the queue, so it runs for each new achievement. */
  private follow(): void {
    this.watching?.stop();
    this.watching = this.retainer.echo(() => this._initAchievementReach());
  }

  private get queue(): { aid: number }[] {
    return farm.manor?.achievement.pushCompeleteData ?? [];
  }

  _initAchievementReach(): void {
    const { length } = this.queue;
    if (length === 0 || this._isShowAchievement || this.isInTheWay || SwitchControl.isReviewed) return;
    this._isShowAchievement = true;
    const next = (this.told = this.queue.shift()!);
    void this.fill(next.aid).then(() => this.isValid && this.told === next && this.slide());
  }

  private slide(): void {
    const banner = this.AchievementReachItem;
    playGain(R.gameSound.sound.synthesis.up);
    banner.active = true;
    banner.y = HIDDEN;
    banner.pauseTouches(true);
    tween(banner)
      .to(0.3, { y: SHOWN })
      .delay(IGNORE_TAPS_SECONDS)
      .call(() => banner.resumeTouches())
      .delay(READ_SECONDS - IGNORE_TAPS_SECONDS)
      .call(() => (this.isRead = true))
      .delay(SHOWN_SECONDS - READ_SECONDS)
      .call(() => {
        this.hide();
        this._initAchievementReach();
      })
      .start();
  }

  private async fill(aid: number): Promise<void> {
    const { achievement } = farm.manor!;
    const { taskName = '', taskIcon = 0, taskStar = 0 } = achievement.getConfig(aid) ?? {};
    this.lbl_name.string = taskName;
    this.sp_icon.spriteFrame = null;
    const [icon, ...stars] = await Promise.all([
      achievement.getAchievemtItemIcon(taskIcon, this),
      ...STARS.map((star) => this.retainer.load(star)),
    ]);
    if (!this.isValid) return;
    this.sp_icon.spriteFrame = icon;
    this.starSpList = stars.map(({ value }) => value);
    this.lay_star.children.forEach((star, at) => {
      NodeTool.setSpriteFrame(star, this.starSpList[at < taskStar ? 0 : 1] ?? null);
    });
  }

  private hide(): void {
    stopTweens(this.AchievementReachItem);
    this.AchievementReachItem.active = false;
    this.AchievementReachItem.y = HIDDEN;
    this._isShowAchievement = this.isRead = false;
    this.told = null;
  }

  /** Clears the queue, because the page that opens shows all of them. */
  _onClickReachAchievement(): void {
    this.hide();
    this.queue.splice(0);
    if (apc.manorRewardDialog) ui.closeAs(apc.manorRewardDialog);
    void ui.reopen(apc.PersonalNewDialog, { uid: user.uid, index: PageIndexType.Achievement });
  }
}

apc.defineVar('AchievementReach', AchievementReach);
