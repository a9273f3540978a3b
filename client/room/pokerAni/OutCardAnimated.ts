import { Animation, bind, type Component, type Node, type Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { FeatureValue } from '#client/protocol/cards.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { hear } from '../main/hear.ts';

interface Effect extends Component {
  play(how?: number): void;
  stop(): void;
}
/** Kinds of effects, in the order of their prefabs. */
const BOMB = 0;
const STRAIGHT = 3;
const EFFECTS = ['BombAction', 'PlaneAction', 'RocketAction', 'StraightAction'];
/** Pattern of a straight; that of a pair straight follows. */
const SINGLE_STRAIGHT = 21;

const KINDS: ReadonlyMap<number, number> = new Map(
  [
    [41, 61, 81, 101, 121],
    [23, 24, 25],
    [51, 71, 91, 111, 131, 141, 151],
    [SINGLE_STRAIGHT, SINGLE_STRAIGHT + 1],
  ].flatMap((patterns, kind) => patterns.map((pattern) => [pattern, kind] as const)),
);
const patternOf = (tzz: FeatureValue): number => Math.floor(tzz / 1_000_000);

/** Greets big plays, and a spring. */
export class OutCardAnimated extends XComponent {
  @bind(Animation) spring_node!: Animation;
  /** Bomb, plane, rocket, straight. */
  animPrefab: Prefab[] = [];

  private pools: ObjectPool[] = [];

  override onLoad(): void {
    super.onLoad();
    this.pools = this.animPrefab.map((prefab) => new ObjectPool(prefab));
    this.spring_node.on('stop', () => (this.spring_node.node.active = false));
    this.retainer.on('OUTCARD_ANIM', this.updateOutCardAnimated, this);
    hear(this, this.playSpringAnim, 'isSpring');
    hear(this, this.resetAll, 'NEXT_GAME', 'GO_NEXT');
  }

  override onDestroy(): void {
    for (const pool of this.pools) pool.clearPool();
    super.onDestroy();
  }

  getNodeIndex(tzz: FeatureValue): number | undefined {
    return KINDS.get(patternOf(tzz));
  }

  updateOutCardAnimated(seat: number, tzz: FeatureValue): void {
    const kind = this.getNodeIndex(tzz);
    if (kind === undefined) return;
    const node = this.pools[kind]!.getObject();
    this.node.addChild(node);
    const effect = effectOf(node);
    if (kind === BOMB) effect?.play(seat);
    else if (kind === STRAIGHT) effect?.play(patternOf(tzz) - SINGLE_STRAIGHT + 1);
    else effect?.play();
  }

  /** An effect that has ended comes back. */
  putNode(node: Node, kind: number): void {
    this.pools[kind]!.putToPool(node);
  }

  playSpringAnim(): void {
    apc.gameAudio.playSpringSound();
    this.spring_node.node.active = true;
    this.spring_node.play();
  }

  resetAll(): void {
    for (const child of this.node.children.slice()) effectOf(child)?.stop();
    this.spring_node.stop();
  }
}

function effectOf(node: Node): Effect | null {
  for (const name of EFFECTS) {
    const effect = node.getComponent(name);
    if (effect) return effect as Effect;
  }
  return null;
}
