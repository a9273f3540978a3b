// The layer above all dialogs on which currencies fly to the money bar. However a flight ends, its callback has run once and
// the displayed amounts match the purse.

import {
  bind,
  engine,
  instantiate,
  Node,
  NodePool,
  type Prefab,
  SpriteFrame,
  stopTweens,
  tween,
  type Vec2,
} from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney, forceUpdateMoneyByType, ownedAmount, shownAmount } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { playShared } from '#client/framework/audio/clicks.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Throttle } from '#client/framework/shared/throttle.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import { AssetsMoneyChange } from '../../../common/AssetsMoneyChange.ts';
import { manorLevelConfigTable } from '../../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { COIN_TO_WAREHOUSE_MAP, CoinType, FlyCoinKey, MANOR_ASSET_TYPES } from './CoinType.ts';
import { circlePoints } from './RewardFlyCrl.ts';

const log = logger('ui');

/** People are no items. They only fly on the map, where nothing covers the target, so no copy of it is needed. */
const PEOPLE: Readonly<Partial<Record<CoinType, AssetRoute<SpriteFrame>>>> = {
  [CoinType.population]: R['manor-res'].map.bubble_population,
  [CoinType.populationLimit]: R['manor-res'].map.icon_limit,
};

interface Slot {
  node: Node;
  /** Normal scale of its child "icon". */
  iconScale: number;
}
interface Flight {
  targetValue: number;
  callback?: (() => void) | undefined;
}
/** Slots by screen and currency. The last one of a list is used; when its screen closes, the previous one is used again. */
type Slots = Map<FlyCoinKey, Map<CoinType, Slot[]>>;

const OF_FARM: readonly CoinType[] = [CoinType.Money, CoinType.Gold];
const FLIGHT = 1.5;
const SHOWN_AFTER_LANDING = 2;
/** Within this time the landing sound plays only once, because several at once would be too loud. */
const SOUND_INTERVAL_MS = 100;

/** The node that bounces when coins land: only the picture, if the icon also contains a plus. */
const pictureOf = (node: Node): Node | null => {
  const icon = node.getChildByName('icon');
  return icon?.getChildByName('picture') ?? icon;
};
const slotOf = (node: Node): Slot => ({ node, iconScale: pictureOf(node)?.scale ?? 1 });

function put(slots: Slots, key: FlyCoinKey, type: CoinType, node: Node): void {
  const ofKey = slots.get(key) ?? new Map<CoinType, Slot[]>();
  slots.set(key, ofKey.set(type, [...(ofKey.get(type) ?? []), slotOf(node)]));
}

function run(callback: (() => void) | undefined): void {
  try {
    callback?.();
  } catch (error) {
    engine.onError(error, 'a flying coin');
  }
}

export class FlyCoin2 extends XComponent {
  @bind(Node) coin_prefab!: Node;

  /** The slots of the screens, and their copies on this layer. */
  readonly coinMap: Slots = new Map();
  readonly coinInfoMap: Slots = new Map();
  /** Running flights by slot, oldest first. */
  readonly flyAnimationQueue = new Map<string, Flight[]>();
  readonly pendingDisplayValue = new Map<string, number>();
  readonly pool = new NodePool();
  private readonly ring = new Throttle(SOUND_INTERVAL_MS);

  static create(prefab: Prefab): FlyCoin2 | null {
    const canvas = NodeTool.getCanvas();
    if (!canvas) return null;
    const node = instantiate(prefab);
    node.zIndex = zIndex.FlyCoin;
    canvas.addChild(node);
    return node.getComponent(FlyCoin2);
  }

  // Slots

  initInfoMap(key: FlyCoinKey, type: CoinType, node: Node | null | undefined): void {
    if (!node) return;
    this.clearInfoMap(key, type, node);
    put(this.coinMap, key, type, node);
    const reprint = instantiate(node);
    reprint.active = false;
    reprint.opacity = 0;
    this.node.addChild(reprint);
    reprint.pauseTouches(true);
    put(this.coinInfoMap, key, type, reprint);
    this.keepCurrent(reprint, type);
  }

  /** Keeps the amount on the copy up to date while the slot itself may be covered by a dialog. */
  private keepCurrent(reprint: Node, type: CoinType): void {
    const label = reprint.getChildByName('label')?.label;
    if (!label) return;
    const counter = reprint.getComponent(AssetsMoneyChange);
    counter?.forceInit();
    reprint.retainer.echo(() => {
      const shown = shownAmount(type);
      if (!counter) label.string = this.getStrByType(type);
      else if (shown !== null) counter.updateNumTween(shown, label, true);
    });
  }

