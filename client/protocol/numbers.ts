// Numbers with a meaning of their own, by which client and server call the same things.

/** The code of an answer that the web API is content with. */
export const SUCCESS = 200;

/** What a number of goods counts, where it comes with a kind. */
export const GoodKind = {
  /** A thing of the bag: its item follows. */
  Item: 4,
} as const;

/** Where the player is: `game.SCENE`. */
export const Scene = { Login: -1, Lobby: 0, Room: 1, Farm: 7 } as const;
