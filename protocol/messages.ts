// The types of all messages, by family key and message name. The build writes them from the schema.

import type { Families } from '#generated/protocol.d.ts';

export type { Families };

/** The key of a message family, which is also the name of its schema file. */
export type Family = keyof Families;
export type MessageName<F extends Family> = keyof Families[F] & string;
/** The names of a family's requests. */
export type RequestName<F extends Family> = Extract<MessageName<F>, `C2${string}`>;

/** A received message: all fields are set; missing messages in it are null. */
export type Message<F extends Family, N extends MessageName<F>> = Families[F][N];

/** The fields of a message to send. Missing ones arrive as 0, "", an empty list or null. */
export type Fields<T> = T extends Uint8Array
  ? T
  : T extends (infer Item)[]
    ? Fields<Item>[]
    : T extends object
      ? { [K in keyof T]?: Fields<T[K]> | null | undefined }
      : T;

/** The fields of a request or a push. */
export type MessageFields<F extends Family, N extends MessageName<F>> = Fields<Families[F][N]>;
