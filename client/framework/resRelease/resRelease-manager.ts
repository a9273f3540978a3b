// Frees assets that a scan of the cache found unused, spread over many frames. It only runs when it is started explicitly.

import { type Asset, scheduler } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { logger } from '#engine/log.ts';
import { res } from '../res/res-root.ts';
import { __releaseCfgUtil } from './resRelease-config.ts';

const log = logger('assets');

export enum ReleaseState {
  Waiting = 1,
  Scannnig = 2,
  Releasing = 3,
}

export class ResReleaseSetting {
  checkTime = 5; // seconds between two cycles
  /** How many further scans must find an asset unused before it is freed. */
  scanningZeroTimes = 0;
  /** Idle frames between two active ones, minus one. */
  scanningGrapFrame = 2;
  scanningCountFrame = 50;
  releaseCountFrame = 1;
  dynamicAltasCheckTime = 5;
}

export class ResReleaseManager {
  setting = new ResReleaseSetting();
  /** How many further scans found an asset unused, by uuid. */
  readonly zeroRefCache = new Map<string, number>();
  _scanningState = ReleaseState.Waiting;
  _isInited = false;

  get assets(): ReadonlyMap<string, Asset> {
    return res.assets;
  }

  get assetsMap(): ReadonlyMap<string, Asset> {
    return this.assets;
  }

  /** Nothing to prepare: the scheduler needs no registration. */
  init(): void {
    this._isInited = true;
  }

  scanningTimer(): void {
    this.init();
    scheduler.schedule(this.cycle, this, this.setting.checkTime);
  }

  private readonly cycle = (): void => void this.scanningCycle();

  async scanningCycle(): Promise<void> {
    if (this._scanningState !== ReleaseState.Waiting) return;
    this.log('扫描资源');
    scheduler.unschedule(this.cycle, this);
    this._scanningState = ReleaseState.Scannnig;
    await this._framingScanningAll();
    if (this.zeroRefCache.size > 0) await this._releaseCycle();
    this._scanningState = ReleaseState.Waiting;
    this.scanningTimer();
  }

  /** Runs one cycle at once, and frees every unused asset that isn't permanent. */
  async scanningSingle(): Promise<void> {
    if (this._scanningState !== ReleaseState.Waiting) return;
    this._scanningState = ReleaseState.Scannnig;
    await this._framingScanningAll();
    if (this.zeroRefCache.size > 0) await this._releaseSingle();
    this._scanningState = ReleaseState.Waiting;
  }

  async _framingScanningAll(): Promise<void> {
    __releaseCfgUtil.cachePermanentAssets();
    await this.overFrames([...this.assets.keys()], this.setting.scanningCountFrame, (uuid) => {
      const asset = this.assets.get(uuid);
      if (asset?.refCount === 0) this._updateZeroCache(uuid);
      else this.zeroRefCache.delete(uuid);
    });
  }

  _updateZeroCache(uuid: string): void {
    if (__releaseCfgUtil.uuidCacheMap.has(uuid)) this.zeroRefCache.delete(uuid);
    else this.zeroRefCache.set(uuid, (this.zeroRefCache.get(uuid) ?? -1) + 1);
  }

  async _releaseCycle(): Promise<void> {
    this._scanningState = ReleaseState.Releasing;
    this.log('释放前资源量：', this.assets.size);
    if (await this._framingReleaseAll()) this.log('释放后资源量：', this.assets.size);
  }

  async _releaseSingle(): Promise<void> {
    this._scanningState = ReleaseState.Releasing;
    await this._framingReleaseAll(true);
  }

  /** Returns true if any asset was freed. */
  async _framingReleaseAll(force = false): Promise<boolean> {
    let freed = false;
    await this.overFrames([...this.zeroRefCache], this.setting.releaseCountFrame, ([uuid, times]) => {
      if (!force && times < this.setting.scanningZeroTimes) return;
      this.zeroRefCache.delete(uuid);
      const asset = this.assets.get(uuid);
      if (asset?.refCount !== 0) return;
      res.release(asset, false, true);
      this.log('释放资源', asset.name);
      freed = true;
    });
    return freed;
  }

  /** Visits all items, `count` of them in each active frame. */
  private overFrames<T>(items: readonly T[], count: number, visit: (item: T) => void): Promise<void> {
    return new Promise((done) => {
      let idle = this.setting.scanningGrapFrame + 1;
      let next = 0;
      const step = (): void => {
        if (idle++ <= this.setting.scanningGrapFrame) return;
        idle = 0;
        for (const item of items.slice(next, next + count)) visit(item);
        next += count;
        if (next < items.length) return;
        scheduler.unschedule(step, this);
        done();
      };
      scheduler.schedule(step, this, 0);
    });
  }

  private log(...words: unknown[]): void {
    if (game.SERVERTYPE === 0) log.info(...words);
  }
}

export const resRelease = new ResReleaseManager();