  /** Removes a node's slot. */
  clearInfoMap(key: FlyCoinKey, type: CoinType, node: Node): void {
    const slots = this.coinMap.get(key)?.get(type) ?? [];
    const reprints = this.coinInfoMap.get(key)?.get(type) ?? [];
    const at = slots.findIndex((slot) => slot.node === node);
    if (at < 0) return;
    if (at === slots.length - 1) this.clearQueue(key, type);
    slots.splice(at, 1);
    for (const reprint of reprints.splice(at, 1)) reprint.node.destroy();
  }

  // Amounts

  /** The text for currencies whose amount isn't animated. Banknotes and gold bars show the new amount at once. */
  getStrByType(type: CoinType): string {
    const value = OF_FARM.includes(type) ? ownedAmount(type) : shownAmount(type);
    return value === null ? '' : calcValueZh(value);
  }

  /** The amount to show when a coin that starts now has landed. Banknotes and gold bars are updated by the store. */
  getCoinTypeConfig(type: CoinType): number {
    return (OF_FARM.includes(type) ? shownAmount(type) : ownedAmount(type)) ?? 0;
  }

  /** @outside */
  getDisplayValueByType(key: FlyCoinKey, type: CoinType): number {
    return this.pendingDisplayValue.get(`${key}_${type}`) ?? this.getCoinTypeConfig(type);
  }

  updateAllMoney(): void {
    forceUpdateMoney();
  }

  // Flights

  /** `start` is a world position, by default the middle of the screen. */
  async newManorFly(
    key: FlyCoinKey,
    type: CoinType,
    isShowReprint: boolean,
    start?: Vec2 | null,
    amount?: number,
    callback?: () => void,
  ): Promise<void> {
    const reprint = this.coinInfoMap.get(key)?.get(type)?.at(-1);
    const slot = this.coinMap.get(key)?.get(type)?.at(-1);
    if (!reprint || !slot || !this.canFly(type, slot)) {
      this.refreshWarehouse(type);
      forceUpdateMoneyByType(type);
      run(callback);
      return;
    }
    this.queueOf(key, type).push({ targetValue: this.getCoinTypeConfig(type), callback });
    const route = PEOPLE[type] ?? R.common.public.items.intoRes(SpriteFrame, `${type}`);
    const picture = await this.retainer.load(route);
    if (!picture.ok) log.warn('[FlyCoin2] 资源加载失败，type: ', type);
    if (!picture.ok || !this.isValid || !reprint.node.isValid || !slot.node.isValid) {
      this.clearQueue(key, type);
      return;
    }
    this.putOver(slot, reprint);
    if (isShowReprint && !PEOPLE[type]) this.showReprint(reprint.node);
    const target = reprint.node.getChildByName('icon') ?? reprint.node;
    const from = start ?? this.node.toWorld();
    this.manorFly([from], target.toWorld(), picture.value, amount, () => this.land(key, type, reprint, slot));
  }

  private canFly(type: CoinType, { node }: Slot): boolean {
    const player = farm.player;
    if (!player || !node.isValid || !node.parent) return false;
    if (type === CoinType.ManorExperience && player.lv >= manorLevelConfigTable.getMaxLevel()) return false;
    return !MANOR_ASSET_TYPES.has(type) || game.SCENE === Scene.Farm;
  }

  private putOver({ node }: Slot, reprint: Slot): void {
    const { x, y } = this.node.toLocal(node.toWorld());
    reprint.node.setPosition(x, y);
  }

  /** Follows the money bars when the window changes. */
  override lateUpdate(): void {
    for (const [key, types] of this.coinInfoMap)
      for (const [type, reprints] of types) {
        const slots = this.coinMap.get(key)!.get(type)!;
        reprints.forEach((reprint, at) => {
          if (reprint.node.active && slots[at]!.node.isValid) this.putOver(slots[at]!, reprint);
        });
      }
  }

  private showReprint(node: Node): void {
    stopTweens(node);
    node.active = true;
    tween(node).to(0.3, { opacity: 255 }).start();
  }

  /** Starts a coin from each position. The callback gets whether the last one has landed. */
  manorFly(
    starts: readonly Vec2[],
    target: Vec2,
    picture: SpriteFrame,
    amount?: number,
    landed?: (isLast: boolean) => void,
    isScattered = false,
    duration = FLIGHT,
  ): void {
    const end = this.node.toLocal(target);
    const ends = isScattered ? circlePoints(10, end, 10, 25) : [];
    let flying = starts.length;
    starts.forEach((start, at) => {
      const { x, y } = this.node.toLocal(start);
      const coin = this.takeCoin(picture, amount);
      coin.setPosition(x, y);
      const curve = tween(coin).bezierTo(duration, { x, y }, { x: x - 200, y: y - 200 }, ends[at % 10] ?? end);
      tween(coin)
        .delay(0.1)
        .parallel(curve, tween(coin).to(1, { scale: 0.4 }))
        .call(() => {
          if (flying === starts.length) this.playSound();
          coin.sprite!.spriteFrame = null;
          this.pool.put(coin);
          landed?.(--flying === 0);
        })
        .start();
    });
  }

