// Writes the configuration tables that are calculated from other data. Run it after a change: `npm run write-tables`.

import { writeFileSync } from 'node:fs';
import { achievements, achievementStages } from './achievement.ts';
import { bands, buildings, factoryPlaces, troughs } from './building.ts';
import { buildingIds } from './buildingList.ts';
import { chests } from './chest.ts';
import { incomeBonuses, knowledgeLevels } from './farmer.ts';
import { readRows, writeRows, writeText } from './files.ts';
import { makings, priceGoods } from './item.ts';
import { plots, valley } from './land.ts';
import { levels } from './level.ts';
import { luckyHouse, luckyPrizes } from './lucky.ts';
import { hires, offers, seats } from './market.ts';
import { nobleReward } from './noble.ts';
import { levelGifts, passLevels, passTasks } from './pass.ts';
import { privilegeRows } from './privileges.ts';
import { sevenDayChests, sevenDayTasks } from './sevenDay.ts';
import { skins } from './skin.ts';
import { orders } from './station.ts';
import { tasks } from './task.ts';

const items = readRows('cfg_item');
const goods = makings(readRows('cfg_plant'), readRows('cfg_animalBreeding'), readRows('cfg_ManorFactory'));
priceGoods(items, goods);
writeRows('cfg_item', items);

writeRows(
  'cfg_Noble',
  readRows('cfg_Noble').map((row) => ({ ...row, nobleReward: nobleReward(row.nobleLevel) })),
);

writeFileSync('client/src/generated/BuildingConfigTable/BuildingID.ts', buildingIds());
writeRows('cfg_building', buildings());
writeRows('cfg_formation', bands());
writeRows('cfg_ManorFacPos', factoryPlaces());
writeRows('cfg_animalBuy', troughs());
writeRows('cfg_manorLevel', levels(bands(), readRows('cfg_plant'), readRows('cfg_ManorFactory')));
writeRows('cfg_sceneExpansion', plots());
writeText('defaultTerrain', JSON.stringify(valley(), null, 2));

writeRows('cfg_StationOrderConf', orders({ goods, items, levels: readRows('cfg_manorLevel'), bands: bands() }));

writeRows('cfg_shop', offers(items));
writeRows('cfg_shopSeat', seats());
writeRows('cfg_shopEmploy', hires());

writeRows('cfg_luckyHouseBasic', luckyHouse());
writeRows('cfg_luckyHousePrize', luckyPrizes());
writeRows('cfg_skin', skins(items));

writeRows('cfg_ActvityTaskConf', chests());
const named = <Row extends { name: string }>(rows: readonly Row[], id: (row: Row) => number): Map<number, string> =>
  new Map(rows.map((row) => [id(row), row.name]));
writeRows(
  'cfg_task',
  tasks(
    {
      plants: readRows('cfg_plant'),
      products: readRows('cfg_ManorFactory'),
      levels: readRows('cfg_manorLevel'),
    },
    { buildings: named(readRows('cfg_building'), (row) => row.type), items: named(items, (row) => row.itemId) },
  ),
);
writeRows('cfg_achievement', achievements(readRows('cfg_task')));
writeRows('cfg_achievementStage', achievementStages());
writeRows('cfg_sevenDayTask', sevenDayTasks());
writeRows('cfg_sevenDayActivity', sevenDayChests());
writeRows('cfg_manorPrivilege', privilegeRows(readRows('cfg_Noble')));
writeRows('cfg_manorPassReward', passLevels());
writeRows('cfg_manorPassTask', passTasks());
writeRows('cfg_levelGift', levelGifts());

writeRows('cfg_knowledgeLvTitle', knowledgeLevels(readRows('cfg_knowledge')));
writeRows('cfg_manor_addtion', incomeBonuses());
