// Makes all pictures and sounds, and reports each finished bundle to the parent process. Runs separately because it uses all
// processors.

import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import sharp from 'sharp';
import type { Manifest, Sound } from '#engine/assets/manifest.ts';
import type { Group } from '../art/groups.ts';
import { makeBenefits } from './benefits.ts';
import { root, tidy } from './cache.ts';
import { makeHeads } from './heads.ts';
import { makeIcons } from './icons.ts';
import { drawGroup, type Drawn } from './pictures.ts';
import { publish } from './publish.ts';
import { makeSounds, SOUND_BUNDLES } from './sound.ts';
import { bundleNames, filesBelow, LOGIN_BUNDLES, PICTURE } from './sources.ts';

export interface Made extends Pick<Manifest, 'pages' | 'frames' | 'atlases' | 'sounds'> {
  /** Paths of the skeletons that the art defines. */
  figures: readonly string[];
}
/** Messages to the parent process: the skeletons are written, a bundle is finished, or the progress. */
export type News = 'figures' | { bundle: string; made: Made } | { done: number; all: number };

const listed = import.meta.glob<readonly Group[]>('../assets/*/art.ts', { eager: true, import: 'default' });
const LOBBY_BUNDLES = ['hall-coreAssets', 'activity-assets'];
/** In the order in which a new player needs them; all others, such as the farm, follow. */
const ORDER = [
  ...LOGIN_BUNDLES,
  ...LOBBY_BUNDLES,
  'room-coreAssets',
  'room-resultAssets',
  'hall-assets',
  'shop-assets',
  'room-activityAssets',
  'power',
];

const tell = (news: News): Promise<unknown> => new Promise((done) => process.send!(news, undefined, undefined, done));

/** Picture files of a bundle, by asset path. */
const filesOf = (bundle: string): Map<string, string> =>
  new Map(
    filesBelow(`assets/${bundle}`)
      .filter((file) => PICTURE.test(file))
      .map((file) => [file.replace(PICTURE, ''), path.join(root, 'assets', bundle, file)]),
  );

interface Job {
  bundle: string;
  groups: Group[];
  files: Map<string, string>;
}

function jobOf(bundle: string): Job {
  const groups = [...(listed[`../assets/${bundle}/art.ts`] ?? [])];
  const files = filesOf(bundle);
  const drawn = new Set(groups.flatMap(({ frames }) => frames.map(({ name }) => name)));
  const own = [...files.keys()].filter((name) => !drawn.has(name));
  if (own.length > 0) groups.push({ frames: own.map((name) => ({ name, svg: '', slice: undefined })), single: true });
  return { bundle, groups, files };
}

const figuresOf = ({ groups }: Job): object => Object.assign({}, ...groups.map((group) => group.figures)) as object;

/** Writes the skeletons, which are compiled into the program. */
function writeFigures(job: Job): void {
  const figures = figuresOf(job);
  if (Object.keys(figures).length === 0) return;
  const file = path.join(root, `generated/figures/${job.bundle}.json`);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, JSON.stringify(figures));
}

function gather(job: Job, drawn: readonly Drawn[], sounds: Made['sounds']): Made {
  const pages: Manifest['pages'][number][] = [];
  const frames: Record<string, Manifest['frames'][string]> = {};
  for (const group of drawn) {
    const first = pages.length;
    for (const page of group.pages)
      pages.push({
        ...page,
        files: page.files.map(([scale, file]) => [
          scale,
          publish(path.join(group.folder, file), `${job.bundle}/${file}`),
        ]),
      });
    for (const [name, cut] of Object.entries(group.frames)) frames[name] = { ...cut, page: cut.page + first };
  }
  const atlases = job.groups.flatMap(({ atlas }) => atlas ?? []);
  return { pages, frames, atlases, sounds, figures: Object.keys(figuresOf(job)) };
}

