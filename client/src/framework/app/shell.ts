// Calls static methods of the native shell, which return at once. The shell provides the function for that as a global.

import { androidShell } from '../sdk/hosts/accounts.ts';

export type NativeValue = string | number;
type NativeResult = string | number | boolean | null | undefined;

declare global {
  var nativeShell: { callStaticMethod(...values: NativeValue[]): NativeResult } | undefined;
}

export const callShell = (...values: NativeValue[]): NativeResult =>
  globalThis.nativeShell?.callStaticMethod(...values);

/** The method's signature in the notation of the virtual machine. */
function signatureOf(values: readonly NativeValue[], result: 'V' | 'I' | 'Ljava/lang/String;'): string {
  const kinds = values.map((value) => (typeof value === 'number' ? 'I' : 'Ljava/lang/String;'));
  return `(${kinds.join('')})${result}`;
}

/** Calls a class of the Android shell's package, or its main activity. */
export const android = {
  activity: (method: string, ...values: NativeValue[]): NativeResult =>
    callShell(androidShell.activity, method, signatureOf(values, 'V'), ...values),
  /** Calls a method that returns a text. */
  text: (method: string): string =>
    String(callShell(androidShell.activity, method, signatureOf([], 'Ljava/lang/String;')) ?? ''),
  /** Calls a method that returns a number. */
  number: (method: string, ...values: NativeValue[]): number =>
    Number(callShell(androidShell.activity, method, signatureOf(values, 'I'), ...values) ?? 0),
  call: (name: string, method: string, ...values: NativeValue[]): NativeResult =>
    callShell(`${androidShell.package}/${name}`, method, signatureOf(values, 'V'), ...values),
};

export const ios = (name: string, selector: string, ...values: string[]): NativeResult =>
  callShell(name, selector, ...values);
