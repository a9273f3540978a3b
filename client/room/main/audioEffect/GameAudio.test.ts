import { beforeEach, expect, test, vi } from 'vitest';
import { assets, AudioSource } from '#engine';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { openStage, type Stage } from '#engine/testing.ts';
import type { Move } from '../../../../server/tables/hand.ts';
import { TestRoom } from '../../testing.ts';
import { model } from '../tableinfo/RData.ts';
import { gameAudio } from './GameAudio.ts';

const MAN = 1;
const WOMAN = 2;

/** Names of the sounds that are playing, followed by their volume when it is reduced. */
const playing = new Set<AudioSource>();
const heard = (): string[] =>
  [...playing]
    .filter(({ isPlaying }) => isPlaying)
    .map(({ clip, volume }) => `${clip!.name}${volume < 1 ? volume : ''}`);

let stage: Stage;
beforeEach(async () => {
  stage = await openStage();
  const { play } = AudioSource.prototype;
  vi.spyOn(AudioSource.prototype, 'play').mockImplementation(function (this: AudioSource) {
    playing.add(this);
    play.call(this);
  });
  model.clearAll();
  model.inRoom = true;
  return () => {
    gameAudio.stopForQuitGame();
    audio.stopAll();
    playing.clear();
    events.emit('MusicSwitch', true);
    events.emit('SoundSwitch', true);
    audio.stopAll();
    storage.clear();
    model.clearAll();
  };
});

test.each([
  ['pair of aces', MAN, 2_020_144, /^nan_two_poker_1$/],
  ['three twos', WOMAN, 3_030_154, /^Woman_tuple2$/],
  ['big joker', MAN, 1_010_174, /^nan_one_poker_dawang[12]$/],
  ['big joker', WOMAN, 1_010_174, /^nv_one_poker_dawang$/],
  ['three with a pair', WOMAN, 5_050_034, /^nv_3dai2$/],
  ['plane', MAN, 25_100_034, /^nan_feiji$/],
  ['three bombs in a row', MAN, 81_120_034, /^nan_zhadan[123]$/],
  ['eight jokers', WOMAN, 151_080_164, /^nv_rocket$/],
])('names each play aloud: %s, sex %i', async (_, sex, tzz, name) => {
  for (let i = 0; i < 20; i++) gameAudio.outPokerSound(sex, tzz);
  await stage.run(0.1);
  expect(heard()).toHaveLength(20);
  for (const sound of heard()) expect(sound).toMatch(name);
});

test('plays tense music for the last cards, interrupts it for a rocket and ends it with the hand', async () => {
  audio.playMusic({ bundle: 'gameSound', path: '/music/bgm_room' });
  await stage.run(0.1);
  expect(heard()).toEqual(['bgm_room']);
  gameAudio.residueTwoPokerSound(MAN);
  gameAudio.residueOnePokerSound(WOMAN);
  await stage.run(5);
  expect(heard()).toEqual(['Effect_limitPoker0.65']);
  gameAudio.playRocketMusic();
  await stage.run(1);
  expect(heard()).toEqual(['Effect_rocket0.65']);
  await stage.run(60);
  expect(heard()).toEqual(['Effect_limitPoker0.65']);
  gameAudio.stopForEndGame();
  await stage.run(0.1);
  expect(heard()).toEqual(['res_win']);
  await stage.run(20);
  expect(heard()).toEqual(['bgm_room']);
});

test("plays the tune of a grade in place of the hand's tune, and stops both when the next hand begins", async () => {
  gameAudio.stopForEndGame();
  await stage.run(2.5);
  gameAudio.playSettleGradeLose();
  await stage.run(0.1);
  expect(heard()).toEqual(['grade_lose']);
  await stage.run(6);
  expect(heard()).toEqual(['bgm_room']);
  // The result arrives late.
  gameAudio.playSettleGradeLose();
  await stage.run(0.1);
  expect(heard()).toEqual(['grade_lose']);
  gameAudio.stopForEndGame();
  await stage.run(0.1);
  gameAudio.playSettleGradeWin();
  await stage.run(0.1);
  gameAudio.stopWinLoseAudio();
  await stage.run(0.1);
  expect(heard()).toEqual(['bgm_room']);
});

