import type { Node, Skeleton, SkeletonData } from '#engine';
import { Sprite } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { timestamp2Date } from '#client/framework/shared/utils/times.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { DRESS_UP, type DressRow, SEASON_DRESS } from './dressUpTable.ts';

/** Item ids are numbers, except for the reward picture of card face 6001. */
type DressId = number | string;

/** Width of animated frames, the same as that of pictures. */
const SPINE_SIZE = 170;

/** The catalogue of avatar frames, clocks, chat bubbles and card faces. */
export class DressUpConfig {
  static readonly seasonHeadSkin: readonly number[] = SEASON_DRESS.map(([border]) => border);

  static getTtileCfg(type: number, id: DressId): DressRow | undefined {
    return DRESS_UP.get(type)?.rows.get(String(id));
  }

  /** @outside */
  static getTitle(type: number, id: DressId): DressRow | null {
    return this.getTtileCfg(type, id) ?? null;
  }

  /** `done` and `need` count hands; `endTime` is in seconds, 0 means for ever. */
  static getDes(type: number, id: DressId, done = 0, need = 0, endTime = 0): string {
    const season = type === GoodKind.Border ? this._getSeasonFormId(id) : 0;
    if (season > 0) {
      const text = `S${season}赛季头像框\n参与经典玩法获得`;
      return need > 0 && season === user.titleSeason ? `${text}\n已完成:${done}/${need}局` : text;
    }
    const membership = endTime === 0 ? undefined : ['开通月卡解锁', '开通季卡解锁'][Number(id) % (100 * type)];
    return membership ?? DRESS_UP.get(type)?.texts.get(String(id)) ?? '';
  }

  /** @outside */
  static getDesForPerson(type: number, id: DressId, done = 0, need = 0, endTime = 0): string {
    return this.getDes(type, id, done, need, endTime);
  }

  /** @outside */
  static isDressType(type: number): boolean {
    return DRESS_UP.has(type);
  }

  /** The date of a time in seconds, in the device's time zone. */
  static getDate(seconds: number): string {
    return timestamp2Date(seconds * 1000, '-');
  }

  /** The title season of an item, 0 for none. */
  static _getSeasonFormId(id: DressId): number {
    return SEASON_DRESS.findIndex((things) => things.includes(Number(id))) + 1;
  }

  /** The items of the first four seasons. @outside */
  static getShield(): number[] {
    return SEASON_DRESS.slice(0, 4).flat();
  }

  static getSkinIsShow(type: number, id: DressId): boolean {
    return this.getTtileCfg(type, id)?.isShow ?? false;
  }

  /** False for rewards of a past season that the player doesn't own. `state`: 0 locked, 1 owned, 2 worn. */
  static checkHaveThisOldSeasonSkin({ skinId, state }: { skinId: number; state: number }): boolean {
    const season = this._getSeasonFormId(skinId);
    return season === 0 || season >= (user.titleSeason ?? 1) || state >= 1;
  }

  /** Shows an item on a node with the children "spine" and "img". Unknown items hide both. */
  static loadDress(node: Node, type: number, id: DressId, retainer: Retainer, done?: () => void): void {
    const row = this.getTtileCfg(type, id);
    const isLatest = newest(node, 'dress');
    const [spine, img] = [node.getChildByName('spine'), node.getChildByName('img')];
    if (spine) spine.active = row?.isSpine === true;
    if (img) img.active = row?.isSpine === false;
    if (!row) return;
    const shown = row.isSpine
      ? this.showSpine(spine, row.spineUrl, retainer, isLatest)
      : this.showPicture(img, row.url, retainer, isLatest);
    void shown.then((isShown) => isShown && done?.());
  }

  /** Scales the shown picture down to fit into a square. It is never enlarged. */
  static fit(node: Node, room: number): void {
    const { active, width, height } = node.getChildByName('img')!;
    node.scale = Math.min(1, room / (active ? Math.max(width, height, 1) : SPINE_SIZE));
  }

  private static async showSpine(
    node: Node | null,
    url: string,
    retainer: Retainer,
    isLatest: () => boolean,
  ): Promise<boolean> {
    const loaded = await retainer.load<SkeletonData>({ bundle: 'common', path: `/dressup/${url}` });
    const skeleton = node?.getComponent('Skeleton') as Skeleton | null;
    if (!loaded.ok || !skeleton || !isLatest()) return false;
    // Animations get the size that a picture would have.
    skeleton.node.scale = node!.parent!.width > 0 ? node!.parent!.width / SPINE_SIZE : 1;
    skeleton.data = loaded.value;
    skeleton.setAnimation(0, Object.keys(loaded.value.animations)[0] ?? '', true);
    return true;
  }

  private static async showPicture(
    node: Node | null,
    url: string,
    retainer: Retainer,
    isLatest: () => boolean,
  ): Promise<boolean> {
    const frame = await ModLoadAsset.loadGather(GoodKind.Border, url, retainer);
    const sprite = node?.getComponent(Sprite);
    if (!frame || !sprite || !isLatest()) return false;
    sprite.spriteFrame = frame;
    return true;
  }
}

declare global {
  interface Doors {
    dressUpCfg?: typeof DressUpConfig;
  }
}
apc.defineVar('dressUpCfg', DressUpConfig);
