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

/** Creates an audio manager whose clips take as many ms to load as their path says; "0" is cached already. */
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
    // Reset the shared switches, which received the same events.
    for (const tag of ['MusicSwitch', 'SoundSwitch'] as const) events.emit(tag, true);
    shared.stopAll();
    storage.clear();
  };
  return { stage, audio, player, clip, load, playing, close };
}

const route = (milliseconds: number): AssetRoute<AudioClip> => ({ bundle: 'gameSound', path: String(milliseconds) });

test('drops music that finishes loading after newer music has started', async () => {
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

test("releases a sound's clip when it ends, and starts none after effects were switched off", async () => {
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

test('resumes the music of the current screen when music is switched on, and keeps the switch after a restart', async () => {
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
  // The farm's own switch is off: it holds after a video ad, but not once the player switches music on.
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
