import { bind, Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { view } from '#client/framework/view/View.ts';
import { onClickQuitGame } from '#client/src/common/mod/functions/leaving.ts';
import { isKSong } from '#client/src/common/mod/functions/screens.ts';
import { Scene } from '#protocol/numbers.ts';
import { SlidingArea } from '../main/SlidingArea.ts';
import { HallTopActivity } from './HallTopActivity.ts';
import { UserInfo } from './UserInfo.ts';

declare global {
  interface ApcMembers {
    HallTop: typeof HallTop;
  }
}

/** Distances from the window's edges to the player card and to the money, with room for round corners. */
const MARGINS = { card: 9, money: 32 };
const WIDE_MARGINS = { card: 85, money: 64 };

/** The top bar of the lobby and of the farm: player card, money and activities. */
export class HallTop extends SlidingArea {
  @bind(UserInfo, 'user_info') user_info!: UserInfo;
  @bind(HallTopActivity, 'comp_activity') comp_activity!: HallTopActivity;
  @bind(Node) nd_right!: Node;
  @bind(Node) btn_quitGame!: Node;
  @bind(Node) btn_toKsong!: Node;

  protected override readonly axis = 'y';
  protected override readonly showTime = 0.2;

  override onLoad(): void {
    onTap(this.btn_toKsong, () => onClickQuitGame(), this);
  }

  override runInit(): void {
    this.btn_quitGame.active = false;
    this.btn_toKsong.active = isKSong();
    this.showTweenStart();
    const isInLobby = game.SCENE !== Scene.Farm;
    this.comp_activity.node.active = isInLobby;
    if (isInLobby) this.comp_activity.runInit();
  }

  override sceen169(): void {
    this.keepMargins(MARGINS);
  }

  override sceen219(): void {
    this.keepMargins(WIDE_MARGINS);
  }

  override sceenIpad(): void {
    this.keepMargins(MARGINS);
  }

  private keepMargins({ card, money }: typeof MARGINS): void {
    this.user_info.node.widget!.left = card;
    this.nd_right.widget!.right = money;
  }

  private get edge(): number {
    return view.win_size.height / 2;
  }

  protected override outside(): number {
    return this.edge + this.node.height;
  }

  protected override away(): number {
    return this.edge + this.node.height / 2;
  }

  protected override inside(): number {
    return this.edge - this.node.height / 2;
  }
}

apc.defineVar('HallTop', HallTop);
