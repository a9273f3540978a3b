// What a tap on a building opens.
import { PageIndexType, PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import BiReportMgr from '../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorShop } from '../../../shop/ManorShop.ts';
import { SkipID, skipManager } from '../../../skip/SkipManager.ts';
import { type FarmlandBuilding, FarmlandType } from '../../mods/building/src/farmland/FarmlandBuilding.ts';
import { type FarmlandBuildingView, HARVEST } from '../../mods/building/view/farmland/FarmlandBuildingView.ts';
import { PlantView } from '../../../../view_plant/PlantView.ts';
import type { ManorMapItem } from '../../src/ManorMapItem.ts';

type Open = (item: ManorMapItem) => Promise<unknown>;
type Report = keyof typeof BiReportName.reportName;

/**
 * The extra parameters are computed at the tap, not when the table is built, so they carry the
 * item's position and type of that moment.
 */
const jump =
  (id: SkipID, extra: (item: ManorMapItem) => object | undefined = () => undefined): Open =>
  (item) =>
    skipManager.skip(id, extra(item));

const mill = (id: SkipID): Open => jump(id, ({ isoRect: pos }) => ({ pos }));

/** Animals of a farm go by the type of its building. */
const animals = jump(SkipID.FarmDialog, (item) => ({ farmType: item.type, pos: item.isoRect, itemView: item }));

export async function openCargo(): Promise<void> {
  // Without a player or without store data the tap opens nothing, and the promise still resolves.
  const data = await farm.player?.cargo.getCargoStoresData();
  if (data) await skipManager.skip(SkipID.CargoStoreDialog2, { data });
}

export const openMarket = async (): Promise<unknown> => manorShop.open();

/** The player's own page of earnings. */
const openEarnings: Open = () =>
  new Promise((resolve) => {
    const extra = { uid: user.uid, index: PageIndexType.Earnings, openPageFinish: resolve };
    // If no dialog comes back, the promise resolves to false here. Otherwise it stays pending
    // until openPageFinish is called, so a caller that awaits it waits for the page and not just
    // for the dialog.
    void ui.waitsOpen(PersonalNewDialog, extra).then((dialog) => dialog ?? resolve(false));
  });

/** Seeds for an empty field, the sickle for a ripe one; a second tap on a ripe one harvests it. */
async function tapField(item: ManorMapItem): Promise<void> {
  // The cast is unchecked. It relies on ROUTES listing this function for farmland only.
  const { nowState, viewRoot } = item as FarmlandBuilding;
  const panel = ui.get(PlantView);
  if (!viewRoot) return;
  // A field in this state gets neither seeds nor sickle, so the tap only drops the selection.
  if (nowState === FarmlandType.Planting) {
    viewRoot.input?.cancelSelectByBuilding();
    return;
  }
  // 1 asks the panel for the sickle, 0 for the seeds.
  const type = nowState === FarmlandType.Harvested ? 1 : 0;
  const { node: targetFarmland } = viewRoot;
  // Three cases: with no panel, one is opened for this field. If the panel already shows the
  // sickle for this same field, the tap harvests. Otherwise the open panel is switched over, so
  // tapping ripe field A, then ripe field B, only moves the sickle to B, and one more tap on B
  // harvests it.
  if (!panel) await skipManager.skip(SkipID.PlantView, { type, targetFarmland });
  else if (type === 1 && panel.selectFarmland === targetFarmland && panel.plantViewType === type) {
    await (viewRoot.building as FarmlandBuildingView).changeUI(HARVEST);
    viewRoot.input?.cancelSelectByBuilding();
  } else panel.change(type, targetFarmland);
}

/**
 * Keyed by building type. An entry without a report name opens its dialog without sending an
 * event.
 */
const ROUTES: Partial<Record<number, readonly [open: Open, report?: Report]>> = {
  [BuildingID.Warehouse]: [jump(SkipID.WarehouseDialog), 'manor_warehouse_click'],
  [BuildingID.Farmland]: [tapField, 'manor_farmland_click'],
  [BuildingID.Goods]: [openCargo, 'manor_order_click'],
  [BuildingID.SheepFarm]: [animals, 'manor_sheep_click'],
  [BuildingID.ChickenFarm]: [animals, 'manor_chicken_click'],
  [BuildingID.DairyFarm]: [animals, 'manor_dairy_click'],
  [BuildingID.FeedFactory]: [mill(SkipID.FeedMillDialog), 'manor_feed_click'],
  [BuildingID.Compound]: [openEarnings, 'manor_earings_click'],
  [BuildingID.Market]: [openMarket, 'manor_shop_click'],
  [BuildingID.LuckyHouse]: [jump(SkipID.ManorLuckyRoomDialog)],
  [BuildingID.Bakery]: [mill(SkipID.BakeryMillDialog)],
  [BuildingID.SugarFactory]: [mill(SkipID.SugarMillDialog)],
  [BuildingID.DairyFactory]: [mill(SkipID.MilkMillDialog)],
  [BuildingID.TextileMill]: [mill(SkipID.TextileMillDialog)],
  [BuildingID.ClothingFactory]: [mill(SkipID.ClothingMillDialog)],
};

/** Nothing for a building that only gets selected. */
export function routeOf(type: number): Open | undefined {
  // An unlisted type falls back to the empty array, so both names are undefined and the caller
  // gets undefined.
  const [open, report] = ROUTES[type] ?? [];
  if (!open || !report) return open;
  return (item) => {
    // Sent before opening, so the tap is counted even if the dialog then fails to open.
    BiReportMgr.reportEvent(BiReportName.reportName[report]);
    return open(item);
  };
}
