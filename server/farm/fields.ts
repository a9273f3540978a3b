// Fields and crops.

import { Work } from '#client/forServer/farm.ts';
import { BuildingID, KnowledgeID } from '#client/forServer/tables.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { isOver, MINUTE_MS, seconds, timeIn } from '../clock.ts';
import { award, hasRoom, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { quickened } from '../privileges.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { gainExperience, levelOf } from './experience.ts';
import { knowledgeEffect } from './knowledge.ts';
import { buildingAt, cellKey } from './land.ts';
import { CROP, NoSpeedUp, speedUp } from './speedUps.ts';
import { CROPS, goodsIn } from './tables.ts';

declare global {
  interface AccountSections {
    /** By the field's cell on the farm. Times are in milliseconds. */
    crops: Record<string, { id: number; start: number; end: number }>;
  }
}

type Pos = { posX: number; posY: number } | null;

const keyOf = (pos: Pos): string => cellKey(pos?.posX ?? -1, pos?.posY ?? -1);
const isField = (player: Player, pos: Pos): boolean =>
  pos !== null && buildingAt(player, pos.posX, pos.posY, BuildingID.Farmland) !== undefined;

export const cropsOf = (crops: AccountSections['crops']) =>
  Object.entries(crops).map(([key, { id, start, end }]) => {
    const [posX = 0, posY = 0] = key.split(',').map(Number);
    return { posX, posY, plantId: id, startTime: seconds(start), endTime: seconds(end) };
  });

/** Moves a crop with its field, or removes it if there is no new cell. */
export function moveCrop(player: Player, from: string, to?: string): void {
  const crops = player.data('crops');
  const crop = crops[from];
  delete crops[from];
  if (crop && to) crops[to] = crop;
}

/** Id of a crop's product. Tasks use it to name the crop. */
const goodOf = ({ harvest }: { harvest: readonly (readonly number[])[] }): number => harvest[0]?.[0] ?? 0;

/** How many fields grow this product. */
export const growing = (player: Player, good: number): number =>
  Object.values(player.data('crops')).filter(({ id }) => goodOf(CROPS.get(id)!) === good).length;

export const ripeFields = (player: Player): number =>
  Object.values(player.data('crops')).filter(({ end }) => isOver(player.server.clock, end)).length;

function sow(player: Player, id: number, pos: Pos): { errCode: number; end?: number } {
  const row = CROPS.get(id);
  const crops = player.data('crops');
  const key = keyOf(pos);
  if (!isField(player, pos)) return { errCode: 1 };
  if (!row) return { errCode: 5 };
  if (levelOf(player) < row.needLevel) return { errCode: 2 };
  if (crops[key]) return { errCode: 4 };
  if (!spend(player, goodsIn(row.buy))) return { errCode: 3 };
  const start = timeIn(player.server.clock);
  const learned = knowledgeEffect(player, KnowledgeID.FarmKnowledge);
  const end = timeIn(player.server.clock, quickened(player, Work.Planting, row.productionTime * MINUTE_MS, learned));
  crops[key] = { id, start, end };
  done(player, Deed.Plant, goodOf(row));
  return { errCode: 0, end };
}

/** Error codes: 1 no crop, 2 not ripe, 3 warehouse full. */
function harvest(player: Player, key: string): number {
  const crops = player.data('crops');
  const crop = crops[key];
  const row = CROPS.get(crop?.id ?? 0);
  if (!crop || !row) return 1;
  if (!isOver(player.server.clock, crop.end)) return 2;
  const goods = goodsIn(row.harvest);
  if (!hasRoom(player, goods)) return 3;
  delete crops[key];
  award(player, goods);
  gainExperience(player, row.manorExp);
  done(player, Deed.Harvest, goodOf(row));
  return 0;
}

export const fields: Module = (server) => {
  server.keep('crops', () => ({}));

  server.on('manage_plant_cmd', {
    C2S_PLANT_HALL: () =>
      say('manage_plant_cmd', 'S2C_PLANT_HALL', {
        sInfo: [...CROPS.values()].map(({ plantType, buy, needLevel, productionTime }) => ({
          plantId: plantType,
          nMoney: goodsIn(buy).map(({ id, num }) => ({ proId: id, count: num })),
          needManorLv: needLevel,
          needTime: productionTime,
        })),
      }),

    C2S_PLANT(player, { plantId, pos }) {
      const { errCode, end = 0 } = sow(player, plantId, pos);
      return say('manage_plant_cmd', 'S2C_PLANT', { errCode, pos, endTime: seconds(end) });
    },

    C2S_PLANT_SPEED(player, { pos, isFree, watchVideo }) {
      const crop = player.data('crops')[keyOf(pos)];
      const answer = (fields: MessageFields<'manage_plant_cmd', 'S2C_PLANT_SPEED'>) =>
        say('manage_plant_cmd', 'S2C_PLANT_SPEED', { pos, ...fields });
      if (!isField(player, pos)) return answer({ errCode: 1 });
      if (!crop) return answer({ errCode: 2 });
      const now = server.clock.now();
      if (crop.end <= now) return answer({ errCode: 3 });
      const end = speedUp(player, { kind: CROP, index: crop.id, end: crop.end }, { isFree, watchVideo });
      if (end === NoSpeedUp.TooDear) return answer({ errCode: 4 });
      if (end === NoSpeedUp.NoneLeft) return answer({ errCode: 5 });
      crop.end = end;
      return answer({ endTime: seconds(end) > seconds(now) ? seconds(end) : 0 });
    },

    C2S_PLANTS_SPEED(player, { poss, freePoss }) {
      const now = server.clock.now();
      let isShort = false;
      const hurry = (pos: Pos, isFree: boolean): boolean => {
        const crop = player.data('crops')[keyOf(pos)];
        if (!crop || crop.end <= now) return false;
        const end = speedUp(player, { kind: CROP, index: crop.id, end: crop.end }, { isFree, watchVideo: false });
        isShort ||= end === NoSpeedUp.TooDear;
        if (end === NoSpeedUp.TooDear || end === NoSpeedUp.NoneLeft) return false;
        crop.end = end;
        return true;
      };
      const ripe = [...freePoss.filter((pos) => hurry(pos, true)), ...poss.filter((pos) => hurry(pos, false))];
      const errCode = ripe.length > 0 ? 0 : isShort ? 2 : 1;
      const farmlands = ripe.map((pos) => ({ pos, startTime: seconds(now) }));
      return say('manage_plant_cmd', 'S2C_PLANTS_SPEED', { errCode, farmlands });
    },

    C2S_PLANT_HARVEST(player, { pos }) {
      const errCode = isField(player, pos) ? harvest(player, keyOf(pos)) : 4;
      return say('manage_plant_cmd', 'S2C_PLANT_HARVEST', { errCode });
    },

    C2S_PLANTS_HARVEST(player) {
      const pos: NonNullable<Pos>[] = [];
      let isFull = false;
      for (const { posX, posY } of cropsOf(player.data('crops'))) {
        const code = harvest(player, cellKey(posX, posY));
        if (code === 0) pos.push({ posX, posY });
        isFull ||= code === 3;
      }
      return say('manage_plant_cmd', 'S2C_PLANTS_HARVEST', { errCode: pos.length > 0 ? 0 : isFull ? 2 : 1, pos });
    },
  });
};
