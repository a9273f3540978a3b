import { expect, test, vi } from 'vitest';
import { BuildingID } from '#client/forServer/tables.ts';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { gainExperience } from './experience.ts';
import { addFields } from './testing.ts';

const { Farmland, HouseOne, WaterLilyOne, Compound, SunFlower, AppleTree } = BuildingID;
const MINUTE = 60_000;
const WHEAT = 11001;
/** Unlocked grass without buildings. */
const FREE = { posX: 80, posY: 70 };
const FIELD = { posX: 80, posY: 65 };

function farmer(exp = 0) {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'farmer');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  server.run(() => {
    guest.player.data('farm').exp = exp;
    addFields(guest.player);
  });
  const data = <T>(read: () => T): T => server.run(read);
  /** Keeps the session alive during long waits. */
  const wait = (ms: number): void => {
    clock.advance(ms);
    guest.enter();
  };
  return { clock, wait, guest, data };
}

test('sends the farm after the reply to the first visit, then its buildings', () => {
  const { guest } = farmer();
  const names = guest.heard.map(({ name }) => name.split(' ')[1]);
  const order = ['S2C_MODIFY_MANAGE_NAME', 'S2C_ITEMS_INFO', 'S2C_MANAGE_HALL_INFO', 'S2C_MANAGE_BUILD_INFO'];
  expect(names.filter((name) => order.includes(name!)).slice(-order.length)).toEqual(order);
  const { bInfo } = guest.last('manage_hall_cmd', 'S2C_MANAGE_BUILD_INFO')!;
  expect(bInfo.filter(({ buildId }) => buildId === (Compound as number))).toHaveLength(1);
});

test('sows a crop once, lets it ripen, and harvests it once', () => {
  const { wait, guest, data } = farmer();
  const plant = (plantId: number, pos = FIELD) => {
    guest.send('manage_plant_cmd', 'C2S_PLANT', { plantId, pos });
    return guest.last('manage_plant_cmd', 'S2C_PLANT')!.errCode;
  };
  const harvest = () => {
    guest.send('manage_plant_cmd', 'C2S_PLANT_HARVEST', { pos: FIELD });
    return guest.last('manage_plant_cmd', 'S2C_PLANT_HARVEST')!.errCode;
  };
  expect([plant(1, FREE), plant(9), plant(2), plant(1), plant(1)]).toEqual([1, 5, 2, 0, 4]);
  expect(harvest()).toBe(2);
  wait(2 * MINUTE);
  data(() => (guest.player.data('bag')[WHEAT] = 85));
  expect(harvest()).toBe(3);
  data(() => (guest.player.data('bag')[WHEAT] = 84));
  expect([harvest(), harvest()]).toEqual([0, 1]);
  expect(data(() => guest.player.data('bag')[WHEAT])).toBe(85);
});

test('uses up the free speed-ups first, then charges gold bars', () => {
  const { guest, data } = farmer();
  const speed = (isFree: boolean) => {
    guest.send('manage_plant_cmd', 'C2S_PLANT', { plantId: 1, pos: FIELD });
    guest.send('manage_plant_cmd', 'C2S_PLANT_SPEED', { pos: FIELD, isFree });
    guest.send('manage_plant_cmd', 'C2S_PLANT_HARVEST', { pos: FIELD });
    return guest.last('manage_plant_cmd', 'S2C_PLANT_SPEED')!.errCode;
  };
  expect(Array.from({ length: 9 }, () => speed(true))).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 5]);
  const gold = data(() => guest.player.data('bag')[10003]!);
  expect(speed(false)).toBe(0);
  expect(data(() => guest.player.data('bag')[10003])).toBe(gold - 1);
});

test.each([
  ['on free land', HouseOne, FREE, 0],
  ['on a field', HouseOne, FIELD, 9],
  ['on a road', HouseOne, { posX: 83, posY: 65 }, 9],
  ['on locked land', HouseOne, { posX: 77, posY: 65 }, 9],
  ['a water lily on the lake', WaterLilyOne, { posX: 94, posY: 75 }, 0],
  ['a water lily on grass', WaterLilyOne, FREE, 9],
  ['a house on the lake', HouseOne, { posX: 94, posY: 75 }, 9],
  ['an unknown building', 1, FREE, 2],
])('checks whether a building can stand there: %s', (_, buildId, pos, errCode) => {
  const { guest, data } = farmer(5000);
  data(() => (guest.player.data('bag')[10000] = 1000));
  guest.send('manage_build', 'C2S_BUILD', { buildId, pos, direction: 0 });
  expect(guest.last('manage_build', 'S2C_BUILD')).toMatchObject({ errCode });
});

