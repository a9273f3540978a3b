import { bind, Label } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { hear } from '../hear.ts';
import { rData } from '../tableinfo/RData.ts';

/** The card skill that hides how many cards its player holds. */
const HIDES_COUNT = 4001006;

/** Shows how many cards another player holds. */
export class CountPoker extends XComponent {
  @bind(Label) Countlabel!: Label;

  nCount = -1;
  /** View seat. */
  seatIndex = 1;
  /** The counts (2 and 1) that were already announced in this hand. */
  private readonly warned = new Set<number>();

  override onLoad(): void {
    super.onLoad();
    this.retainer.on('HIDE_PLAYER_CARDCOUNT', (seat) => seat === this.seatIndex && this.show(false), this);
    hear(this, this.updateCardCountShow, 'S2C_OVER_JDZ');
    hear(this, () => this.warned.clear(), 'S2C_START_GAME');
  }

  override start(): void {
    this.updateCardCountShow();
  }

  setCountLabel(count: number): void {
    this.nCount = count;
    this.node.opacity = count > 0 ? 255 : 0;
    NodeTool.setLabel(this.Countlabel, count);
    if (TabelState.getMainStatus() === GameState.InGame) this.warn(count);
  }

  private warn(count: number): void {
    if ((count !== 1 && count !== 2) || this.warned.has(count)) return;
    this.warned.add(count);
    const sex = rData.getSeatInfo(this.seatIndex)?.userInfo.sex ?? 0;
    if (count === 2) gameAudio.residueTwoPokerSound(sex);
    else gameAudio.residueOnePokerSound(sex);
  }

  initNewGame(): void {
    this.warned.clear();
    this.setCountLabel(0);
    this.show(true);
  }

  private updateCardCountShow(): void {
    const isHidden = rData.cardPlatingArr.some(
      ({ uid, cid }) => cid === HIDES_COUNT && rData.getIndexByUid(uid) === this.seatIndex,
    );
    if (isHidden) this.show(false);
  }

  private show(isShown: boolean): void {
    this.Countlabel.node.active = isShown;
  }
}
