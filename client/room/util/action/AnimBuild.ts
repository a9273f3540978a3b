import type { Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RIGHT_SEAT } from '#client/room/main/SeatMap.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { BombAction } from './BombAction.ts';

declare global {
  interface ApcMembers {
    AnimBuild: typeof AnimBuild;
  }
}

/** For developers: each tap shows the effect of a bomb. */
export class AnimBuild extends XComponent {
  anim!: Prefab;
  private pool: ObjectPool | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, this.throwBomb, this);
  }

  private throwBomb(): void {
    this.pool ??= new ObjectPool(this.anim);
    const bomb = this.pool.getObject();
    this.node.addChild(bomb);
    bomb.getComponent(BombAction)!.play(RIGHT_SEAT);
  }

  override onDestroy(): void {
    this.pool?.clearPool();
    super.onDestroy();
  }
}

apc.defineVar('AnimBuild', AnimBuild);
