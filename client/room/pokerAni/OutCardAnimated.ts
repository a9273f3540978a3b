import { Animation, bind, type Component, instantiate, type Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { gameAudio } from '../main/audioEffect/GameAudio.ts';
import { hear } from '../main/hear.ts';
import { PokerTransform } from '../main/poker/PokerTransform.ts';
import { rData } from '../main/tableinfo/RData.ts';
import { ownHero } from './ownHero.ts';
import { Greeted, TheCardAni } from './TheCardAni.ts';

interface Effect extends Component {
  play(how?: number): void;
  stop(): void;
}
/** Effects, in the order of their prefabs. */
const BOMB = 0;
const ROCKET = 2;
const STRAIGHT = 3;
const EFFECTS = ['BombAction', 'PlaneAction', 'RocketAction', 'StraightAction'];
/** Type of a straight. The next number is a pair straight. */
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

/** Shows the effects of big plays, and of a spring. */
export class OutCardAnimated extends XComponent {
  @bind(Animation) spring_node!: Animation;
  /** Prefabs of bomb, plane, rocket and straight. */
  animPrefab: Prefab[] = [];

  private pools: ObjectPool[] = [];
  /** The player's hero, who replaces the usual effect when a play raises the multiple. */
  private hero: TheCardAni | null = null;

  override onLoad(): void {
    super.onLoad();
    this.pools = this.animPrefab.map((prefab) => new ObjectPool(prefab));
    this.spring_node.on('stop', () => (this.spring_node.node.active = false));
    this.retainer.on('OUTCARD_ANIM', this.updateOutCardAnimated, this);
    hear(this, this.playSpringAnim, 'isSpring');
    hear(this, this.resetAll, 'NEXT_GAME', 'GO_NEXT');
    void this.callHero();
  }

  /** Only players with a hero load the hero's pictures. Until they have loaded, the usual effects play. */
  private async callHero(): Promise<void> {
    const picture = ownHero();
    if (!picture) return;
    const [{ value: prefab }, { value: figure }] = await Promise.all([
      this.retainer.load(R['room-coreAssets'].prefab.theCardAni),
      this.retainer.load(picture),
    ]);
    if (!this.isValid || !prefab || !figure) return;
    const node = instantiate(prefab);
    this.node.addChild(node);
    this.hero = node.getComponent(TheCardAni)!;
    this.hero.wear(figure);
  }

  override onDestroy(): void {
    for (const pool of this.pools) pool.clearPool();
    super.onDestroy();
  }

  getNodeIndex(tzz: FeatureValue): number | undefined {
    return KINDS.get(patternOf(tzz));
  }

  updateOutCardAnimated(seat: number, tzz: FeatureValue, cards: readonly CardCode[]): void {
    const kind = this.getNodeIndex(tzz);
    if (kind === undefined) return;
    if (this.hero && seat === 0 && (kind === BOMB || kind === ROCKET) && isRaising()) {
      const shown = new PokerTransform(cards, tzz, rData.wildInfo).transForm();
      this.greet(this.hero, kind === BOMB ? Greeted.bomb : Greeted.rocket, shown);
      return;
    }
    this.hero?.leave();
    const node = this.pools[kind]!.getObject();
    this.node.addChild(node);
    const effect = effectOf(node);
    if (kind === BOMB) effect?.play(seat);
    else if (kind === STRAIGHT) effect?.play(patternOf(tzz) - SINGLE_STRAIGHT + 1);
    else effect?.play();
  }

  /** Stops all other effects and starts the hero. */
  private greet(hero: TheCardAni, what: Greeted, cards: readonly CardCode[] = []): void {
    this.stopEffects();
    hero.play(what, cards);
  }

  /** Returns a finished effect to its object pool. */
  putNode(node: Node, kind: number): void {
    this.pools[kind]!.putToPool(node);
  }

  playSpringAnim(): void {
    if (this.hero && isRaising() && isOwnVictory()) {
      this.greet(this.hero, Greeted.spring);
      return;
    }
    this.hero?.leave();
    gameAudio.playSpringSound();
    this.spring_node.node.active = true;
    this.spring_node.play();
  }

  private stopEffects(): void {
    for (const child of this.node.children.slice()) effectOf(child)?.stop();
  }

  resetAll(): void {
    this.stopEffects();
    this.spring_node.stop();
    this.hero?.stop();
  }
}

/** False in the blood game, where plays are paid at once, and in a replay, which sets the multiple itself. */
const isRaising = (): boolean => rData.isReplay === 0 && !rData.cardGame.paysDuringHand;

/** Whether the player or a partner has made the last play. */
const isOwnVictory = (): boolean => (rData.lastTurnIndex === rData.landLordIndex) === (rData.landLordIndex === 0);

function effectOf(node: Node): Effect | null {
  for (const name of EFFECTS) {
    const effect = node.getComponent(name);
    if (effect) return effect as Effect;
  }
  return null;
}
