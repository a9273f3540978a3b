// What a farm may be called, for the player's screens and for the server.
export const LONGEST_FARM_NAME = 12;
const ODD = /[@/?!&<>^$'",| ]/;

export const isOddName = (name: string): boolean => ODD.test(name);
