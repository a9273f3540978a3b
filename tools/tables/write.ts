// Fills in the numbers that follow from other rows. Run it after a change: `npm run tables`.
import { readRows, writeRows } from './files.ts';
import { makings, priceGoods } from './item.ts';
import { nobleReward } from './noble.ts';

const items = readRows('cfg_item');
priceGoods(items, makings(readRows('cfg_plant'), readRows('cfg_animalBreeding'), readRows('cfg_ManorFactory')));
writeRows('cfg_item', items);

writeRows(
  'cfg_Noble',
  readRows('cfg_Noble').map((row) => ({ ...row, nobleReward: nobleReward(row.nobleLevel) })),
);
