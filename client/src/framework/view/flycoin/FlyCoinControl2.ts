import type { Node, Prefab, Vec2 } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { apc, defineGlobalVar } from '#client/framework/apc.ts';
import { WarehouseID } from '#protocol/items.ts';
import { type CoinType, FlyCoinKey, onTop } from './CoinType.ts';
import { FlyCoin2 } from './FlyCoin2.ts';

declare global {
  interface ApcMembers {
    flyCoin2: FlyCoinControl2;
  }
}

const BESIDE = 110;

/** Starts flights to the money bar of the topmost screen. Screens register with their key. */
export class FlyCoinControl2 {
  ui: FlyCoin2 | null = null;
  _lastKey: FlyCoinKey | null = FlyCoinKey.Hall;

  init(prefab: Prefab): boolean {
    this.ui = FlyCoin2.create(prefab);
    return this.ui !== null;
  }

  // Screens and their slots

  /** Registers a slot for the current key and returns the key. */
  initInfoMap(type: CoinType, node: Node | null | undefined): FlyCoinKey {
    this.ui?.initInfoMap(onTop.key, type, node);
    return onTop.key;
  }

  clearInfoMap(key: FlyCoinKey, type: CoinType, node: Node): void {
    if (this.ui?.isValid) this.ui.clearInfoMap(key, type, node);
  }

  setNewKey(key: FlyCoinKey): void {
    this._lastKey = onTop.key;
    onTop.key = key;
  }

  getNowKey(): FlyCoinKey {
    return onTop.key;
  }

  /** Restores the previous key, if this one is still current. @outside */
  resumeKey(key: FlyCoinKey): void {
    if (onTop.key !== key || !this._lastKey) return;
    onTop.key = this._lastKey;
    this._lastKey = null;
  }

  // Flights

  /** The callback runs once, immediately if nothing can fly. */
  showFly(type: CoinType, isShowReprint = true, start?: Vec2 | null, amount?: number, callback?: () => void): void {
    if (this.ui?.isValid) void this.ui.newManorFly(onTop.key, type, isShowReprint, start, amount, callback);
    else {
      forceUpdateMoney();
      for (const item of [undefined, WarehouseID.ManorExp]) farm.player?.warehouse.refreshBean(item);
      callback?.();
    }
  }

  /**
   * Several currencies at once. The callback runs for the last one. Without a start they begin side by side in the middle of
   * the screen.
   */
  batchShowManorFly(
    types: readonly CoinType[],
    isShowReprint = true,
    start?: Vec2 | null,
    amounts: readonly number[] = [],
    callback?: () => void,
  ): void {
    types.forEach((type, at) => {
      const isLast = at === types.length - 1;
      const from = start ?? this.ui?.node.toWorld({ x: (at - (types.length - 1) / 2) * BESIDE, y: 0 });
      this.showFly(type, isShowReprint, from, amounts[at] ?? 1, isLast ? callback : undefined);
    });
  }
}

export const flyCoin2 = new FlyCoinControl2();
apc.defineVar('flyCoin2', flyCoin2);
defineGlobalVar('fly', flyCoin2);
