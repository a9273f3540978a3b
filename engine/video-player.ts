import type { VideoClip } from './assets/index.ts';
import { Component } from './component.ts';
import { host, type Film } from './host.ts';
import { Changed, type Drawn, type Pen } from './view.ts';

/**
 * Plays a video without sound in its node's box, and pauses while the node is hidden. The node emits `ready-to-play` when a
 * new clip has loaded, `completed` at its end, and `failed` if the browser can't play it.
 */
export class VideoPlayer extends Component implements Drawn {
  private film: Film | null = null;
  private current: VideoClip | null = null;
  private playing = false;

  get clip(): VideoClip | null {
    return this.current;
  }

  set clip(clip) {
    this.film?.close();
    this.current = clip;
    this.playing = false;
    this.film = clip && host().openFilm(clip, (news) => this.node.emit(news));
    this.node.view?.changed(Changed.quads);
  }

  /** Seconds from the beginning of the clip. */
  get time(): number {
    return this.film?.time ?? 0;
  }

  play(): void {
    this.playing = true;
    if (this.node.activeInHierarchy) this.film?.play();
  }

  stop(): void {
    this.playing = false;
    this.film?.stop();
  }

  override onEnable(): void {
    if (this.playing) this.film?.play();
  }

  override onDisable(): void {
    this.film?.pause();
  }

  override onRelease(): void {
    this.film?.close();
    this.film = null;
  }

  override stepAnimation(): void {
    if (this.film?.goesOn()) this.node.view?.changed(Changed.quads);
  }

  paint(pen: Pen): void {
    const texture = this.film?.texture;
    if (!texture) return;
    const { width, height } = texture;
    pen.quad({ texture, source: { x: 0, y: 0, width, height }, target: this.node.box });
  }
}
