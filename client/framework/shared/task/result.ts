/** The result of an operation. Failures are values, so callers don't need to catch errors. */
export type Result<T = void, E = unknown> = Ok<T> | Err<E>;
export interface Ok<T> {
  readonly ok: true;
  readonly value: T;
  readonly err?: undefined;
}
export interface Err<E = unknown> {
  readonly ok: false;
  readonly value?: undefined;
  readonly err: E;
}

export function ok(): Ok<void>;
export function ok<T>(value: T): Ok<T>;
export function ok(value?: unknown): Ok<unknown> {
  return { ok: true, value, err: undefined };
}

export const err = <E>(error: E): Err<E> => ({ ok: false, value: undefined, err: error });
