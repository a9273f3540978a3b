import { expect, test, vi } from 'vitest';
import { AudioClip } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { openStage } from '#engine/testing.ts';
import { apc } from '../apc.ts';
import { events } from '../event/event-hub.ts';
import { storage } from '../persist/storage.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute } from '../res/res-route.ts';
import { task } from '../shared/task/task.ts';
import { audio as shared } from './audio-index.ts';
import { AudioChannel, AudioManager } from './audio-manager.ts';
import { AudioSwitch } from './audio-switch.ts';

/** A manager of its own. Clips load in the time that their path names, in ms; "0" is loaded already. */
async function openAudio() {
  const stage = await openStage();
  const clips = new Map<string, AudioClip>();
  const clip = ({ path }: AssetRoute) => {
    if (!clips.has(path)) clips.set(path, new AudioClip(null, { seconds: 0.5 }));
    return clips.get(path)!;
  };
  vi.spyOn(res, 'get').mockImplementation(((route: AssetRoute) => (route.path === '0' ? clip(route) : null)) as never);
  const load = vi
    .spyOn(res, 'load')
    .mockImplementation(((route: AssetRoute) =>
      task<AudioClip>((t) => void setTimeout(() => t.success(clip(route)), Number(route.path) || 5))) as never);
  vi.spyOn(res, 'preload').mockImplementation(() => task((t) => t.success(null)));
  const audio = new AudioManager({ [AudioChannel.Music]: { loop: true, maxAudioCount: 1 } });
  const player = new AudioSwitch(audio);
  const playing = () =>
    [...audio.playingAudios].map(({ source }) => [...clips].find(([, each]) => each === source?.clip)?.[0]);
  const close = () => {
    events.offThisArg(player);
    audio.destroy();
    // The program's own switches have heard it all.
    for (const tag of ['MusicSwitch', 'SoundSwitch'] as const) events.emit(tag, true);
    shared.stopAll();
    storage.clear();
  };
  return { stage, audio, player, clip, load, playing, close };
}

const route = (milliseconds: number): AssetRoute<AudioClip> => ({ bundle: 'gameSound', path: String(milliseconds) });

test('music that arrives late never takes over from later music', async () => {
  const { stage, audio, playing, close } = await openAudio();
  const slow = audio.playMusic(route(300))!;
  audio.playMusic(route(100));
  await stage.run(0.2);
  expect(playing()).toEqual(['100']);
  audio.playMusic(route(0));
  expect(playing()).toEqual(['0']);
  audio.playMusic(route(200));
  audio.stopByChannel(AudioChannel.Music);
  await stage.run(1);
  expect(playing()).toEqual([]);
  expect((await slow).ok).toBe(false);
  close();
});

test('a sound is held while it plays, ends by itself, and does not start once sounds are off', async () => {
  const { stage, audio, clip, load, playing, close } = await openAudio();
  const loaded = clip(route(0));
  const started = await audio.playAudio(route(0), { volume: 2 });
  expect(started.ok && started.value.finalVolume).toBe(1);
  expect([playing(), loaded.refCount]).toEqual([['0'], 1]);
  await stage.run(1.1);
  expect([playing(), loaded.refCount]).toEqual([[], 0]);
  const late = audio.playAudio(route(100));
  events.emit('SoundSwitch', false);
  await stage.run(0.2);
  expect((await late).ok).toBe(false);
  expect([playing(), load.mock.calls.length]).toEqual([[], 1]);
  expect(await audio.playAudio(route(100))).toMatchObject({ ok: false, err: '' });
  expect([load.mock.calls.length, storage.get('SoundStorage')]).toEqual([1, '0']);
  close();
});

test('the music switch brings back the music of the screen in front, also after a restart', async () => {
  const { stage, audio, playing, close } = await openAudio();
  const { manor } = farm;
  Object.assign(farm, { manor: { audio: { music: route(7) } } });
  for (const [SCENE, path] of [[-1], [0, '/music/bgm_hall'], [1, '/music/bgm_room'], [7, '7']] as const) {
    Object.assign(apc, { game: { SCENE } });
    events.emit('MusicSwitch', false);
    expect([playing(), audio.playMusic(route(5))]).toEqual([[], undefined]);
    events.emit('MusicSwitch', true);
    await stage.run(0.1);
    expect(playing()).toEqual(path ? [path] : []);
  }
  // The farm's own switch is off: it holds after a video, but not for somebody who chooses music.
  storage.set('setting', { music: 0, audio: 1 });
  audio.audioSwitch!.setSwitchState(0);
  expect(playing()).toEqual([]);
  events.emit('MusicSwitch', true);
  await stage.run(0.1);
  expect(playing()).toEqual(['7']);
  storage.set('setting', { music: 1, audio: 1 });
  events.emit('MusicSwitch', false);
  const restarted = new AudioSwitch(new AudioManager());
  expect([restarted.getMusicIsOpen, restarted.getAudioIsOpen]).toEqual([false, true]);
  events.offThisArg(restarted);
  farm.manor = manor;
  Object.assign(apc, { game });
  close();
});
