import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { ShopPack } from '#protocol/webApi.ts';
import { TipsDialog } from '../../common/mod/TipsDialog.ts';
import { loginData } from '../../gameUi/login/data/LoginData.ts';
import { manorRecharge } from '../core/recharge/ManorRecharge.ts';
import { TestFarm } from '../testing.ts';
import { inTwoRows, ManorRechargeView } from './ManorRechargeView.ts';
import { ManorRechargeViewNormal } from './ManorRechargeViewNormal.ts';

const pack = (id: number): ShopPack => ({
  id,
  use: id,
  reward: id,
  add: 0,
  applecfg: '',
  ispay: 0,
  desc: '',
  firstDouble: 0,
});

async function open(
  farm: TestFarm,
  currencyId: ManorRechargeView['currencyId'] = WarehouseID.Gold,
): Promise<ManorRechargeView> {
  void ui.waitsOpen(ManorRechargeView, { currencyId });
  await farm.run(3);
  return ui.get(ManorRechargeView)!;
}
const shown = ({ list }: ManorRechargeView): Node[] => list.content.children.filter(({ active }) => active);

test('places the first half of the offers above the second', () => {
  expect(inTwoRows([1, 2, 3, 4, 5].map(pack), 50).map(({ id }) => id)).toEqual([1, 4, 2, 5, 3]);
});

test('doubles the first purchase of an offer and then removes only its mark', async () => {
  const farm = await TestFarm.open();
  const view = await open(farm);
  const cells = shown(view).flatMap((cell) => cell.getComponentInChildren(ManorRechargeViewNormal) ?? []);
  expect(cells.map(({ nd_double }) => nd_double.active)).not.toContain(false);
  const before = apc.manorPlayer!.warehouse.get(WarehouseID.Gold).count;
  farm.stage.tap(cells[0]!.node);
  await farm.run(1);
  farm.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
  await farm.run(3);
  expect(apc.manorPlayer!.warehouse.get(WarehouseID.Gold).count).toBe(before + 120);
  expect(cells.map(({ nd_double }) => nd_double.active)).toEqual([false, ...cells.slice(1).map(() => true)]);
});

test('removes the mark of a doubled offer that was paid for during a disconnect', async () => {
  const farm = await TestFarm.open();
  loginData.createPcc();
  const view = await open(farm);
  const doubles = () =>
    shown(view).filter((cell) => cell.getComponentInChildren(ManorRechargeViewNormal)?.nd_double.active).length;
  const before = doubles();
  farm.stage.tap(shown(view).find((cell) => cell.getComponentInChildren(ManorRechargeViewNormal))!.children[0]!);
  await farm.run(1);
  farm.net.down = true;
  farm.net.cut();
  farm.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
  await farm.run(30);
  farm.net.down = false;
  await farm.reconnect();
  await farm.run(8);
  expect(doubles()).toBe(before - 1);
});

test('the bonus of a first purchase is not offered again', async () => {
  const farm = await TestFarm.open();
  const view = await open(farm, WarehouseID.Bean);
  const pack = (): ManorRechargeViewNormal =>
    shown(view)
      .flatMap((cell) => cell.getComponentInChildren(ManorRechargeViewNormal) ?? [])
      .find(({ price_label }) => price_label.string === '6 元')!;
  expect(pack().lbl_add.string).toBe('多送120万');
  farm.stage.tap(pack().node);
  await farm.run(1);
  farm.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
  await farm.run(3);
  expect(pack().lbl_add.string).toBe('');
});

test('shows offers without room after a tap on "more"', async () => {
  const farm = await TestFarm.open();
  const view = await open(farm);
  // One package, five offers and the button "more" fill four columns.
  expect(shown(view)).toHaveLength(7);
  manorRecharge.GoldPackageData = [];
  const fill = async (count: number): Promise<number> => {
    manorRecharge.GoldData = inTwoRows(
      Array.from({ length: count }, (_, i) => pack(i + 1)),
      WarehouseID.Gold,
    );
    manorRecharge.initData();
    view._initList();
    await farm.run(2);
    return shown(view).length;
  };
  expect(await fill(2)).toBe(2);
  expect([view.list.node.x, view.list.node.width]).toEqual([-150, 243]);
  expect(await fill(6)).toBe(6);
  expect([view.list.node.x, view.list.node.width]).toEqual([-400, 783]);
  expect(await fill(8)).toBe(8);
  expect(await fill(11)).toBe(8);
  const { width } = view.list.content;
  view.toExpansion();
  await farm.run(2);
  expect(shown(view)).toHaveLength(11);
  // Six columns; the last one is half full.
  expect(view.list.content.width).toBeGreaterThan(width + 243);
  const places = shown(view).map(({ x, y }) => `${x},${y}`);
  expect(new Set(places).size).toBe(11);
});

test('sorts packages by priority and can remove offers', () => {
  const more = { ...pack(1), currencyId: 50, name: '', rewards: [] };
  manorRecharge.BeanPackageData = [3, 1, 2].map((priority, i) => ({ ...more, id: i + 1, priority }));
  manorRecharge.initData();
  expect(manorRecharge.showPackageIndexs(50)()).toEqual([1, 2, 0]);
  expect(manorRecharge.showPackageIndexs(5)()).toEqual([]);
  expect([manorRecharge.deletePackage(50, 9), manorRecharge.deletePackage(50, 2)]).toEqual([false, true]);
  expect(manorRecharge.packageData.get(50)!.map(({ id }) => id)).toEqual([1, 3]);
  manorRecharge.BeanPackageData = [];
});
