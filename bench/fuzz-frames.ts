// Sends a million random frames each to client and server, in a process of its own.

import { game } from '../client/core/data/GameData.ts';
import '#protocol/ManorProtoType.ts';
import '#protocol/ProtoType.ts';
import { fuzzClient } from '../client/src/net/fuzz.ts';
import { fuzzServer } from '../server/fuzz.ts';
import { seeded } from '../server/random.ts';

const FRAMES = Number(process.env.FRAMES ?? 1_000_000);
const PART = 10_000;

game.SOCKET_LOG_OPEN = false;
const { error } = console;

const errors = new Set<string>();
for (let sent = 0; sent < FRAMES; sent += PART) {
  for (const each of fuzzServer(PART, seeded(sent))) errors.add(each);
  // Hides the line that is logged for every invalid frame.
  console.error = () => {};
  fuzzClient(PART, seeded(sent));
  console.error = error;
}
for (const each of errors) console.error(each);
console.log(`${FRAMES} frames to the server and to the client: ${errors.size} kinds of error`);
process.exitCode = errors.size > 0 ? 1 : 0;