test('counts the people of houses under construction for the population limit', () => {
  const { guest, data } = farmer(5000);
  data(() => (guest.player.data('bag')[10000] = 1000));
  const places = [FREE, { posX: 81, posY: 70 }, { posX: 80, posY: 71 }, { posX: 81, posY: 71 }];
  const codes = places.map((pos) => {
    guest.send('manage_build', 'C2S_BUILD', { buildId: BuildingID.HouseThree, pos, direction: 0 });
    return guest.last('manage_build', 'S2C_BUILD')!.errCode;
  });
  expect(codes).toEqual([0, 0, 0, 8]);
});

test("moves a field with its crop, and never removes the farm's house", () => {
  const { guest, data } = farmer();
  guest.send('manage_plant_cmd', 'C2S_PLANT', { plantId: 1, pos: FIELD });
  const move = (buildId: number, oldPos: typeof FIELD, newPos: typeof FIELD) => {
    guest.send('manage_build', 'C2S_SAVE_NEW_POSTION', { buildList: [{ buildId, oldPos, newPos, direction: 0 }] });
    return guest.last('manage_build', 'S2C_SAVE_NEW_POSTION')!.errCode;
  };
  expect(move(Farmland, FIELD, { posX: 81, posY: 65 })).toBe(1);
  expect(move(Farmland, FIELD, FREE)).toBe(0);
  expect(data(() => Object.keys(guest.player.data('crops')))).toEqual(['80,70']);
  guest.send('manage_build', 'C2S_BUILD_OPERATE', { buildId: Compound, pos: { posX: 84, posY: 64 }, operate: 5 });
  expect(guest.last('manage_build', 'S2C_BUILD_OPERATE')!.errCode).toBe(1);
});

test('stores a decoration, takes it out again, and sells it once', () => {
  const { guest, data } = farmer(5000);
  const flower = { posX: 80, posY: 68 };
  const operate = (operation: number, pos = flower, buildId = SunFlower) => {
    guest.send('manage_build', 'C2S_BUILD_OPERATE', { buildId, pos, direction: 0, operate: operation });
    return guest.last('manage_build', 'S2C_BUILD_OPERATE')!.errCode;
  };
  const money = () => data(() => guest.player.data('bag')[10000] ?? 0);
  expect([operate(6), operate(6), operate(7, { posX: 83, posY: 65 }), operate(7, FREE)]).toEqual([0, 1, 1, 0]);
  const before = money();
  expect([operate(5, FREE), operate(5, FREE)]).toEqual([0, 1]);
  expect(money()).toBeGreaterThan(before);
  expect(operate(5, { posX: 78, posY: 62 }, AppleTree)).toBe(0);
});

// An account that reaches its size limit could not even store the end of a hand.
test('stores nothing about buildings that the farmer does not have', () => {
  const { guest, data } = farmer();
  const kept = () => data(() => ({ ...guest.player.data('ledger') }));
  const before = kept();
  for (let buildId = 1; buildId < 10; buildId++)
    guest.send('manage_build', 'C2S_BUILD_OPERATE', { buildId, pos: FREE, direction: 0, operate: 5 });
  expect(guest.last('manage_build', 'S2C_BUILD_OPERATE')!.errCode).toBe(1);
  expect(kept()).toEqual(before);
});

test('collects income for six hours at most, then starts over', () => {
  const { wait, guest } = farmer();
  guest.send('manage_hall_cmd', 'C2S_MANOR_HARVEST_INFO', {});
  wait(24 * 60 * MINUTE);
  guest.send('manage_hall_cmd', 'C2S_GET_MANOR_HARVEST', { getType: 1, accelerateTimes: 0 });
  expect(guest.last('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST')!.reward).toMatchObject([{ cnt: 36_000 }]);
  guest.send('manage_hall_cmd', 'C2S_GET_MANOR_HARVEST', { getType: 1, accelerateTimes: 0 });
  expect(guest.last('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST')!.errCode).toBe(1);
  guest.forget();
  wait(MINUTE);
  expect(guest.last('manage_hall_cmd', 'S2C_PUSH_MANOR_HARVEST')).toMatchObject({ addVal: 100, sumVal: 100 });
});

