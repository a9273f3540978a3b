// For fuzz tests: random messages, and frames with random damage.

import type protobuf from 'protobufjs/light.js';
import type { MessageClass } from './game.ts';

export type Random = () => number;

const pick = <T>(random: Random, items: readonly T[]): T => items[Math.floor(random() * items.length)]!;
const NUMBERS = [0, 1, -1, 2, 7, 100, 999_999, 2 ** 31 - 1, -(2 ** 31), 2 ** 52, -(2 ** 52)];
const TEXTS = ['', '0', '-1', '豆豆', '{"a":1}', '__proto__', '\u0000', 'x'.repeat(300)];

/** A message with random values in most fields. */
export function fill(type: MessageClass, random: Random, depth = 0): Record<string, unknown> {
  const { fieldsArray } = (type as unknown as { $type: protobuf.Type }).$type;
  const wanted = fieldsArray.filter(() => random() < 0.8);
  return Object.fromEntries(wanted.map((field) => [field.name, valueOf(field, random, depth)]));
}

function valueOf(field: protobuf.Field, random: Random, depth: number): unknown {
  const one = (): unknown => {
    if (field.resolvedType) {
      const type = { $type: field.resolvedType } as unknown as MessageClass;
      return depth < 3 ? fill(type, random, depth + 1) : {};
    }
    if (field.type === 'string') return pick(random, TEXTS);
    if (field.type === 'bool') return random() < 0.5;
    return pick(random, field.type === 'int32' ? NUMBERS.slice(0, 9) : NUMBERS);
  };
  if (field.map) return { 1: one(), 2: one() };
  return field.repeated ? Array.from({ length: Math.floor(random() * 4) }, one) : one();
}

/** The frame with random changes: bytes altered, cut or repeated, or all of it noise. */
export function damage(frame: Uint8Array, random: Random): Uint8Array {
  const at = (): number => Math.floor(random() * (frame.length + 1));
  switch (Math.floor(random() * 5)) {
    case 0:
      return Uint8Array.from({ length: Math.floor(random() * 60) }, () => random() * 256);
    case 1:
      return frame.slice(0, at());
    case 2:
      return Uint8Array.from([...frame.subarray(0, at()), ...frame.subarray(at())]);
    default: {
      const changed = frame.slice();
      for (let i = 0; i < 3; i++) changed[at()] = random() * 256;
      return changed;
    }
  }
}
