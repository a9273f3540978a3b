import { bind, Label, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { gameOf } from '#protocol/games.ts';
import { rData } from '../tableinfo/RData.ts';
import { openHand } from './CanOutArea.ts';

/** Value of `postState`. */
const STOPPED = 2;
/** For this long, a tap may have been meant for something that the deal has closed. */
const SLIP_SECONDS = 0.5;

/** Button to open the hand while the cards are dealt. */
export class RoomOpenDealBtn extends XComponent {
  @bind(Node) btn_openDeal!: Node;
  @bind(Label) lbl_mulitiple!: Label;

  private mayOpen = false;

  override onLoad(): void {
    super.onLoad();
    NodeTool.onClickEnd(this.btn_openDeal, () => this.mayOpen && this.open(), this);
  }

  override onEnable(): void {
    this.mayOpen = false;
    this.scheduleOnce(this.letOpen, SLIP_SECONDS);
  }

  override onDisable(): void {
    this.unschedule(this.letOpen);
  }

  private readonly letOpen = (): void => void (this.mayOpen = true);

  refresh(): void {
    this.checkShow();
  }

  checkShow(): void {
    const isDealing = TabelState.getMainStatus() === GameState.StartGame && rData.postState !== STOPPED;
    const isOpen = rData.getSelfSeat()?.handPoker.isOpenDeal ?? false;
    this.node.active = isDealing && !isOpen && gameOf(rData.gamePattern).opens.dealt;
    if (!this.node.active) return;
    NodeTool.setLabel(this.lbl_mulitiple, `X${rData.openDealMultiple}`);
    this.lbl_mulitiple.node.active = !rData.isAnyOpen;
  }

  private async open(): Promise<void> {
    this.node.active = false;
    if (!(await openHand()) && this.isValid) this.checkShow();
  }
}
