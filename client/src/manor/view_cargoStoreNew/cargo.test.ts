import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { WarehouseID } from '#protocol/items.ts';
import { award, warehouseLoads } from '../../../../server/goods.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { BuildBalloonTooltipsView } from '../core/map/build_balloon_tooltips/BuildBalloonTooltips.ts';
import { GoodsEmploy } from '../core/map/mods/building/view/goods/GoodsEmploy.ts';
import { TestFarm } from '../testing.ts';
import { ExtendDialog } from '../view_warehouse/ExtendDialog.ts';
import { CargoStoreNewDialog } from './CargoStoreNewDialog.ts';

const [MONEY, WHEAT] = [10_000, 11_001];

/** Opens the station with a tap after its construction. */
async function openStation() {
  const farm = await TestFarm.open({
    exp: 500,
    bag: { [WarehouseID.Gold]: 3 },
    buildings: [{ id: BuildingID.Goods, m: 84, n: 61, work: { start: 0, end: 1 } }],
  });
  await farm.look(BuildingID.Goods);
  expect(apc.manorPlayer!.cargo.ordersNew).toEqual([]);
  farm.stage.tap(farm.view(BuildingID.Goods));
  await farm.run(1);
  expect(apc.manorPlayer!.cargo.ordersNew).toHaveLength(5);
  const open = async () => {
    farm.stage.tap(farm.view(BuildingID.Goods));
    await farm.run(1);
    return ui.get(CargoStoreNewDialog)!;
  };
  const has = (id: number): number => apc.manorPlayer!.warehouse.get(id).count;
  const row = (dialog: CargoStoreNewDialog, index: number) => {
    const node = dialog.sv_order.content.children.filter(({ active }) => active).toSorted((a, b) => b.y - a.y)[index]!;
    return (path: string) => path.split('/').reduce((parent, name) => parent.getChildByName(name)!, node);
  };
  return { farm, open, has, row };
}

test('an order in stock shows on the map and is delivered for its reward', async () => {
  const { farm, has, row } = await openStation();
  const { cargo } = apc.manorPlayer!;
  const balloon = () => farm.view(BuildingID.Goods).getComponentInChildren(BuildBalloonTooltipsView);
  expect([cargo.deliveryOrderNum, balloon()]).toEqual([0, null]);
  const wanted = cargo.ordersNew[3]!;
  farm.server.run(() =>
    award(
      farm.player,
      wanted.needItems.map(({ id, cnt }) => ({ id, num: cnt })),
    ),
  );
  await farm.run(0.5);
  expect(cargo.deliveryOrderNum).toBeGreaterThan(0);
  expect(balloon()).not.toBeNull();

  farm.stage.tap(balloon()!.nd_content);
  await farm.run(1);
  const dialog = ui.get(CargoStoreNewDialog)!;
  const [first] = cargo.ordersNew;
  const money = has(MONEY);
  farm.stage.tap(row(dialog, 0)('nd_oparte/btn_delivery'));
  await farm.run(1);
  const truck = farm.view(BuildingID.Goods).getComponentInChildren(GoodsEmploy)!.truck.node;
  expect([dialog.sp_mask.active, truck.x > -66]).toEqual([true, true]);
  farm.stage.tap(row(dialog, 1)('nd_oparte/btn_cancel'));
  await farm.run(3);
  expect([dialog.sp_mask.active, dialog.lbl_dayNum.string, dialog.lbl_count.string]).toEqual([false, '1', '14/15']);
  expect(has(MONEY) - money).toBe(first!.rewards.find(({ id }) => id === MONEY)!.cnt);
  expect(cargo.ordersNew.every(({ status }) => status === 1)).toBe(true);

  farm.stage.tap(dialog.steps[0]!);
  await farm.run(1);
  expect(has(MONEY) - money).toBe(first!.rewards.find(({ id }) => id === MONEY)!.cnt + 100);
});

test('a discarded order is replaced after ten minutes, or at once for gold bars', async () => {
  const { farm, open, has, row } = await openStation();
  const dialog = await open();
  const discard = async () => {
    farm.stage.tap(row(dialog, 0)('nd_oparte/btn_cancel'));
    await farm.run(0.5);
  };
  await discard();
  const wait = row(dialog, 0)('nd_speed');
  expect(wait.active).toBe(true);
  expect(farm.stage.texts()).toContain('5/5');
  await farm.run(301);
  farm.stage.tap(wait.getChildByName('buttons')!.getChildByName('btn_pay')!);
  await farm.run(0.5);
  expect([wait.active, has(WarehouseID.Gold)]).toEqual([false, 2]);
  await discard();
  await farm.run(601);
  expect(wait.active).toBe(false);
});

test('asks before it discards an order that could be delivered', async () => {
  const { farm, open, row } = await openStation();
  const [wanted] = apc.manorPlayer!.cargo.ordersNew;
  const goods = wanted!.needItems.map(({ id, cnt }) => ({ id, num: cnt }));
  farm.server.run(() => award(farm.player, goods));
  const dialog = await open();
  const wait = row(dialog, 0)('nd_speed');
  farm.stage.tap(row(dialog, 0)('nd_oparte/btn_cancel'));
  await farm.run(1);
  const { btn_common_sure } = ui.get(TipsDialog)!;
  expect(wait.active).toBe(false);
  farm.stage.tap(btn_common_sure);
  await farm.run(1);
  expect(dialog.sv_order.content.children.some((child) => child.getChildByName('nd_speed')!.active)).toBe(true);
});

test('offers a larger warehouse when a daily reward does not fit', async () => {
  const { farm, open } = await openStation();
  farm.server.run(() => {
    farm.player.data('station').delivered = 3;
    const [used, room] = warehouseLoads(farm.player);
    farm.player.data('bag')[WHEAT] = room - used;
  });
  const dialog = await open();
  farm.stage.tap(dialog.steps[1]!);
  await farm.run(1);
  expect([farm.server.run(() => farm.player.data('station').taken), ui.get(ExtendDialog)]).toEqual([
    [],
    expect.any(ExtendDialog),
  ]);
});

test('an order with more than six goods shows them in a list', async () => {
  const { farm, open, row } = await openStation();
  const dialog = await open();
  const { cargo } = apc.manorPlayer!;
  const shown = async (count: number): Promise<number[]> => {
    const goods = Array.from({ length: count }, (_, i) => ({ id: 11_001 + i, cnt: 99 }));
    cargo.ordersNew = cargo.ordersNew.map((order) => ({ ...order, needItems: goods, rewards: goods }));
    await farm.run(0.2);
    const part = row(dialog, 0);
    const active = (node: Node): number => node.children.filter((child) => child.active).length;
    return [active(part('nd_oparte/nd_goods')), part('nd_oparte/sv_goods').getComponent(List)!.numItems];
  };
  expect(await shown(6)).toEqual([6, 0]);
  expect(await shown(7)).toEqual([0, 7]);
  expect(await shown(2)).toEqual([2, 0]);
});
