// Rules for farm names, shared by the screens and the server.
export const LONGEST_FARM_NAME = 12;
const FORBIDDEN = /[@/?!&<>^$'",| ]/;

export const isOddName = (name: string): boolean => FORBIDDEN.test(name);
