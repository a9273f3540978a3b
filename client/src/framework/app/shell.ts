// The road to the native shell: static calls that answer at once. The shell puts the caller on the global object.

import { androidShell } from '../sdk/hosts/accounts.ts';

export type NativeValue = string | number;
type NativeResult = string | number | boolean | null | undefined;

declare global {
  var nativeShell: { callStaticMethod(...values: NativeValue[]): NativeResult } | undefined;
}

export const callShell = (...values: NativeValue[]): NativeResult =>
  globalThis.nativeShell?.callStaticMethod(...values);

/** "(text, text, int) nothing" as the virtual machine writes it. */
function signatureOf(values: readonly NativeValue[], result: 'V' | 'I' | 'Ljava/lang/String;'): string {
  const kinds = values.map((value) => (typeof value === 'number' ? 'I' : 'Ljava/lang/String;'));
  return `(${kinds.join('')})${result}`;
}

/** A class of the Android shell's own package, or its main activity. */
export const android = {
  activity: (method: string, ...values: NativeValue[]): NativeResult =>
    callShell(androidShell.activity, method, signatureOf(values, 'V'), ...values),
  /** For an answer in text. */
  text: (method: string): string =>
    String(callShell(androidShell.activity, method, signatureOf([], 'Ljava/lang/String;')) ?? ''),
  /** For an answer in numbers. */
  number: (method: string, ...values: NativeValue[]): number =>
    Number(callShell(androidShell.activity, method, signatureOf(values, 'I'), ...values) ?? 0),
  call: (name: string, method: string, ...values: NativeValue[]): NativeResult =>
    callShell(`${androidShell.package}/${name}`, method, signatureOf(values, 'V'), ...values),
};

export const ios = (name: string, selector: string, ...values: string[]): NativeResult =>
  callShell(name, selector, ...values);
