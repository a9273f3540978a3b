import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AudioClip, AudioSource, game } from './index.ts';

let source: AudioSource;
let ends: number;

beforeEach(() => {
  vi.useFakeTimers();
  source = new AudioSource();
  source.clip = new AudioClip(null, { seconds: 3 });
  ends = 0;
  source.onEnded = () => ends++;
});

test('calls onEnded at the end of a sound, not when it is stopped', () => {
  source.play();
  vi.advanceTimersByTime(2900);
  expect([source.state, ends]).toEqual(['playing', 0]);
  vi.advanceTimersByTime(200);
  expect([source.state, ends]).toEqual(['stopped', 1]);
  source.play();
  source.stop();
  vi.advanceTimersByTime(5000);
  expect([source.isPlaying, ends]).toEqual([false, 1]);
});

test('resumes a paused sound where it was, and plays a stopped one from the beginning', () => {
  source.play();
  vi.advanceTimersByTime(2000);
  source.pause();
  vi.advanceTimersByTime(9000);
  expect(source.state).toBe('paused');
  source.resume();
  vi.advanceTimersByTime(900);
  expect(ends).toBe(0);
  source.play();
  vi.advanceTimersByTime(2900);
  expect(ends).toBe(0);
  vi.advanceTimersByTime(200);
  expect(ends).toBe(1);
});

test('a loop never ends', () => {
  source.loop = true;
  source.play();
  vi.advanceTimersByTime(60_000);
  expect([source.isPlaying, ends]).toEqual([true, 0]);
});

afterEach(() => {
  source.stop();
  vi.unstubAllGlobals();
});

test.each([
  ['a Chinese voice of the device is used', { lang: 'zh-CN', localService: true }, true],
  ['one that needs the network is not', { lang: 'zh-CN', localService: false }, false],
  ['nor one of another language', { lang: 'en-US', localService: true }, false],
  ['nor one that sounds robotic', { lang: 'zh-CN', localService: true, name: 'Eddy (中文)' }, false],
])('chooses a voice: %s', (_, voice, speaks) => {
  const said: { text: string; onend: () => void }[] = [];
  vi.stubGlobal(
    'SpeechSynthesisUtterance',
    class {
      onend?: () => void;
      constructor(readonly text: string) {}
    },
  );
  vi.stubGlobal('speechSynthesis', {
    speaking: true,
    getVoices: () => [voice],
    cancel: () => {},
    speak: (words: (typeof said)[number]) => said.push(words),
  });
  source.clip = new AudioClip(null, { seconds: 3, line: { sex: 'man', text: '对三', mood: 0 } });
  source.play();
  expect(said).toMatchObject(speaks ? [{ text: '对三' }] : []);
  vi.advanceTimersByTime(4000);
  expect(ends).toBe(speaks ? 0 : 1);
  said[0]?.onend();
  expect([source.state, ends]).toEqual(['stopped', 1]);
});

test('queues spoken lines, plays those that would be late from their file, and is silent on a hidden page', async () => {
  interface Words {
    text: string;
    onend?: (() => void) | null;
    onerror?: (() => void) | null;
  }
  const heard: string[] = [];
  let queue: Words[] = [];
  const speakNext = (): void => {
    const [words] = queue;
    if (!words) return;
    setTimeout(() => {
      if (queue[0] !== words) return;
      heard.push(words.text);
      queue.shift();
      words.onend?.();
      speakNext();
    }, 1000);
  };
  vi.stubGlobal(
    'SpeechSynthesisUtterance',
    class {
      constructor(readonly text: string) {}
    },
  );
  vi.stubGlobal('speechSynthesis', {
    get speaking() {
      return queue.length > 0;
    },
    get pending() {
      return queue.length > 1;
    },
    getVoices: () => [{ lang: 'zh-CN', localService: true, name: '' }],
    cancel() {
      const all = queue;
      queue = [];
      for (const { onerror } of all) setTimeout(() => onerror?.(), 5); // browsers report this late
    },
    speak(words: Words) {
      if (queue.push(words) === 1) speakNext();
    },
  });
  const lines = ['加倍', '不加倍', '抢地主', '超级加倍'].map((text) => {
    const one = new AudioSource();
    one.clip = new AudioClip(null, { seconds: 0.6, line: { sex: 'man', text, mood: 0 } });
    one.onEnded = () => heard.push(`end of ${text}`);
    return one;
  });
  for (const one of lines) one.play();
  await vi.advanceTimersByTimeAsync(3500);
  const spoken = ['加倍', '不加倍', '抢地主'].flatMap((text) => [text, `end of ${text}`]);
  expect(heard).toEqual(['end of 超级加倍', ...spoken]);
  lines[0]!.play();
  lines[1]!.play();
  for (const one of lines) one.stop();
  expect(queue).toEqual([]);
  game.tell('hide');
  lines[0]!.play();
  expect(queue).toEqual([]);
  game.tell('show');
  lines[0]!.play();
  expect(queue).toHaveLength(1);
});

test('starts music with the first tap, and loops through its pieces', async () => {
  const context = {
    state: 'suspended',
    currentTime: 0,
    onstatechange: () => {},
    resume: async () => {},
    // Here one byte is one second of sound. The first second of each later piece is the decoder's lead-in.
    decodeAudioData: async ({ byteLength }: ArrayBuffer) => ({ duration: byteLength }),
  };
  const heard: number[][] = [];
  const part = function () {
    return { start: (...when: number[]) => void heard.push(when), stop: () => {}, connect: () => {} };
  };
  const gain = { cancelScheduledValues: () => {}, setValueAtTime: () => {}, linearRampToValueAtTime: () => {} };
  const other = function () {
    return { gain, connect: (next: unknown) => next };
  };
  vi.stubGlobal('AudioContext', function () {
    return context;
  });
  vi.stubGlobal('AudioBufferSourceNode', part);
  vi.stubGlobal('GainNode', other);
  vi.stubGlobal('DynamicsCompressorNode', other);
  vi.stubGlobal('addEventListener', () => {});
  const pieces = [
    [4, 0, 4],
    [9, 3, 9],
  ] as const;
  source.clip = new AudioClip(new ArrayBuffer(9), { seconds: 9, loop: [1, 8], pieces });
  source.loop = true;
  source.play();
  await vi.advanceTimersByTimeAsync(1000);
  expect([source.state, heard.length]).toEqual(['playing', 0]);
  context.state = 'running';
  context.onstatechange();
  for (let second = 0; second < 9; second++) {
    context.currentTime = second;
    await vi.advanceTimersByTimeAsync(1000);
  }
  const rounded = heard.map((part) => part.map((value) => Math.round(value)));
  // Start time, offset in the piece, and duration.
  expect(rounded).toEqual([
    [0, 1, 3],
    [3, 1, 4],
    [7, 1, 3],
    [10, 1, 4],
  ]);
});
