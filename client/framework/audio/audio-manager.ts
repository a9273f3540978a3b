import { type AudioClip, AudioSource, prepareSound } from '#engine';
import type { ResOptions } from '../res/res-options.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute, RemoteRoute } from '../res/res-route.ts';
import { isRemoteRoute } from '../res/res-utils.ts';
import { arrayUtils } from '../shared/array-utils.ts';
import { xPool } from '../shared/pool/x-pool.ts';
import { err, type Err } from '../shared/task/result.ts';
import { Task } from '../shared/task/task.ts';
import { XObject } from '../x-object.ts';
import type { AudioSwitch } from './audio-switch.ts';

export enum AudioChannel {
  Music,
  Effect,
}

export enum AudioChannelLimitStrategy {
  StopOldest,
  Cancel,
}

export interface AudioChannelOptions {
  loop: boolean;
  autoRelease: boolean;
  limitStrategy: AudioChannelLimitStrategy;
  /** -1: no limit. */
  maxAudioCount: number;
  volume: number;
}

type OptionsKey = AudioChannel | 'global';
export type AudioManagerOptions = Partial<Record<OptionsKey, Partial<AudioChannelOptions>>>;
export type AudioRoute = AssetRoute<AudioClip> | RemoteRoute;

export interface PlayOptions {
  volume?: number;
  loop?: boolean;
  autoRelease?: boolean;
  /** Options for loading a remote file. */
  loadOptions?: ResOptions;
}

const LOW_PRIORITY = { preset: 'secondary' };

const defaults: AudioChannelOptions = {
  loop: false,
  autoRelease: false,
  limitStrategy: AudioChannelLimitStrategy.StopOldest,
  maxAudioCount: -1,
  volume: 1,
};

/** One sound, from its start until it ends or is stopped. */
export class AudioPlayingData {
  autoRelease = false;
  private factor = 1;

  constructor(
    readonly manager: AudioManager,
    /** Null once the sound has stopped. */
    public source: AudioSource | null,
    readonly channel: AudioChannel,
  ) {}

  get volume(): number {
    return this.factor;
  }
  set volume(value: number) {
    this.factor = value;
    if (this.source) this.source.volume = this.finalVolume;
  }

  get loop(): boolean {
    return this.source?.loop ?? false;
  }
  set loop(value: boolean) {
    if (this.source) this.source.loop = value;
  }

  get finalVolume(): number {
    const { options } = this.manager;
    const shared = (options.get(this.channel)?.volume ?? 1) * (options.get('global')?.volume ?? 1);
    return Math.min(1, Math.max(0, this.factor * shared));
  }

  get isPlaying(): boolean {
    return this.source?.isPlaying ?? false;
  }

  pause(): void {
    this.manager.pause(this);
  }

  resume(): void {
    this.manager.resume(this);
  }

  stop(): void {
    this.manager.stop(this);
  }

  onEnded(): void {
    this.stop();
  }
}

interface Loading {
  channel: AudioChannel;
  task: Task<AudioPlayingData>;
  opts: PlayOptions;
}

/** Plays sounds on two channels, music and effects, and loads their clips. Audio sources come from an object pool. */
export class AudioManager extends XObject {
  /** The player's switches; without them all sounds play. */
  audioSwitch: AudioSwitch | null = null;
  options = new Map<OptionsKey, AudioChannelOptions>();
  /** Sounds that have started and not been stopped, oldest first. */
  readonly playingAudios = new Set<AudioPlayingData>();
  private readonly loadingAudios: Loading[] = [];
  private readonly sourcePool = xPool({ size: 0, ctor: () => new AudioSource(), recycle() {} });
  /** Runs every second and returns the sources of ended sounds to the pool. */
  private readonly sweep = (): void => {
    for (const sound of this.playingAudios) {
      if (!sound.source || sound.source.state === 'stopped' || sound.source.state === 'error') this.stop(sound);
    }
  };

  constructor(options?: AudioManagerOptions) {
    super();
    this.init(options ?? {});
  }

  init(options: AudioManagerOptions): void {
    const keys: OptionsKey[] = ['global', AudioChannel.Music, AudioChannel.Effect];
    this.options = new Map(keys.flatMap((key) => (options[key] ? [[key, { ...defaults, ...options[key] }]] : [])));
  }

  /** Plays a sound effect, unless the player has switched effects off. */
  playAudio(route: AudioRoute, opts?: PlayOptions): Task<AudioPlayingData> | Err<string> {
    return this.isOpen('getAudioIsOpen') ? this.playAsync(route, AudioChannel.Effect, opts) : err('');
  }

  /** Plays music, unless the player has switched it off. Cancels music that is still loading. */
  playMusic(route: AudioRoute, opts?: PlayOptions): Task<AudioPlayingData> | undefined {
    if (!this.isOpen('getMusicIsOpen')) return undefined;
    this.cancelLoading(AudioChannel.Music, 'other music');
    return this.playAsync(route, AudioChannel.Music, opts);
  }

