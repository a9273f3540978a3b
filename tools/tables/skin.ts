// Generates the skins of farmer, house and animals. Their names are in the item table.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Skin = ConfigRows['cfg_skin'];
type Source = Pick<Skin, 'accesstype' | 'accessDec' | 'skipType' | 'skip' | 'sysId'>;

const GOLD_BARS = 10_003;
const DIAMONDS = 5;
const [FIRST_CHARGE, SEVEN_DAYS, PASS, TITLES] = [39, 34, 42, 44];
const HOUSE = 4;
const NONE = -1;

const plain = (accesstype: number, accessDec: string): Source => ({
  accesstype,
  accessDec,
  skipType: NONE,
  skip: NONE,
  sysId: NONE,
});
const from = (skip: number, accesstype: number, accessDec: string, sysId = NONE): Source => ({
  accesstype,
  accessDec,
  skipType: 1,
  skip,
  sysId,
});

const PROMOTED = ['庄园新秀', '庄园精英I', '庄园精英II', '庄园精英III'].map((title) =>
  from(TITLES, 3, `身份晋升至${title}获得`),
);
const bySevenDays = from(SEVEN_DAYS, 4, '七日之约获得', 12);
const byPass = from(PASS, 4, '通行证获得', 10);

/** By the last two digits of the id. */
const ROLES: readonly (readonly [number, Source, ItemPair?])[] = [
  [1, plain(1, '系统默认角色外观')],
  ...PROMOTED.map((source, i) => [i + 2, source] as const),
  [30, from(FIRST_CHARGE, 3, '首充获得')],
  [31, bySevenDays, [50, 37_200_000]],
  [32, plain(2, '购买获得'), [GOLD_BARS, 180]],
  [33, plain(2, '购买获得'), [DIAMONDS, 300]],
];

const PASS_PRICES = [60, 120];
const PASS_BEAUTY = [100, 200];
const HOUSE_BEAUTY = [20, 30, 50, 80];

export function skins(items: readonly ConfigRows['cfg_item'][]): Skin[] {
  // The default house has no item, so it uses the name of item 31001.
  const nameOf = (id: number): string => items.find((row) => row.itemId === (id === 10_001 ? 31_001 : id))?.name ?? '';
  const skin = (
    id: number,
    of: Pick<Skin, 'type' | 'subType' | 'productionId'>,
    more: Source & Partial<Skin>,
  ): Skin => ({
    id,
    type: of.type,
    subType: of.subType,
    productionId: of.productionId,
    gender: more.gender ?? NONE,
    name: nameOf(id).replace(/\(.\)$/, ''),
    file: NONE,
    effectiveTime: NONE,
    accesstype: more.accesstype,
    aestheticValue: more.aestheticValue ?? NONE,
    accessDec: more.accessDec,
    skipType: more.skipType,
    skip: more.skip,
    sysId: more.sysId,
    designatedTime: NONE,
    toward: more.gender ?? NONE,
    consume: more.consume ?? [],
  });
  const passSkin = (id: number, subType: number, productionId: number, step: 0 | 1): Skin =>
    skin(
      id,
      { type: 2, subType, productionId },
      {
        ...byPass,
        aestheticValue: PASS_BEAUTY[step]!,
        consume: [[GOLD_BARS, PASS_PRICES[step]!]],
      },
    );

  return [
    ...[1, 2].flatMap((gender) =>
      ROLES.map(([number, source, price], i) =>
        skin(
          21_000 + gender * 100 + number,
          { type: 1, subType: 1, productionId: i + 1 },
          {
            ...source,
            gender,
            consume: price ? [price] : [],
          },
        ),
      ),
    ),
    skin(10_001, { type: 2, subType: HOUSE, productionId: 1 }, plain(1, '系统默认建筑外观')),
    ...PROMOTED.map((source, i) =>
      skin(
        31_002 + i,
        { type: 2, subType: HOUSE, productionId: i + 2 },
        { ...source, aestheticValue: HOUSE_BEAUTY[i]! },
      ),
    ),
    passSkin(31_031, HOUSE, 6, 0),
    passSkin(31_032, HOUSE, 7, 1),
    ...[32_001, 33_001, 34_001].flatMap((first, i) => [
      skin(first, { type: 2, subType: HOUSE + 1 + i, productionId: 1 }, plain(1, '系统默认动物外观')),
      passSkin(first + 1, HOUSE + 1 + i, 2, 0),
      passSkin(first + 2, HOUSE + 1 + i, 3, 1),
    ]),
  ];
}
