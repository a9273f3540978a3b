import { bind, type Node, Node as NodeType } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';
import { hear } from '../main/hear.ts';
import { rData } from '../main/tableinfo/RData.ts';
import { openCheer } from '../openRoom/cheer/openCheer.ts';
import { LONG_SCREEN } from './longScreen.ts';
import { RoomNoviceGiftCrl } from './noviceGift/RoomNoviceGiftCrl.ts';
import { RoomReturnGiftCrl } from './returnGift/RoomReturnGiftCrl.ts';
import { RoomWinDouCrl } from './roomWinDou/RoomWinDouCrl.ts';

/** How long the remaining cards stay open before the result covers them. */
const LAST_CARDS_MS = 5000;
const EDGE = 10;
/**
 * Distance from the upper edge. After a hand the card counter is gone, and the open cards at the right may need the room.
 */
const TOP = { usual: 96, afterHand: 62 } as const;

/** Position beside the menu. */
const ASIDE = { left: 120, corner: 64, top: 18 } as const;

/** The activities at the right edge of the table. */
export class RightButtonArea extends XComponent {
  @bind(NodeType) btn_luckyBox!: Node;
  @bind(NodeType) btn_returnGift!: Node;
  @bind(NodeType) btn_winDou!: Node;
  @bind(NodeType) btn_noviceGift!: Node;
  @bind(NodeType) btn_superValueGift!: Node;
  @bind(NodeType) btn_cheer!: Node;
  /** Distance from the right edge. */
  private margin = 0;

  override onLoad(): void {
    this.retainer.on('S2C_START_GAME', this.showCheer, this);
    // Between two series, the players cheer with a button beside the one to get ready.
    for (const end of ['S2C_END_GAME', 'NEXT_GAME'] as const) {
      this.retainer.on(end, () => rData.curPlayCount > 0 || (this.btn_cheer.active = false), this);
    }
    hear(this, this.makeRoom, 'S2C_START_GAME', 'S2C_RECOVER_GAME', 'S2C_END_GAME');
    hear(this, this.leaveToCards, 'S2C_OPEN_DEAL', 'S2C_RECOVER_GAME', 'S2C_ENTER_MATCH', 'AGAIN_POST', 'NEXT_GAME');
    hear(this, this.leaveToLastCards, 'S2C_END_GAME', 'REP_OVERPLAY');
    this.retainer.on('WRITING_COVERED', this.changeSides, this);
    this.retainer.on('REP_S2C_START_GAME', this.hideAll, this);
    this.retainer.on('REP_OVERPLAY', () => void this.showByPattern(), this);
    onTap(this.btn_superValueGift, this.onSuperValueGift, this);
    onTap(this.btn_cheer, () => this.onCheer(), this);
    const { widget } = this.node;
    if (rData.screenType === LONG_SCREEN && widget) widget.right = (widget.right ?? 0) + EDGE;
    if (SwitchControl.hideAllAdvert) this.btn_luckyBox.active = false;
  }

  override start(): void {
    this.btn_cheer.active = false;
    this.showCheerDot();
    this.makeRoom();
    this.leaveToCards();
    // After a reconnect to a running series, the cheering data may arrive only now.
    this.echo(() => {
      const isPlayed = rData.compareState([GameState.StartGame, GameState.GameOver], ['>=', '<']);
      if (rData.cheerData && (isPlayed || rData.curPlayCount > 0)) this.showCheer();
    });
    void this.showByPattern();
  }

  /** Hides the activities while the player at the right has an open hand, which lies in their place. */
  private leaveToCards(): void {
    this.node.active = rData.isEndGame || !rData.Seat[1]?.handPoker.isOpenDeal;
  }

  /** After a hand of the blood game, the list of payments covers the right side: the activities move to the left. */
  private changeSides(isCovered: boolean): void {
    const { node } = this;
    const { widget } = node;
    if (!widget) return;
    this.margin = widget.right ?? this.margin;
    node.anchorX = isCovered ? 0 : 1;
    widget.left = isCovered ? ASIDE.left + (rData.screenType === LONG_SCREEN ? ASIDE.corner : 0) : undefined;
    widget.right = isCovered ? undefined : this.margin;
    widget.top = isCovered ? ASIDE.top : TOP.usual;
    node.layout!.updateLayout();
    widget.updateAlignment();
  }

  /** Hides the activities while the remaining cards lie open after a hand. Friend rooms have room for both. */
  private leaveToLastCards(): void {
    this.node.active = rData.gamePattern === GamePattern.FRIEND;
    if (!this.node.active) this.retainer.setTimeout(() => this.leaveToCards(), LAST_CARDS_MS);
  }

  /** Hides the buttons too, also those that are still checking whether they may show. */
  private hideAll(): void {
    for (const button of this.node.children) button.active = false;
    this.node.active = false;
  }

  private async showByPattern(): Promise<void> {
    this.btn_superValueGift.active = false;
    if (rData.gamePattern === GamePattern.FRIEND) {
      this.btn_returnGift.active = this.btn_winDou.active = this.btn_noviceGift.active = false;
      return;
    }
    await this.btn_returnGift.getComponent(RoomReturnGiftCrl)!.check();
    if (this.isValid) await this.btn_winDou.getComponent(RoomWinDouCrl)!.check();
    if (this.isValid) await this.btn_noviceGift.getComponent(RoomNoviceGiftCrl)!.check();
  }

  // ---- cheering in friend rooms

  private showCheer(): void {
    if (rData.gamePattern !== GamePattern.FRIEND) return;
    this.btn_cheer.active = rData.cheerData?.zhuweiInfo?.sw === 1;
    this.showCheerDot();
  }

  private makeRoom(): void {
    const { widget } = this.node;
    if (rData.gamePattern !== GamePattern.FRIEND || !widget) return;
    widget.top = rData.isEndGame ? TOP.afterHand : TOP.usual;
    widget.updateAlignment();
  }

  private showCheerDot(): void {
    const times = Number(storage.get('CheerRed')) || 0;
    NodeTool.setActivity(this.btn_cheer.getChildByName('red_point'), times <= 0);
  }

  private async onCheer(): Promise<void> {
    if (await openCheer(this)) NodeTool.setActivity(this.btn_cheer.getChildByName('red_point'), false);
  }

  private onSuperValueGift(): void {
    void ui.waitsOpen(apc.SuperValueGiftDialog);
    BiReportMgr.reportEvent(BiReportName.reportName.superValueGiftAct_btn_click);
  }
}