  /** Plays a clip at once if it is cached, else as soon as it has loaded. */
  playAsync(route: AudioRoute, channel: AudioChannel, opts: PlayOptions = {}): Task<AudioPlayingData> {
    const loaded = isRemoteRoute(route) ? null : res.get(route);
    const task = new Task<AudioPlayingData>(async (playing) => {
      let clip = loaded;
      if (!clip) {
        // Music files are large and not urgent: they download with low priority first.
        if (channel === AudioChannel.Music && !isRemoteRoute(route)) {
          await res.preload(route, LOW_PRIORITY);
          playing.check();
        }
        const result = await playing.related(load(route, opts), { syncProgress: true });
        playing.check();
        if (!result.ok) return playing.failure(result.err);
        clip = result.value;
      }
      // The previous music plays on until this one is decoded.
      const ready = channel === AudioChannel.Music ? prepareSound(clip) : null;
      if (ready) {
        await ready;
        playing.check();
      }
      playing.success(this.play(clip, channel, opts));
    });
    const loading = { channel, task, opts };
    this.loadingAudios.push(loading);
    void task.promise.then(() => arrayUtils.remove(this.loadingAudios, loading));
    return task;
  }

  play(clip: AudioClip, channel: AudioChannel, opts: PlayOptions = {}): AudioPlayingData {
    const shared = this.options.get(channel) ?? this.options.get('global') ?? defaults;
    // Only one piece of music plays at a time. Effects may overlap without limit, such as cards dealt quickly.
    if (channel === AudioChannel.Music) this.checkCount(channel);
    const source = this.sourcePool.get();
    const sound = new AudioPlayingData(this, source, channel);
    clip.addRef(); // released when the sound stops
    source.clip = clip;
    sound.volume = opts.volume ?? 1;
    sound.loop = opts.loop ?? shared.loop;
    sound.autoRelease = opts.autoRelease ?? shared.autoRelease;
    this.playingAudios.add(sound);
    this.retainer.schedule(this.sweep, 1);
    source.play();
    return sound;
  }

  /** Whether another sound may start. Stops the oldest one if the channel is full. */
  checkCount(channel: AudioChannel): boolean {
    for (const [key, playing] of [
      [channel, this.getChannelData(channel).playingAudios],
      ['global', [...this.playingAudios]],
    ] as const) {
      const { maxAudioCount, limitStrategy } = this.options.get(key) ?? defaults;
      if (maxAudioCount < 0 || playing.length < maxAudioCount) continue;
      if (limitStrategy === AudioChannelLimitStrategy.Cancel) return false;
      if (playing[0]) this.stop(playing[0]);
      return true;
    }
    return true;
  }

  /** The sounds of a channel, oldest first. */
  getChannelData(channel: AudioChannel): { playingAudios: AudioPlayingData[] } {
    return { playingAudios: [...this.playingAudios].filter((sound) => sound.channel === channel) };
  }

  pause(sound: AudioPlayingData): void {
    sound.source?.pause();
  }

  resume(sound: AudioPlayingData): void {
    sound.source?.resume();
  }

  stop(sound: AudioPlayingData): void {
    const { source } = sound;
    if (!source) return;
    sound.source = null;
    source.stop();
    source.clip?.decRef();
    source.clip = null;
    this.playingAudios.delete(sound);
    if (this.playingAudios.size === 0) this.retainer.unschedule(this.sweep);
    this.sourcePool.put(source);
  }

  /** @outside */
  pauseByClip(clip: AudioClip): void {
    for (const sound of this.ofClip(clip)) this.pause(sound);
  }

  pauseByChannel(channel: AudioChannel): void {
    for (const sound of this.getChannelData(channel).playingAudios) this.pause(sound);
  }

  /** @outside */
  pauseAll(): void {
    for (const sound of this.playingAudios) this.pause(sound);
  }

  /** @outside */
  resumeByClip(clip: AudioClip): void {
    this.resumeEach(this.ofClip(clip));
  }

  resumeByChannel(channel: AudioChannel): void {
    this.resumeEach(this.getChannelData(channel).playingAudios);
  }

  /** @outside */
  resumeAll(): void {
    this.resumeEach(this.playingAudios);
  }

  stopByClip(clip: AudioClip): void {
    for (const sound of this.ofClip(clip)) this.stop(sound);
  }

  /** Also cancels sounds that are still loading. */
  stopByChannel(channel: AudioChannel): void {
    this.cancelLoading(channel, 'channel stopped');
    for (const sound of this.getChannelData(channel).playingAudios) this.stop(sound);
  }

  stopAll(): void {
    this.cancelAllTasks('all sounds stopped');
    for (const sound of this.playingAudios) this.stop(sound);
  }

  cancelAllTasks(reason?: unknown): void {
    for (const { task } of this.loadingAudios.splice(0).reverse()) task.cancel(reason);
  }

  private cancelLoading(channel: AudioChannel, reason: string): void {
    for (const loading of this.loadingAudios) if (loading.channel === channel) loading.task.cancel(reason);
  }

  private isOpen(which: 'getAudioIsOpen' | 'getMusicIsOpen'): boolean {
    return this.audioSwitch?.[which] ?? true;
  }

  private ofClip(clip: AudioClip): AudioPlayingData[] {
    return [...this.playingAudios].filter((sound) => sound.source?.clip === clip);
  }

  private resumeEach(sounds: Iterable<AudioPlayingData>): void {
    for (const sound of sounds) {
      this.pause(sound);
      this.resume(sound);
    }
  }
}

function load(route: AudioRoute, { loadOptions }: PlayOptions): Task<AudioClip> {
  if (!isRemoteRoute(route)) return res.load(route);
  return res.loadRemote<AudioClip>(route, loadOptions && Object.assign(loadOptions, { ref: true }));
}
