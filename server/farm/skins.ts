// Skins of the farmer, the house and the animals. A player who has a skin's item owns the skin.

import rows from '#assets/gameJson-assets/configs/cfg_skin.json' with { type: 'json' };
import { dayOf } from '../clock.ts';
import { award, countOf, onWire, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { chanceOf } from '../ranking/people.ts';
import type { Module } from '../server.ts';
import { tellBeauty } from './beauty.ts';
import type { Neighbour } from './neighbours.ts';
import { goodsIn, RULES } from './tables.ts';

declare global {
  interface AccountSections {
    /** Kind of skin → the one in use. */
    dress: Record<number, number>;
  }
}

type Skin = (typeof rows)[0];
const enum Access {
  Always = 1,
  Bought = 2,
  Earned = 3,
  Given = 4,
}
const ROLE = 1;
const DRESS = 2;
const SEVEN_DAYS_FEATURE = 12;
const SKINS = new Map(rows.map((row) => [row.id, row]));
const KINDS = [...new Set(rows.map(({ subType }) => subType))];

/** Clothes → the courtyard that comes with the same title. Players who own it own the clothes as well. */
const STEPS: Readonly<Record<number, number>> = Object.fromEntries(
  [2, 3, 4, 5].flatMap((step) => [21_100, 21_200].map((first) => [first + step, 31_000 + step])),
);

/** The versions of the same clothes for men and for women; buying one grants both. */
const cutsOf = ({ subType, name }: Skin): Skin[] => rows.filter((row) => row.subType === subType && row.name === name);

const owns = (player: Player, skin: Skin): boolean =>
  skin.accesstype === Access.Always ||
  countOf(player, STEPS[skin.id] ?? 0) > 0 ||
  cutsOf(skin).some(({ id }) => countOf(player, id) > 0);

/** Whether the skin is for the farmer's gender. */
const fits = (player: Player, { gender }: Skin): boolean => gender < 0 || gender === player.data('farm').sex + 1;

/** Skins from an activity are sold after its end. */
function isForSale(player: Player, { accesstype, consume, sysId }: Skin): boolean {
  if (consume.length === 0 || (accesstype !== Access.Bought && accesstype !== Access.Given)) return false;
  const { start } = player.data('sevenDay');
  const isRunning = start === 0 || dayOf(player.server.clock.now()) < start + RULES.sevendayOpentimes;
  return sysId !== SEVEN_DAYS_FEATURE || !isRunning;
}

const forEver = ({ id }: Skin) => ({ skinId: id, endTime: -1 });

function wornOf(player: Player, kind: number): Skin {
  const chosen = SKINS.get(player.data('dress')[kind] ?? 0);
  const plain = rows.filter((row) => row.subType === kind && row.accesstype === Access.Always);
  return [...(chosen ? cutsOf(chosen) : []), ...plain].find((row) => fits(player, row))!;
}

export const wearing = (player: Player) => KINDS.map((kind) => forEver(wornOf(player, kind)));

/** A neighbour's skins, computed from the neighbour's number and level. */
export const dressOf = ({ index, level, sex }: Pick<Neighbour, 'index' | 'level' | 'sex'>) =>
  KINDS.map((kind) => {
    const all = rows.filter((row) => row.subType === kind && (row.gender < 0 || row.gender === (sex === 1 ? 1 : 2)));
    const own = all.filter((row) => row.accesstype !== Access.Earned || row.productionId <= 1 + level / 10);
    const isPlain = chanceOf(index, kind) > level / 40;
    return forEver(isPlain ? own[0]! : own[Math.floor(chanceOf(index, kind, 1) * own.length)]!);
  });

function wardrobe(player: Player, type: number) {
  const all = rows.filter((row) => row.type === type && fits(player, row));
  const missing = all.filter((row) => !owns(player, row));
  return {
    canBuySkins: missing.filter((row) => isForSale(player, row)).map(({ id }) => id),
    showSkinInfo: missing.map((row) => ({
      skinId: row.id,
      buyState: isForSale(player, row),
      value: onWire(goodsIn(row.consume as number[][])),
    })),
    inUseSkins: wearing(player).filter(({ skinId }) => SKINS.get(skinId)?.type === type),
    unlockedSkins: all.filter((row) => owns(player, row)).map(forEver),
  };
}

/** Error codes: 1 invalid request, 2 no such skin, 3 not for sale or already owned, 4 too expensive. */
function buy(player: Player, type: number, id: number): number {
  const skin = SKINS.get(id);
  if (type !== ROLE && type !== DRESS) return 1;
  if (!skin || skin.type !== type) return 2;
  if (!isForSale(player, skin) || !fits(player, skin) || owns(player, skin)) return 3;
  if (!spend(player, goodsIn(skin.consume as number[][]))) return 4;
  award(player, [{ id, num: 1 }]);
  return 0;
}

export const skins: Module = (server) => {
  server.keep('dress', () => ({}));

  // Every new skin raises the farm's beauty.
  server.happened.on('moved', (player, { id }) => {
    if (SKINS.has(id)) tellBeauty(player);
  });

  // The farmer's gender follows the player's, and the clothes change with it.
  server.happened.on('gender', (player, sex) => {
    player.data('farm').sex = sex;
    player.push('manage_hall_cmd', 'S2C_PUSH_UPDATE_SKIN', { skinInfo: forEver(wornOf(player, ROLE)) });
  });

  server.on('manage_hall_cmd', {
    C2S_GET_SKIN_INFO: (player, { sType }) =>
      say('manage_hall_cmd', 'S2C_RET_SKIN_INFO', { skinInfo: wardrobe(player, sType) }),
    C2S_UNLOCK_SKIN(player, { aType, skinId }) {
      const errCode = buy(player, aType, skinId);
      const unlockedSkin = { skinId, endTime: -1 };
      return say('manage_hall_cmd', 'S2C_UNLOCK_SKIN', errCode === 0 ? { unlockedSkin } : { errCode });
    },
    C2S_SET_SKIN(player, { skinId }) {
      const skin = SKINS.get(skinId);
      if (!skin) return say('manage_hall_cmd', 'S2C_SET_SKIN', { errCode: 1 });
      if (!owns(player, skin) || !fits(player, skin)) return say('manage_hall_cmd', 'S2C_SET_SKIN', { errCode: 2 });
      player.data('dress')[skin.subType] = skinId;
      player.push('manage_hall_cmd', 'S2C_PUSH_UPDATE_SKIN', { skinInfo: forEver(skin) });
      return say('manage_hall_cmd', 'S2C_SET_SKIN', { skinInfo: forEver(skin) });
    },
  });
};