  private takeCoin(picture: SpriteFrame, amount: number | undefined): Node {
    const coin = this.pool.get() ?? instantiate(this.coin_prefab);
    coin.sprite!.spriteFrame = picture;
    NodeTool.setLabel(coin.getChildByName('num'), amount ? `+${calcValueZh(amount)}` : '');
    coin.scale = 0.6;
    coin.active = true;
    this.node.addChild(coin);
    return coin;
  }

  private land(key: FlyCoinKey, type: CoinType, reprint: Slot, slot: Slot): void {
    const name = `${key}_${type}`;
    const queue = this.queueOf(key, type);
    const flight = queue.shift();
    const isLast = queue.length === 0;
    run(flight?.callback);
    this.bounce(reprint);
    if (isLast) this.hideReprint(reprint.node);
    this.bounce(slot);
    if (flight && !isLast) this.pendingDisplayValue.set(name, flight.targetValue);
    forceUpdateMoneyByType(type, flight?.targetValue);
    this.refreshWarehouse(type);
    if (!isLast) return;
    this.pendingDisplayValue.delete(name);
    this.updateAllMoney();
  }

  private hideReprint(node: Node): void {
    if (!node.isValid) return;
    stopTweens(node);
    tween(node).delay(SHOWN_AFTER_LANDING).to(0.3, { opacity: 0 }).set({ active: false }).start();
  }

  private bounce({ node, iconScale }: Slot): void {
    const icon = node.isValid ? pictureOf(node) : null;
    if (!icon) return;
    const swing = iconScale > 0.5 ? 0.2 : 0.1;
    stopTweens(icon);
    const bounce = tween(icon);
    for (const scale of [iconScale + swing, iconScale, iconScale - swing, iconScale]) bounce.to(0.1, { scale });
    bounce.start();
  }

  /** Shows a new farm level when its experience has landed. */
  private refreshWarehouse(type: CoinType): void {
    const item = COIN_TO_WAREHOUSE_MAP[type];
    const player = farm.player;
    if (item === undefined || !player) return;
    player.warehouse.refreshBean(item);
    if (type === CoinType.ManorExperience && player.levelData) apc.ManorUpgradeDialog?.open(player.levelData);
  }

  // Cancelled flights

  private queueOf(key: FlyCoinKey, type: CoinType): Flight[] {
    const name = `${key}_${type}`;
    const queue = this.flyAnimationQueue.get(name) ?? [];
    this.flyAnimationQueue.set(name, queue);
    return queue;
  }

  private clearQueue(key: FlyCoinKey, type: CoinType): void {
    for (const { callback } of this.queueOf(key, type).splice(0)) run(callback);
    this.pendingDisplayValue.delete(`${key}_${type}`);
    this.refreshWarehouse(type);
    this.updateAllMoney();
  }

  /** @outside */
  interruptAnimation(key: FlyCoinKey, type: CoinType): void {
    if (this.queueOf(key, type).length === 0) return;
    const reprint = this.coinInfoMap.get(key)?.get(type)?.at(-1)?.node;
    if (reprint?.isValid) {
      stopTweens(reprint);
      reprint.active = false;
    }
    this.clearQueue(key, type);
  }

  /** Hides the copies. They are above everything, so they would cover a change of scene. */
  hideReprints(): void {
    for (const types of this.coinInfoMap.values())
      for (const { node } of [...types.values()].flat()) {
        stopTweens(node);
        node.active = false;
        node.opacity = 0;
      }
  }

  clearAllAnimationQueues(): void {
    const flown = new Set<CoinType>();
    for (const [name, queue] of this.flyAnimationQueue) {
      if (queue.length > 0) flown.add(Number(name.split('_')[1]));
      for (const { callback } of queue.splice(0)) run(callback);
    }
    this.pendingDisplayValue.clear();
    for (const type of flown) this.refreshWarehouse(type);
    this.updateAllMoney();
  }

  playSound(): void {
    this.ring.call(() => playShared(R.gameSound.sound.test.coin_fail));
  }

  override onDestroy(): void {
    this.clearAllAnimationQueues();
    this.pool.clear();
    super.onDestroy();
  }
}
