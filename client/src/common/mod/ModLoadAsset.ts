// Loads pictures for items, titles and buildings by id. A picture is released with the retainer that it was loaded for. If
// loading fails, the result is null.

import { type Asset, SpriteAtlas, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { err, type Result } from '#client/framework/shared/task/result.ts';
import type { Task } from '#client/framework/shared/task/task.ts';
import { XObject } from '#client/framework/x-object.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { ConfigMgr } from '../../config/ConfigMgr.ts';
import { ErrorReport } from '../../framework/report/ErrorReport.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';

declare global {
  interface ApcMembers {
    ModLoadAsset: ModLoader;
  }
}

type Id = number | string;
type Picture = SpriteFrame | null;

const RETRIES = 5;
const FARM_RETRIES = 3;

const load = <T extends Asset>(retainer: Retainer, route: AssetRoute<T>, retry = RETRIES): Promise<Result<T>> =>
  Promise.resolve(retainer.load(route, { retry }));

const picture = async (retainer: Retainer, route: AssetRoute<SpriteFrame>, retry?: number): Promise<Picture> =>
  (await load(retainer, route, retry)).value ?? null;

const common = (...path: string[]): AssetRoute<SpriteFrame> => R.common.intoRes(SpriteFrame, ...path);

/** A kind of item that only the farm has, in addition to `GoodKind`. */
const FARM_ITEM = 8;
const DRESSES: readonly number[] = [GoodKind.Border, GoodKind.Clock, GoodKind.Bubble, GoodKind.PokerFace];
const isDress = (kind: number): boolean => DRESSES.includes(kind);

class ModLoader extends XObject {
  // Titles and grades

  getTitleStage(background: number, retainer: Retainer): Promise<Picture> {
    return picture(retainer, common('public/texture/titleStage/titleStage', `titleStage_0${background}`));
  }

  getTitleName(level: number, retainer: Retainer): Promise<Picture> {
    return picture(retainer, common('public/texture/titleStage/titleHead', `titleHead_0${level - 1}`));
  }

  async getSmallGrade(retainer: Retainer, grade: number): Promise<Picture> {
    const atlas = await load(retainer, R.common.intoRes(SpriteAtlas, 'public/texture/gradeSmall/grade'));
    return atlas.value?.getSpriteFrame(`grade0${grade}`) ?? null;
  }

  async getPowerTitle(retainer: Retainer, title: Id): Promise<{ sp: Picture; err: unknown }> {
    const result = await load(retainer, R.power.intoRes(SpriteFrame, 'texture/powertitle', `title_${title}`));
    return { sp: result.value ?? null, err: result.err };
  }

  async getWinIcon(retainer: Retainer, skill: Id): Promise<{ sp: Picture; err: unknown }> {
    const result = await load(
      retainer,
      R['room-resultAssets'].intoRes(SpriteFrame, 'texture/winskill', `winskill_${skill}`),
    );
    return { sp: result.value ?? null, err: result.err };
  }

  // Goods

  /** Loads clothing by its name in the tables. */
  async getSkinImage(_kind: number, name: string, retainer: Retainer): Promise<{ sp: Picture; ok: boolean }> {
    const sp = name ? await picture(retainer, common('dressup', name)) : null;
    return { sp, ok: sp !== null };
  }

  /** Loads an item's icon by its name in the item table, where "-1" means no icon. */
  async getCommonPorp(icon: Id, retainer: Retainer): Promise<Picture> {
    return ['', '0', '-1'].includes(String(icon)) ? null : picture(retainer, common('public/texture/prop', `${icon}`));
  }

  getImgSpriteById(item: number, retainer: Retainer): Promise<Picture> {
    return this.getCommonPorp(ConfigMgr.getConfigInfo(GoodKind.Item, item).url, retainer);
  }

  /** Loads a reward's picture by the kind and name that `ConfigMgr.getConfigInfo` returns. */
  async loadGather(kind: number, name: string, retainer: Retainer): Promise<Picture> {
    if (isDress(kind)) return (await this.getSkinImage(kind, name, retainer)).sp;
    if (kind === GoodKind.Item) return this.getCommonPorp(name, retainer);
    return kind === GoodKind.Hero || kind === GoodKind.HeroCombination ? picture(retainer, common(name)) : null;
  }

  /** Loads a picture by id: an item of the bag or the farm, or clothing. */
  async loadRes(item: number, retainer: Retainer, name = '', kind: number = GoodKind.Item): Promise<Picture> {
    if (isDress(kind)) return this.loadGather(kind, name || ConfigMgr.getConfigInfo(kind, item).url, retainer);
    if (kind !== GoodKind.Item && kind !== FARM_ITEM) return null;
    if (warehouseConfigTable.isManorItem(item)) return picture(retainer, common('public/items', `${item}`), 1);
    return kind === GoodKind.Item
      ? this.getCommonPorp(name || ConfigMgr.getConfigInfo(GoodKind.Item, item).url, retainer)
      : null;
  }

  // Farm buildings. `tag` names the caller in error reports.

  async loadBuildingsImg(retainer: Retainer, building: Id | undefined, tag: string): Promise<Result<SpriteFrame>> {
    return isBuilding(building, `${tag} load buildId is expcetion: ${building}`)
      ? load(retainer, buildingRoute(building), FARM_RETRIES)
      : err(new Error('buildId is expcetion'));
  }

  /** Returns the task, so that the caller can cancel it. @outside */
  loadBuildingsImgTask(retainer: Retainer, building: Id | undefined, tag: string): Task<SpriteFrame> | null {
    return isBuilding(building, `${tag} load buildId is expcetion ${building}`)
      ? retainer.load(buildingRoute(building), { retry: FARM_RETRIES })
      : null;
  }
}

const buildingRoute = (building: Id): AssetRoute<SpriteFrame> =>
  R['manor-res'].intoRes(SpriteFrame, 'buildings', `${building}`);

/** Checks the id, and reports an invalid one. */
function isBuilding(building: Id | undefined, otherData: string): building is Id {
  if (building !== undefined && building !== null && building !== '' && !Number.isNaN(Number(building))) return true;
  void ErrorReport.sendErrorDot({ portType: 1, moduleType: 4, errCode: -999, otherData });
  return false;
}

export const ModLoadAsset = new ModLoader();

apc.defineVar('ModLoadAsset', ModLoadAsset);