test('a mill makes one product after another, and stops while its store is full', () => {
  const { wait, guest, data } = farmer(5000);
  const pos = { posX: 78, posY: 67 };
  const mill = { factoryId: BuildingID.FeedFactory, pos };
  data(() => {
    guest.player.data('land').buildings.push({ id: mill.factoryId, m: pos.posX, n: pos.posY });
    Object.assign(guest.player.data('bag'), { 11001: 12, 11002: 6 });
  });
  const order = () => {
    guest.send('manage_factory_cmd', 'C2S_FACTORY_FORAGE', { ...mill, productId: 13002 });
    return guest.last('manage_factory_cmd', 'S2C_FACTORY_FORAGE')!.errCode;
  };
  const look = () => {
    guest.send('manage_factory_cmd', 'C2S_FACTORY_HALL', mill);
    const { fInfo, pInfo } = guest.last('manage_factory_cmd', 'S2C_FACTORY_HALL')!.factoryInfo!;
    return [fInfo.length, ...pInfo.map(({ state }) => state)];
  };
  expect([order(), order(), order(), order()]).toEqual([0, 0, 0, 2]);
  expect(look()).toEqual([0, 2, 1, 1]);
  wait(15 * MINUTE);
  expect(look()).toEqual([1, 2, 1, 0]);
  expect([order(), look()]).toEqual([0, [1, 2, 1, 1]]);
  wait(60 * MINUTE);
  expect([order(), order()]).toEqual([0, 0]);
  wait(60 * MINUTE);
  expect(look()).toEqual([5, 1, 0, 0]);
  const collect = (times: number): number => {
    const factorys = [{ factoryId: mill.factoryId, poss: Array.from({ length: times }, () => pos) }];
    guest.send('manage_factory_cmd', 'C2S_FACTORYS_OPERATION', { operationType: 5, factorys });
    return guest.last('manage_factory_cmd', 'S2C_FACTORYS_OPERATION')!.errCode;
  };
  // Naming the same mill thousands of times must not block the server while the warehouse is full.
  data(() => (guest.player.data('bag')[11001] = 1_000_000));
  const looks = vi.spyOn(guest.server.accounts, 'section');
  const workFor = (times: number): number => {
    looks.mockClear();
    expect(collect(times)).toBe(4);
    return looks.mock.calls.length;
  };
  expect(workFor(5500)).toBe(workFor(1));
  data(() => (guest.player.data('bag')[11001] = 0));
  expect(collect(1)).toBe(0);
  expect(look()).toEqual([0, 2, 0, 0]);
  expect(data(() => guest.player.data('bag')[13002])).toBe(15);
});

test('does not charge for the next product if the first one finishes before its speed-up arrives', () => {
  const { clock, guest, data } = farmer(5000);
  const [factoryId, gold] = [BuildingID.FeedFactory, 10003];
  const end = Math.floor(clock.now() / 1000) + 1;
  data(() => {
    guest.player.data('land').buildings.push({ id: factoryId, m: 78, n: 67 });
    const orders = [end, 0].map((done) => ({ product: 13002, seconds: 900, end: done }));
    guest.player.data('mills')['78,67'] = { slots: 3, room: 5, orders, store: [] };
    guest.player.data('bag')[gold] = 10;
  });
  clock.advance(1000);
  const speedUp = (eTime: number) => {
    const pos = { posX: 78, posY: 67, eTime };
    const factorys = [{ factoryId, poss: [pos] }];
    guest.send('manage_factory_cmd', 'C2S_FACTORYS_OPERATION', { operationType: 4, factorys });
    guest.send('manage_factory_cmd', 'C2S_FACTORY_SPEED', { factoryId, pos, isFree: 1 });
    const codes = (['S2C_FACTORYS_OPERATION', 'S2C_FACTORY_SPEED'] as const).map(
      (name) => guest.last('manage_factory_cmd', name)!.errCode,
    );
    return [...codes, data(() => guest.player.data('bag')[gold])];
  };
  expect([speedUp(end), speedUp(end + 900)]).toEqual([
    [1, 2, 10],
    [0, 2, 7],
  ]);
});

test('a henhouse comes with three hens, sells more, and gives one egg per meal', () => {
  const { wait, guest, data } = farmer(5000);
  const farm = { buildId: BuildingID.ChickenFarm, pos: { posX: 78, posY: 67 } };
  data(() => {
    guest.player.data('land').buildings.push({ id: farm.buildId, m: farm.pos.posX, n: farm.pos.posY });
    Object.assign(guest.player.data('bag'), { 13001: 1, 10003: 8 });
  });
  const buy = (buyId: number) => {
    guest.send('manage_animal_cmd', 'C2S_BUY_ANIMAL', { ...farm, buyId });
    return guest.last('manage_animal_cmd', 'S2C_BUY_ANIMAL')!.errCode;
  };
  const operate = (operationType: number, posIndex = 1) => {
    guest.send('manage_animal_cmd', 'C2S_ANIMAL_OPERATION', { ...farm, posIndex, operationType });
    return guest.last('manage_animal_cmd', 'S2C_ANIMAL_OPERATION')!.errCode;
  };
  expect([buy(3), buy(4), buy(4), buy(5), buy(7)]).toEqual([1, 0, 1, 2, 1]);
  expect([operate(3), operate(1, 5), operate(1), operate(1), operate(3)]).toEqual([3, 1, 0, 3, 3]);
  wait(20 * MINUTE);
  expect([operate(3), operate(3), operate(1)]).toEqual([0, 3, 4]);
  expect(data(() => guest.player.data('bag')[13004])).toBe(1);
});

