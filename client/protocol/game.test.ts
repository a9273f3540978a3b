import { expect, test } from 'vitest';
import type protobuf from 'protobufjs/light.js';
import { space } from './game.ts';

test('a message comes back as it was sent, amounts above 32 bits included', () => {
  const type = (space('CommonCmd') as protobuf.Namespace).lookupType('S2C_CARDS_OUT');
  const message = type.create({ cards: [31, 32, 170], tzz: 3030030 });
  expect(type.decode(type.encode(message).finish())).toMatchObject({ cards: [31, 32, 170], tzz: 3030030 });
});
