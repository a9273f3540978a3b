import { bind, Node } from '#engine';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '../hear.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';

/** Buttons of the player's turn: play, or only pass. */
export class SelfBtnChange extends XComponent {
  @bind(Node) comp_canoutArea!: Node;
  @bind(Node) comp_cannotoutArea!: Node;

  override onLoad(): void {
    super.onLoad();
    hear(
      this,
      this.updateAreas,
      'S2C_FIRST_OUTCARDS',
      'S2C_GAME_RECOVERY',
      'REP_RECOVER_OVERREPLAY',
      'S2C_CARDS_OUT_FAIL',
      'ON_GAME_SHOW',
      'S2C_SOMEONE_AUTO',
      'S2C_RECOVER_GAME',
      'S2C_ONE_END_GAME',
    );
    hear(this, this.onCardsOut, 'S2C_CARDS_OUT');
    hear(this, this.hide, 'S2C_BANKRUPTCY', 'S2C_ENTER_MATCH', 'S2C_PLAYBACK_INFO', 'S2C_END_GAME', 'NEXT_GAME');
  }

  override start(): void {
    if (rData.isReplay === 0) this.updateAreas();
    else this.hide();
  }

  private updateAreas(): void {
    const isOwnTurn = TabelState.getMainStatus() === GameState.InGame && rData.nowTurnId === 0;
    const isHalted = BloodPatternData.suspendGame === 1;
    if (!isOwnTurn || isHalted || rData.getSelfUserInfo()?.auto) {
      this.hide();
      return;
    }
    const turn = TabelState.getTurnStatus();
    if (turn === TurnState.SelfDonotDeal) this.change(false, !rData.isEndOut);
    else if (turn === TurnState.SelfTurnFrist || turn === TurnState.SelfTurn)
      this.change(!rData.isEndOut && !rData.initative, false);
  }

  private change(canPlay: boolean, canOnlyPass: boolean): void {
    this.comp_canoutArea.active = canPlay;
    this.comp_cannotoutArea.active = canOnlyPass;
  }

  private hide(): void {
    this.change(false, false);
  }

  private onCardsOut(): void {
    if (rData.cardGame.paysDuringHand && rData.personFinish(0)) this.hide();
    else this.updateAreas();
  }
}
