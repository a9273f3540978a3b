import type { AudioClip, SpriteFrame } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { RealTimeMgr } from '../../common/realTimeMgr/RealTimeMgr.ts';
import type { ManorPlayer } from './player/ManorPlayer.ts';

declare global {
  interface ApcMembers {
    Manor: typeof Manor;
    manor?: Manor | undefined;
  }
}

const live: { manor?: Manor | undefined } = {};

/** The root of the farm: one for each login, also while the player is elsewhere. */
export class Manor extends XObject {
  @val player: ManorPlayer | undefined = undefined;
  /** Who is being visited. */
  @val accessPlayer: ManorPlayer | undefined = undefined;

  // Each is set by its own module once it is built.
  audio?: { getSound(id: number): AssetRoute<AudioClip>; playManorAudio(id: number): void };
  featureMgr?: { FeatureIdObj: { sevenDay: number }; isFeatureOpen(id: number): Result<unknown> };
  RedDotMgr?: { get(id: number): { state: number } | undefined };
  achievement?: {
    /** Completed and not yet shown. */
    pushCompeleteData: { aid: number }[];
    getConfig(aid: number): { taskName: string; taskIcon: number; taskStar: number } | undefined;
    getAchievemtItemIcon(icon: number, retainer: Retainer): Promise<SpriteFrame | null>;
  };
  sevenDayTasks?: Iterable<{ day: number; state: number; taskReward: [id: number, count: number][] }>;

  constructor() {
    super();
    live.manor = this;
  }

  get isPlayerCreated(): boolean {
    return this.player !== undefined;
  }

  /** Milliseconds since 1970. */
  get serverTimestamp(): number {
    return RealTimeMgr.ins.clientTimeMs;
  }

  /** Once, at the start: from here on the farm hears its pushes everywhere. */
  loginInit(): void {
    this.player?.warehouse.init();
  }

  // The way into the farm itself, once it is built. `init`: 1 open, 2 failed, 3 the player has no farm yet.
  init?(): Promise<number>;
  enter?(): Promise<void>;
  commandManorEnter?(sex: number, name: string): Promise<unknown>;
  exit?(toLobby?: boolean): Promise<void>;

  override destroy(): void {
    this.accessPlayer = undefined;
    super.destroy();
    if (live.manor === this) live.manor = undefined;
  }
}

apc.defineVar('Manor', Manor);
apc.defineGetter('manor', () => live.manor);
