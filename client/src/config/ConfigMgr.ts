import { GoodKind } from '#protocol/numbers.ts';
import { apc } from '../../framework/apc.ts';
import { warehouseConfigTable } from '../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { HeroCfg } from './theCard/HeroCfg.ts';
import { HeroCbtCfg } from './theCard/HeroCombinationCfg.ts';

/** Name, picture and description of a reward. */
export interface ConfigInfo {
  /** Undefined for clothing and heroes that don't exist. */
  name: string | undefined;
  /** Name of the picture, for `loadGather` with the same kind. */
  url: string;
  write: string;
  /** The tab of the backpack that shows the item. */
  type?: number | '';
}

/** Finds name and picture of a reward by the kind and id that the servers send. */
class ConfigManager {
  /** Sent with the login; `cfgNew` is the URL of the remote settings. */
  readonly serverCfg = { cfg: '', cfgNew: '' };

  /** `field` selects the picture of a hero, such as "headUrl". */
  getConfigInfo(kind: number, id: number | string, field = ''): ConfigInfo {
    switch (kind) {
      case GoodKind.Border:
      case GoodKind.Clock:
      case GoodKind.Bubble:
      case GoodKind.PokerFace:
        return this.dressInfo(kind, id);
      case GoodKind.Item:
        return this.itemInfo(id);
      case GoodKind.Hero:
        return heroInfo(HeroCfg[Number(id)], field);
      case GoodKind.HeroCombination:
        return heroInfo(HeroCbtCfg[Number(id)], field);
      default:
        return { name: '', url: '', write: '' };
    }
  }

  /** Description of an item in the backpack. */
  getPackPropWrite(kind: number, id: number): string | undefined {
    return kind === GoodKind.Item ? warehouseConfigTable.get(id)?.packWrite : '';
  }

  /** @outside */
  getPropTimeName(kind: number, id: number): string {
    return (kind === GoodKind.Item && warehouseConfigTable.get(id)?.timeName) || '';
  }

  /** Label in front of a prize's name. */
  getPropTypeName(kind: number): string {
    if (kind === GoodKind.Border || kind === GoodKind.Clock || kind === GoodKind.Bubble) return '装扮:';
    return { [GoodKind.Item]: '道具:', [GoodKind.Hero]: '名人:' }[kind] ?? '';
  }

  private dressInfo(kind: number, id: number | string): ConfigInfo {
    const row = apc.dressUpCfg?.getTtileCfg(kind, id);
    return { name: row?.title, url: row?.url ?? '', write: apc.dressUpCfg?.getDes(kind, id) ?? '' };
  }

  private itemInfo(id: number | string): ConfigInfo {
    const row = warehouseConfigTable.get(id as number);
    return { name: row?.name ?? '', url: row?.Icon ?? '', write: row?.dec ?? '', type: row?.vizType ?? '' };
  }
}

function heroInfo(entry: { readonly name: string } | undefined, field: string): ConfigInfo {
  const url = (entry as Readonly<Record<string, string>> | undefined)?.[field] ?? '';
  return { name: entry?.name, url, write: '' };
}

export const ConfigMgr = new ConfigManager();
