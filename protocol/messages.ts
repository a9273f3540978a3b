// The types of all messages, by family key and message name. The build writes them from the schema.

import type { Families } from '#generated/protocol.d.ts';

export type { Families };

/** The key of a message family, which is also the name of its schema file. */
export type Family = keyof Families;
export type MessageName<F extends Family> = keyof Families[F] & string;
/** What a client sends. */
export type RequestName<F extends Family> = Extract<MessageName<F>, `C2${string}`>;

/** A message as it arrives: every field is there, and what can be absent is null. */
export type Message<F extends Family, N extends MessageName<F>> = Families[F][N];

/** A message as it is written: what is left out reads as 0, "", an empty list or null on the other side. */
export type Fields<T> = T extends Uint8Array
  ? T
  : T extends (infer Item)[]
    ? Fields<Item>[]
    : T extends object
      ? { [K in keyof T]?: Fields<T[K]> | null | undefined }
      : T;

/** What a request or a push is written with. */
export type MessageFields<F extends Family, N extends MessageName<F>> = Fields<Families[F][N]>;
