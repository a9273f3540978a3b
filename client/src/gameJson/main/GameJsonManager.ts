import { JsonAsset } from '#engine';
import { logger } from '#engine/log.ts';
import { R } from '../../../core/common/reference/R.ts';
import { storage } from '../../../framework/persist/storage.ts';
import type { Retainer } from '../../../framework/retainer/retainer.ts';
import { XObject } from '../../../framework/x-object.ts';
import { GameCommonJson } from './GameCommonJson.ts';

const log = logger('config');

/** The kinds of documents, by the field that holds the one in force. */
const BOXES = { gameCommonJson: GameCommonJson };
type BoxName = keyof typeof BOXES;
type Box = InstanceType<(typeof BOXES)[BoxName]>;

/** Documents that hold one object each: remote ones by their address, others by their name among the tables. */
class GameJsonManager extends XObject {
  gameCommonJson: GameCommonJson | undefined;
  /** What each address gave last. */
  private readonly _remoteJsonMap = new Map<string, JsonAsset>();

  /** Asks once. Gives the document, or the one that came earlier, or nothing. */
  async loadRemoteJsonData(url: string, name: BoxName): Promise<JsonAsset | undefined> {
    log.info('远程配置地址：', url);
    // Else the loader would answer from memory.
    const known = this._remoteJsonMap.get(url);
    if (known) this.retainer.release(known, false, true);
    const loaded = await this.retainer.loadRemote<JsonAsset>({ url, ext: '.json' }, { retry: 0 });
    if (loaded.ok) {
      this.keep(url, loaded.value);
      this[name] = new BOXES[name](loaded.value.json);
    }
    return this._remoteJsonMap.get(url);
  }

  /** Asks until the document comes or the owner ends. */
  async loadRemoteJson(owner: Retainer, url: string): Promise<JsonAsset | undefined> {
    const loaded = await owner.loadRemote<JsonAsset>({ url, ext: '.json' });
    if (loaded.ok) this.keep(url, loaded.value);
    return this._remoteJsonMap.get(url);
  }

  /** Takes the documents that came with the build. @outside */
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
