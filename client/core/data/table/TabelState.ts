import { apc } from '#client/framework/apc.ts';
import { GameState, TurnState } from './GameState.ts';

declare global {
  interface ApcMembers {
    TabelState: TableStates;
  }
}

/** States of the current table and of the replay. */
export class TableStates {
  mainState = GameState.None;
  turnState = TurnState.None;
  re_mainState = GameState.None;

  /** From the deal until the last card is played. */
  get isInHand(): boolean {
    return this.mainState >= GameState.StartGame && this.mainState < GameState.GameOver;
  }

  setMainStatus(state: GameState): void {
    this.mainState = state;
  }

  getMainStatus(): GameState {
    return this.mainState;
  }

  setTurnStatus(state: TurnState): void {
    this.turnState = state;
  }

  getTurnStatus(): TurnState {
    return this.turnState;
  }

  setReplayMainStatus(state: GameState): void {
    this.re_mainState = state;
  }

  getReplayMainStatus(): GameState {
    return this.re_mainState;
  }

  resetTurnstatus(): void {
    this.turnState = TurnState.None;
  }

  resetMainStatus(): void {
    this.mainState = GameState.None;
  }
}

export const TabelState = new TableStates();
apc.defineVar('TabelState', TabelState);
