import { logger } from '#engine/log.ts';
import { XObject } from './x-object.ts';

const log = logger('framework');

export enum XGameState {
  Starting,
  Running,
  Stopping,
  Stopped,
}

/** Lifecycle methods of a game, all optional. */
export interface XGameHooks<D> {
  onStart?(data: D): unknown;
  onUpdate?(dt: number): void;
  onPause?(): void;
  onResume?(): void;
  onStop?(): unknown;
}

/** Starts, pauses and stops a game. Errors in its methods are logged, and the game continues. */
export class XGame<D = unknown> extends XObject {
  paused = false;
  gameState = XGameState.Stopped;
  engineInitCalled = false;
  engineStartCalled = false;
  data?: D;
  startPromise: Promise<void> | null = null;
  stopPromise: Promise<void> | null = null;

  get effective(): boolean {
    return this.gameState === XGameState.Running;
  }

  get running(): boolean {
    return this.effective && !this.paused;
  }

  /** If the game is already starting, waits for that start. */
  async start(data: D): Promise<void> {
    if (this.gameState === XGameState.Stopping) log.warn('游戏停止中，无法启动', this);
    if (this.gameState === XGameState.Stopped) this.startPromise = this.doStart(data);
    await this.startPromise;
  }

  async stop(): Promise<void> {
    if (this.gameState === XGameState.Starting) log.warn('游戏启动中，无法停止', this);
    if (this.gameState === XGameState.Running) this.stopPromise = this.doStop();
    await this.stopPromise;
  }

  async restart(): Promise<void> {
    await this.stop();
    await this.start(this.data as D);
  }

  /** The owner calls this every frame. */
  update(dt: number): void {
    if (this.running) void this.hook('onUpdate', dt);
  }

  pause(): void {
    this.setPaused(true, 'onPause');
  }

  resume(): void {
    this.setPaused(false, 'onResume');
  }

  private setPaused(paused: boolean, hook: 'onPause' | 'onResume'): void {
    const { gameState } = this;
    if (paused === this.paused || gameState === XGameState.Stopping || gameState === XGameState.Stopped) return;
    this.paused = paused;
    if (this.effective) void this.hook(hook);
  }

  private async doStart(data: D): Promise<void> {
    this.gameState = XGameState.Starting;
    this.paused = false;
    this.data = data;
    await this.hook('onStart', data);
    if (this.paused) await this.hook('onPause');
    await this.enter(XGameState.Running);
    this.startPromise = null;
  }

  private async doStop(): Promise<void> {
    this.gameState = XGameState.Stopping;
    await this.hook('onStop');
    await this.enter(XGameState.Stopped);
    this.stopPromise = null;
  }

  private enter(state: XGameState): Promise<void> {
    return new Promise((resolve) => {
      setTimeout(() => {
        this.gameState = state;
        resolve();
      }, 0);
    });
  }

  private async hook(name: keyof XGameHooks<D>, argument?: unknown): Promise<void> {
    try {
      await (this as XGameHooks<any>)[name]?.(argument as never);
    } catch (error) {
      log.error(error);
    }
  }
}
