import { apc } from '#client/framework/apc.ts';

/** Where a table stands. The order counts: states are compared by their numbers. */
export enum GameState {
  /** No hand: idle, or its result was closed. */
  None = 0,
  /** In a friend room, between hands. */
  EnterRoom = 1,
  /** Never entered; a bound for comparisons. */
  StandBy = 2,
  /** At a table, getting ready. */
  EnterMatch = 3,
  /** Dealt. */
  StartGame = 4,
  /** A seat is asked to call. */
  TurnCallDZ = 5,
  /** Calls, grabs and bids. */
  GrabDZ = 6,
  /** The bottom cards lie open; the seats double. */
  ShowBottomPoker = 7,
  Double = 8,
  WhoTurn = 9,
  /** Cards are played. */
  InGame = 10,
  RecoverGame = 11,
  /** The result shows. */
  GameOver = 12,
}

/** What the turn asks of the player. */
export enum TurnState {
  /** No turn is followed, or the player is out. */
  None = 0,
  /** Leads: plays anything. */
  SelfTurnFrist = 1,
  /** Beats the last play, or passes. */
  SelfTurn = 2,
  /** Nothing in the hand beats the last play. */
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
