import { expect, test } from 'vitest';
import { assets } from '#engine';
import { res } from '../../../framework/res/res-root.ts';
import { resCfg } from './res-config.ts';

const pathOf = (key: string): unknown => [resCfg.sound[key]].flat().map((route) => route?.path.replace(/.*\//, ''));

test('has a file for each sound of the table', async () => {
  await res.loadBundle({ bundleName: 'gameSound' });
  const bundle = assets.bundles.get('gameSound')!;
  const values = Object.values(resCfg.sound);
  const routes = values.flat();
  expect([values.length, values.filter(Array.isArray).length, routes.length]).toEqual([198, 26, 253]);
  expect(routes.filter(({ path }) => !bundle.getInfo(path)).map(({ path }) => path)).toEqual([]);
  expect(pathOf('snatch_man_noMultiple')).toEqual(['call_bujiabei', 'call_bujiabei_2', 'call_bujiabei_1']);
  expect([pathOf('out_man_single_A'), pathOf('out_woman_trio_K')]).toEqual([['nan_one_poker_1'], ['Woman_tuple13']]);
});
