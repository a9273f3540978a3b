// The card rules, which client, server and bots share.

export { deckOf } from '../room/util/mon/deck.ts';
export { rulesFor, type HintEntry, type RoomSettings, type Rules } from '../room/util/rules.ts';