test('finishes all work at the time when the client shows it as finished', () => {
  const { clock, guest, data } = farmer(5000);
  const barn = { buildId: BuildingID.ChickenFarm, pos: { posX: 78, posY: 67 }, posIndex: 1 };
  const plot = 922;
  data(() => {
    guest.player.data('land').buildings.push({ id: barn.buildId, m: barn.pos.posX, n: barn.pos.posY });
    guest.player.data('barns')['78,67'] = [{ trough: 1, end: 0 }];
    Object.assign(guest.player.data('bag'), { 10000: 100_000, 10003: 1000, 13001: 1, 20001: 50, 20002: 50, 20003: 50 });
  });
  clock.advance(1700 - (clock.now() % 1000));
  guest.send('manage_plant_cmd', 'C2S_PLANT', { plantId: 1, pos: FIELD });
  guest.send('manage_build', 'C2S_BUILD', { buildId: HouseOne, pos: FREE, direction: 0 });
  guest.send('manage_build', 'C2S_LAND_EXTEND_HANDLE', { id: plot, handleType: 4 });
  guest.send('manage_animal_cmd', 'C2S_ANIMAL_OPERATION', { ...barn, operationType: 1 });
  guest.send('manage_shop_cmd', 'C2S_SHOP_HOME_INFO', {});
  const ends: readonly (readonly [unknown, () => number])[] = [
    [
      guest.last('manage_plant_cmd', 'S2C_PLANT')!.endTime,
      () => {
        guest.send('manage_plant_cmd', 'C2S_PLANT_HARVEST', { pos: FIELD });
        return guest.last('manage_plant_cmd', 'S2C_PLANT_HARVEST')!.errCode;
      },
    ],
    [
      guest.last('manage_build', 'S2C_BUILD')!.endTime,
      () => {
        guest.send('manage_build', 'C2S_BUILD_REWARD', { buildId: HouseOne, pos: FREE });
        return guest.last('manage_build', 'S2C_BUILD_REWARD')!.errCode;
      },
    ],
    [
      guest.last('manage_build', 'S2C_LAND_EXTEND_HANDLE')!.landInfo?.endTime,
      () => {
        guest.send('manage_build', 'C2S_LAND_EXTEND_HANDLE', { id: plot, handleType: 3 });
        return guest.last('manage_build', 'S2C_LAND_EXTEND_HANDLE')!.errCode;
      },
    ],
    [
      guest.last('manage_animal_cmd', 'S2C_ANIMAL_OPERATION')!.animalInfo?.endTime,
      () => {
        guest.send('manage_animal_cmd', 'C2S_ANIMAL_OPERATION', { ...barn, operationType: 3 });
        return guest.last('manage_animal_cmd', 'S2C_ANIMAL_OPERATION')!.errCode;
      },
    ],
    [
      guest.last('manage_shop_cmd', 'S2C_SHOP_HOME_INFO')!.shopHomeInfo!.freeRefreshEndTime,
      () => {
        guest.send('manage_shop_cmd', 'C2S_REFRESH_SHOP_ITEM', {});
        return guest.last('manage_shop_cmd', 'S2C_REFRESH_SHOP_ITEM')!.errCode;
      },
    ],
  ];
  const codes = ends
    .toSorted(([a], [b]) => Number(a) - Number(b))
    .map(([end, finish]) => {
      clock.advance(Number(end) * 1000 - clock.now());
      guest.enter();
      return finish();
    });
  expect(codes).toEqual([0, 0, 0, 0, 0]);
});

test('tells players on their farm what others achieve', () => {
  const { wait, guest, data } = farmer(0);
  const heard = (): string[] =>
    guest.heard.flatMap(({ name, data: told }) =>
      name === 'manage_hall_cmd S2C_BROADCAST_MESSAGES' ? [(told as { messageH5Str: string }).messageH5Str] : [],
    );
  const other = new Guest(guest.server, '小满');
  guest.send('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', {});
  data(() => gainExperience(other.player, 2));
  expect(heard()).toEqual([]);
  data(() => gainExperience(other.player, 100));
  expect(heard()).toEqual([expect.stringContaining('小满</color>的庄园升到5级')]);
  wait(MINUTE / 2);
  expect(heard()).toHaveLength(2);
  // Many level-ups at once must not fill the news ticker for hours.
  for (let number = 0; number < 20; number++)
    data(() => gainExperience(new Guest(guest.server, `c${number}`).player, 100));
  expect(heard()).toHaveLength(5);
});
