// The sounds of the game, made from code by the sound kit.

import fs from 'node:fs';
import path from 'node:path';
import type { Sound } from '#engine/assets/manifest.ts';
import { sounds as effects } from '../art/sound/sounds.ts';
import { build, type Manifest as Built } from '../art/sound/tools/build.ts';
import { piecesOf } from '../art/sound/tools/mp3.ts';
import { tunes } from '../art/sound/tunes.ts';
import { voices } from '../art/sound/voices.ts';
import { cached, former, root } from './cache.ts';

/** Recordings lie beside the other assets, under the name of the sound that they replace. */
const RECORDINGS = path.join(root, 'assets');

/** Seconds from which on a sound is music, and unpacked while it plays. */
const MUSIC = 4;

/** Those that have any. */
export const SOUND_BUNDLES: ReadonlySet<string> = new Set(
  [effects, tunes, voices].flatMap((table) => Object.keys(table).map((name) => name.split('/', 1)[0]!)),
);

/** Every sound by bundle and path, with its file in `folder`. `key` stands for all sources of the sounds. */
export async function makeSounds(key: string): Promise<{ folder: string; sounds: Record<string, Sound> }> {
  const folder = await cached('sounds', key, async (into) => {
    // Most sounds are the same as last time.
    const [last] = former('sounds');
    if (last) fs.cpSync(last, into, { recursive: true });
    await build(into, RECORDINGS);
  });
  const built = JSON.parse(fs.readFileSync(path.join(folder, 'manifest.json'), 'utf8')) as Built;
  const sounds = Object.entries(built).map(([name, { seconds, loop, vary, recorded }]): [string, Sound] => {
    const line = recorded ? undefined : voices[name];
    return [
      name,
      {
        file: `${name}.mp3`,
        seconds,
        ...(loop && { loop }),
        ...(vary && { vary }),
        ...(seconds > MUSIC && { pieces: piecesOf(fs.readFileSync(path.join(folder, `${name}.mp3`))) }),
        ...(line && { line: { sex: line.sex, text: line.text, mood: line.mood } }),
      },
    ];
  });
  return { folder, sounds: Object.fromEntries(sounds) };
}
