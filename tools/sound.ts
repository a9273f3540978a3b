// Makes the sounds of the game from code.

import fs from 'node:fs';
import path from 'node:path';
import type { Sound } from '#engine/assets/manifest.ts';
import { sounds as effects } from '../art/sound/sounds.ts';
import { build, type Manifest as Built } from '../art/sound/tools/build.ts';
import { piecesOf } from '../art/sound/tools/mp3.ts';
import { tunes } from '../art/sound/tunes.ts';
import { voices } from '../art/sound/voices.ts';
import { cached, former, root } from './cache.ts';

/** Recordings in the asset folders replace the sound of the same name. */
const RECORDINGS = path.join(root, 'assets');

/** Longer sounds are music and are decoded while playing. */
const MUSIC_SECONDS = 4;

/** Bundles that contain sounds. */
export const SOUND_BUNDLES: ReadonlySet<string> = new Set(
  [effects, tunes, voices].flatMap((table) => Object.keys(table).map((name) => name.split('/', 1)[0]!)),
);

/** Makes all sounds. Returns them by bundle and path, with their files in `folder`. `key` is the hash of their sources. */
export async function makeSounds(key: string): Promise<{ folder: string; sounds: Record<string, Sound> }> {
  const folder = await cached('sounds', key, async (into) => {
    // Start with the previous results, since most sounds haven't changed.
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
        ...(seconds > MUSIC_SECONDS && { pieces: piecesOf(fs.readFileSync(path.join(folder, `${name}.mp3`))) }),
        ...(line && { line: { sex: line.sex, text: line.text, mood: line.mood } }),
      },
    ];
  });
  return { folder, sounds: Object.fromEntries(sounds) };
}
