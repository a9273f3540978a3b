import { apc } from '#client/framework/apc.ts';

/** State of a table. States are compared by number, so their order matters. */
export enum GameState {
  /** No hand: nothing has started, or the result was closed. */
  None = 0,
  /** In a friend room, between two hands. */
  EnterRoom = 1,
  /** Never set; only a limit for comparisons. */
  StandBy = 2,
  /** At a table, before the player is ready. */
  EnterMatch = 3,
  /** The cards are dealt. */
  StartGame = 4,
  /** A player is asked to call for landlord. */
  TurnCallDZ = 5,
  /** Players call, grab or bid for landlord. */
  GrabDZ = 6,
  /** The bottom cards are shown, and the players may double. */
  ShowBottomPoker = 7,
  Double = 8,
  WhoTurn = 9,
  /** Cards are being played. */
  InGame = 10,
  RecoverGame = 11,
  /** The result is shown. */
  GameOver = 12,
}

/** What the player can do in the current turn. */
export enum TurnState {
  /** No turn, or the player has finished. */
  None = 0,
  /** The player leads and may play anything. */
  SelfTurnFrist = 1,
  /** The player must beat the last play or pass. */
  SelfTurn = 2,
  /** No card of the player beats the last play. */
  SelfDonotDeal = 3,
  SomeOneTurn = 4,
}

declare global {
  interface ApcMembers {
    GameState: typeof GameState;
    TurnState: typeof TurnState;
  }
}

apc.defineVar('GameState', GameState);
apc.defineVar('TurnState', TurnState);
