import { Animation, bind, Node, type Prefab, stopTweens, tween, type Vec2 } from '#engine';
import { audio } from '#client/framework/audio/audio-index.ts';
import type { AudioRoute, PlayOptions } from '#client/framework/audio/audio-manager.ts';
import type { Throttle } from '#client/framework/shared/throttle.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RIGHT_SEAT } from '#client/room/main/SeatMap.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { resCfg, type SoundRoute } from '#client/src/framework/resMgr/res-config.ts';
import type { RoomInterActive } from './RoomInterActive.ts';

const ACROSS = 2;

/** A prop that flies from one head to another: the picture "nd_thing", then its effect "nd_hit". */
export abstract class RoomInterActiveItemBase extends XComponent {
  @bind(Node) nd_thing!: Node;
  @bind(Animation) nd_hit!: Animation;

  /** Set each time the prop leaves its object pool, whose key is the prefab. */
  root!: RoomInterActive;
  prefab!: Prefab;
  throttle!: Throttle;

  protected abstract readonly sound: string;

  reset(): void {
    this.nd_hit.off('stop', this.stop, this);
    this.nd_hit.stop();
    for (const node of [this.node, this.nd_thing, this.nd_hit.node]) stopTweens(node);
    this.node.active = false;
    Object.assign(this.node, { scaleX: 1, scaleY: 1 });
    Object.assign(this.nd_thing, { angle: 0, opacity: 255 });
    this.nd_hit.node.opacity = 0;
  }

  /** Throws the prop from one view seat to another. */
  abstract play(from: number, to: number): void;

  stop(): void {
    this.reset();
    this.root.putBack(this);
  }

  /** Props of one kind that follow each other closely share one sound. */
  playAudio(route: AudioRoute, options?: PlayOptions): void {
    this.throttle.call(() => audio.playAudio(route, options));
  }

  protected sing(): void {
    this.playAudio(resCfg.sound[this.sound] as SoundRoute);
  }

  protected hit(): void {
    this.nd_thing.opacity = 0;
    this.nd_hit.node.opacity = 255;
    this.nd_hit.on('stop', this.stop, this);
    this.nd_hit.play();
  }

  /** Mirrors the picture, so that it looks towards the middle of the table. */
  protected turnTo(seat: number, scale: number): void {
    Object.assign(this.node, { scaleX: seat === RIGHT_SEAT ? -scale : scale, scaleY: scale });
  }

  /** Target near a player's head. `across` is the height for the player across, who sits lower than the others. */
  protected aim(seat: number, { x, y }: Vec2, across: number): Vec2 {
    const head = this.root.headOf(seat);
    const isAcross = isFourGame(rData.gamePattern) && seat === ACROSS;
    return { x: head.x + (seat === RIGHT_SEAT ? -x : x), y: head.y + (isAcross ? across : y) };
  }
}

/** A prop that turns in flight and bursts on the head. */
export abstract class ThrownItem extends RoomInterActiveItemBase {
  protected readonly seconds: number = 0.4;
  protected readonly turns: number = 2;
  protected readonly singsAtOnce: boolean = false;

  play(from: number, to: number): void {
    const { x, y } = this.root.headOf(from);
    this.node.active = true;
    this.node.setPosition(x, y);
    if (this.singsAtOnce) this.sing();
    tween(this.nd_thing)
      .to(this.seconds, { angle: -360 * this.turns })
      .start();
    tween(this.node)
      .to(this.seconds, this.root.headOf(to))
      .call(() => {
        if (!this.singsAtOnce) this.sing();
        this.hit();
      })
      .start();
  }
}
