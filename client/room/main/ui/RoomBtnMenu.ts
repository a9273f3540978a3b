import { bind, Node, stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onClickQuitGame } from '#client/src/common/mod/functions/leaving.ts';
import { isKSong } from '#client/src/common/mod/functions/screens.ts';
import { GamePattern } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { coverScreen } from '../chat/coverScreen.ts';
import { rData } from '../tableinfo/RData.ts';

/** Props that get a red dot on the bag: two cards that raise the title score. */
const NEW_PROPS = [81, 82];
const OPEN_SECONDS = 0.12;
const STAMINA_RULES = 6;

/** Menu of the table. The component that contains it decides what leaving and the bag do. */
export class RoomBtnMenu extends XComponent {
  /** A tap outside the menu closes it. */
  @bind(Node) mask!: Node;
  @bind(Node) btn_quit!: Node;
  @bind(Node) btn_setting!: Node;
  @bind(Node) btn_pack!: Node;
  @bind(Node) btn_rules!: Node;
  @bind(Node) btn_quitRoom!: Node;
  @bind(Node) btn_toKsong!: Node;

  private quitCb: (() => void) | null = null;
  private packCb: (() => void) | null = null;
  private isOpen = false;

  override onLoad(): void {
    super.onLoad();
    const on = (node: Node, act: () => void): void =>
      onTap(
        node,
        () => {
          this.onControl();
          act();
        },
        this,
      );
    on(this.btn_quit, () => this.quitCb?.());
    on(this.btn_setting, () => openInTurn(apc.SettingDialog));
    on(this.btn_pack, () => this.packCb?.());
    on(this.btn_rules, () => openInTurn(apc.PatternRulesDialog, rulesPage()));
    on(this.btn_quitRoom, () => void rData.quitRoomFormQuitType(0));
    on(this.btn_toKsong, () => onClickQuitGame());
    this.btn_toKsong.active = isKSong();
    NodeTool.onTouchEnd(this.mask, this.close, this);
    this.retainer.on('S2C_END_GAME', this.close, this);
    this.retainer.on(view.adapter.event.ON_RESIZED, () => this.isOpen && coverScreen(this.mask), this);
  }

  override start(): void {
    this.packTipsShow();
  }

  setBtnQuitCb(callback: () => void): void {
    this.quitCb = callback;
  }

  setPackCb(callback: () => void): void {
    this.packCb = callback;
  }

  /** Opens or closes the menu. */
  onControl(): void {
    const { node } = this;
    this.isOpen = !this.isOpen;
    stopTweens(node);
    if (this.isOpen) {
      node.active = true;
      node.scaleY = 1;
      coverScreen(this.mask);
      node.scaleY = 0;
      tween(node).to(OPEN_SECONDS, { scaleY: 1 }).start();
    } else {
      tween(node)
        .to(OPEN_SECONDS, { scaleY: 0 })
        .call(() => (node.active = false))
        .start();
    }
  }

  private close(): void {
    if (this.isOpen) this.onControl();
  }

  /** Marks the bag while it holds something new, and returns what that is. */
  packTipsShow(): number {
    const { isHave, id } = rData.checkPropIsHave(NEW_PROPS);
    NodeTool.setActivity(this.btn_pack.getChildByName('nd_redPoint'), isHave && rData.packTipsShowState === 0);
    return id;
  }
}

function rulesPage(): number {
  if (rData.gamePattern === GamePattern.CLASSIC && rData.isEyMode) return STAMINA_RULES;
  return gameOf(rData.gamePattern).rulesPage;
}

/** Opens the dialog after those that are already open. Without a dialog, tells that it is not available yet. */
export function openInTurn(dialog: LayerKey | undefined, extra?: unknown): void {
  if (!dialog) {
    void ui.open(dialog);
    return;
  }
  popQueueIns.append(dialog, 1, extra);
  popQueueIns.tryOpenPopup();
}
