// The scene layer: all that the program may use of it.
export * from './contract.ts';