test('stops a track that finishes loading after its hand or the room has ended', async () => {
  gameAudio.residueOnePokerSound();
  gameAudio.stopForQuitGame();
  model.inRoom = false;
  await stage.run(5);
  expect(heard()).toEqual([]);

  gameAudio.playLimitMusic();
  await stage.run(0.1);
  events.emit('FORGET_TABLE');
  expect(heard()).toEqual([]);

  model.inRoom = true;
  model.isEndGame = true;
  gameAudio.playRocketMusic();
  await stage.run(0.1);
  expect(heard()).toEqual([]);

  gameAudio.stopForEndGame();
  await stage.run(0.1);
  gameAudio.stopForQuitGame();
  await stage.run(20);
  expect(heard()).toEqual([]);

  gameAudio.playSettleGradeLose();
  gameAudio.stopForQuitGame();
  model.inRoom = false;
  gameAudio.playHallMusic();
  await stage.run(5);
  expect(heard()).toEqual(['bgm_hall']);
});

test('silences music or effects as soon as they are switched off, and resumes the right music', async () => {
  events.emit('SoundSwitch', false);
  gameAudio.residueTwoPokerSound();
  gameAudio.jdzSound_score(MAN, 3);
  await stage.run(0.1);
  expect(heard()).toEqual(['Effect_limitPoker0.65']);
  events.emit('MusicSwitch', false);
  expect(heard()).toEqual([]);
  gameAudio.playRocketMusic();
  await stage.run(0.1);
  expect(heard()).toEqual([]);
  events.emit('MusicSwitch', true);
  await stage.run(0.1);
  expect(heard()).toEqual(['Effect_limitPoker0.65']);
  events.emit('MusicSwitch', false);
  gameAudio.stopForEndGame();
  await stage.run(0.1);
  expect(heard()).toEqual([]);
});

test('says only once that players did not double, however many let the time run out', async () => {
  for (const sex of [MAN, WOMAN, WOMAN]) gameAudio.multipleSound(sex, false, false);
  gameAudio.multipleSound(WOMAN, true, false);
  await stage.run(0.1);
  expect(heard()).toEqual([expect.stringContaining('bujiabei'), expect.stringContaining('jiabei')]);
});

test('skips a voice that loads too late', async () => {
  const load = assets.load.bind(assets);
  vi.spyOn(assets, 'load').mockImplementation((...request) => void setTimeout(() => load(...request), 3000));
  gameAudio.passSound(MAN);
  await stage.run(3.2);
  expect(heard()).toEqual([]);
});

test('shows a phrase for the default time when it has no recording', async () => {
  expect(await gameAudio.playChatNew(MAN, { woMan: 'https://x.example/a' })).toEqual({ id: -1, duration: 3.5 });
});

test('plays one voice for every bid, doubling, play and pass, by the sex of the player', async () => {
  const room = await TestRoom.open({ seed: 5 });
  const voices = (['jdzSound_normal', 'multipleSound', 'outPokerSound', 'passSound'] as const).map((name) =>
    vi.spyOn(gameAudio, name).mockImplementation(() => {}),
  );
  const { table } = room;
  let hand = table.hand!;
  await room.follow('S2C_END_GAME', () => void (hand = table.hand ?? hand));
  const sexOf = (seat: number): number => {
    const own = table.seatOf(room.uid);
    return model.Seat[(seat - own + 3) % 3]!.userInfo.sex;
  };
  const kindOf = ({ act }: Move): number =>
    act.kind === 'play' && act.cards.length === 0 ? 3 : ['bid', 'double', 'play'].indexOf(act.kind);
  const heard = voices.map((voice) => voice.mock.calls.map(([sex]) => sex));
  const made = [0, 1, 2, 3].map((kind) => hand.moves.filter((move) => kindOf(move) === kind));
  expect(heard).toEqual(made.map((moves) => moves.map(({ seat }) => sexOf(seat))));
});