/** Draws all groups in order, `atOnce` in parallel. More than one per processor would only need more memory. */
async function drawAll(
  jobs: readonly Job[],
  atOnce: number,
  onDrawn: (job: Job, drawn: readonly Drawn[]) => void,
  onGroup: () => void,
): Promise<void> {
  const waiting = jobs.flatMap((job) => {
    const drawn: Drawn[] = [];
    let left = job.groups.length;
    if (left === 0) onDrawn(job, drawn);
    return job.groups.map((group, i) => async () => {
      drawn[i] = await drawGroup(group, job.files);
      onGroup();
      if (--left === 0) onDrawn(job, drawn);
    });
  });
  await Promise.all(
    Array.from({ length: atOnce }, async () => {
      for (let next = waiting.shift(); next; next = waiting.shift()) await next();
    }),
  );
}

/** Makes all sounds. Returns them by bundle and path. */
async function playAll(key: string): Promise<Record<string, Made['sounds']>> {
  const { folder, sounds } = await makeSounds(key);
  const bundles: Record<string, Record<string, Sound>> = {};
  for (const [name, sound] of Object.entries(sounds)) {
    const [bundle] = name.split('/', 1) as [string];
    const file = publish(path.join(folder, sound.file), sound.file);
    (bundles[bundle] ??= {})[name.slice(bundle.length + 1)] = { ...sound, file };
  }
  return bundles;
}

async function make(soundKey: string): Promise<void> {
  // Pictures are drawn in parallel, so each uses a single thread.
  sharp.concurrency(1);
  sharp.cache(false);
  const rank = (name: string): number => ORDER.indexOf(name) + 1 || ORDER.length + 1;
  const jobs = bundleNames()
    .sort((a, b) => rank(a) - rank(b))
    .map(jobOf);
  jobs.forEach(writeFigures);
  void tell('figures');

  // The sounds count as one part.
  const all = jobs.reduce((sum, { groups }) => sum + groups.length, 1);
  let done = 0;
  const count = (): void => void tell({ done: ++done, all });
  const processors = os.availableParallelism();
  const isFirst = ({ bundle }: Job): boolean => LOGIN_BUNDLES.includes(bundle);
  const tellOf = (job: Job, drawn: readonly Drawn[], sounds: Made['sounds'] = {}): void =>
    void tell({ bundle: job.bundle, made: gather(job, drawn, sounds) });
  // Start the sounds first: the lobby's music takes longer on one processor than all login pictures on the others.
  const sounds = playAll(soundKey);
  await Promise.all([makeIcons(), drawAll(jobs.filter(isFirst), processors, tellOf, count)]);

  // From here on, the game may already be running.
  if (process.platform !== 'win32') os.setPriority(os.constants.priority.PRIORITY_BELOW_NORMAL);
  const ends: Promise<void>[] = [sounds.then(count), makeHeads(), makeBenefits()];
  const tellWithSounds = (job: Job, drawn: readonly Drawn[]): void => {
    if (SOUND_BUNDLES.has(job.bundle)) ends.push(sounds.then((made) => tellOf(job, drawn, made[job.bundle])));
    else tellOf(job, drawn);
  };
  const others = jobs.filter((job) => !isFirst(job));
  const isLobby = ({ bundle, groups }: Job): boolean => LOBBY_BUNDLES.includes(bundle) || groups.length === 0;
  const draw = (some: readonly Job[]): Promise<void> => drawAll(some, Math.ceil(processors / 2), tellWithSounds, count);
  await draw(others.filter(isLobby));
  // Wait for the music and the voices, which need all processors.
  await sounds;
  await draw(others.filter((job) => !isLobby(job)));
  await Promise.all(ends);
  tidy();
  // This resolves after all earlier messages have been sent.
  await tell({ done, all });
}

// Exit when the parent process exits.
process.exitCode = 1;
process.once('disconnect', () => process.exit());
await make(process.argv[2] ?? '');
process.exitCode = 0;
process.disconnect();
