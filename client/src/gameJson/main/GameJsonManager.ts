import { JsonAsset } from '#engine';
import { logger } from '#engine/log.ts';
import { R } from '../../../core/common/reference/R.ts';
import { storage } from '../../../framework/persist/storage.ts';
import type { Retainer } from '../../../framework/retainer/retainer.ts';
import { XObject } from '../../../framework/x-object.ts';
import { GameCommonJson } from './GameCommonJson.ts';

const log = logger('config');

/** Class of each kind of settings, by the field that holds the current ones. */
const BOXES = { gameCommonJson: GameCommonJson };
type BoxName = keyof typeof BOXES;
type Box = InstanceType<(typeof BOXES)[BoxName]>;

/** Loads settings as JSON: remote ones by URL, others from the config tables. */
class GameJsonManager extends XObject {
  gameCommonJson: GameCommonJson | undefined;
  /** The last document of each URL. */
  private readonly _remoteJsonMap = new Map<string, JsonAsset>();

  /** Tries once. Returns the new document, or the previous one if it failed. */
  async loadRemoteJsonData(url: string, name: BoxName): Promise<JsonAsset | undefined> {
    log.info('远程配置地址：', url);
    // Otherwise the loader would return the cached document.
    const known = this._remoteJsonMap.get(url);
    if (known) this.retainer.release(known, false, true);
    const loaded = await this.retainer.loadRemote<JsonAsset>({ url, ext: '.json' }, { retry: 0 });
    if (loaded.ok) {
      this.keep(url, loaded.value);
      this[name] = new BOXES[name](loaded.value.json);
    }
    return this._remoteJsonMap.get(url);
  }

  /** Retries until the document has loaded or the owner is disposed. */
  async loadRemoteJson(owner: Retainer, url: string): Promise<JsonAsset | undefined> {
    const loaded = await owner.loadRemote<JsonAsset>({ url, ext: '.json' });
    if (loaded.ok) this.keep(url, loaded.value);
    return this._remoteJsonMap.get(url);
  }

  /** Loads the settings that are part of the build. @outside */
  async loadAllJsonData(): Promise<void> {
    for (const name of Object.keys(BOXES) as BoxName[]) this[name] ??= await this._loadJsonData(BOXES[name], name);
  }

  async _loadJsonData(Type: new (json: object) => Box, file: string): Promise<Box | undefined> {
    const loaded = await this.retainer.load(R['gameJson-assets'].configs.intoRes(JsonAsset, file));
    return loaded.ok ? new Type(loaded.value.json) : undefined;
  }

  private keep(url: string, document: JsonAsset): void {
    this._remoteJsonMap.set(url, document);
    storage.get('remoteJsonObj')[url] = document.json;
    storage.sync('remoteJsonObj');
  }
}

export const GameJsonMgr = new GameJsonManager();
