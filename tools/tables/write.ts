// Fills in the numbers that follow from other rows. Run it after a change: `npm run tables`.
import { bands, buildings, factoryPlaces } from './building.ts';
import { readRows, writeRows, writeText } from './files.ts';
import { makings, priceGoods } from './item.ts';
import { plots, valley } from './land.ts';
import { levels } from './level.ts';
import { nobleReward } from './noble.ts';

const items = readRows('cfg_item');
priceGoods(items, makings(readRows('cfg_plant'), readRows('cfg_animalBreeding'), readRows('cfg_ManorFactory')));
writeRows('cfg_item', items);

writeRows(
  'cfg_Noble',
  readRows('cfg_Noble').map((row) => ({ ...row, nobleReward: nobleReward(row.nobleLevel) })),
);

writeRows('cfg_building', buildings());
writeRows('cfg_formation', bands());
writeRows('cfg_ManorFacPos', factoryPlaces());
writeRows('cfg_manorLevel', levels(bands(), readRows('cfg_plant'), readRows('cfg_ManorFactory')));
writeRows('cfg_sceneExpansion', plots());
writeText('defaultTerrain', JSON.stringify(valley(), null, 2));
