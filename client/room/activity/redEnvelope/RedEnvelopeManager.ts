import { bind, type Node, Node as NodeType, type Prefab, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RedEnvelopeManager: typeof RedEnvelopeManager;
  }
}

const COUNT = 4;
const INTERVAL_MS = 100;
const FLIGHT_SECONDS = 0.3;
const START_Y = -108;

/** Animates red envelopes that fly to their counter. */
export class RedEnvelopeManager extends XComponent {
  @bind(NodeType) tagNode!: Node;
  redEnvelope_Prefab!: Prefab;
  private pool: ObjectPool | null = null;

  /** @outside */
  async startAnim(): Promise<void> {
    if (rData.isReplaying) return;
    this.pool ??= new ObjectPool(this.redEnvelope_Prefab);
    for (let left = COUNT; left > 0; left--) {
      await sleep(INTERVAL_MS);
      if (!this.isValid) return;
      this.launch(this.pool);
    }
  }

  private launch(pool: ObjectPool): void {
    const envelope = pool.getObject();
    this.node.addChild(envelope);
    envelope.setPosition(0, START_Y);
    tween(envelope)
      .to(FLIGHT_SECONDS, this.node.toLocal(this.tagNode.toWorld()))
      .call(() => pool.putToPool(envelope))
      .start();
  }

  override onDestroy(): void {
    this.pool?.clearPool();
    super.onDestroy();
  }
}

apc.defineVar('RedEnvelopeManager', RedEnvelopeManager);
