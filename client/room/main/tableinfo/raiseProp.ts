import { tableModel } from '#client/core/data/table/TableData.ts';

type CounterName = keyof typeof tableModel.propInfo;

/** Counters that a reward raises, by the reward's code. */
const RAISED: Readonly<Record<number, CounterName>> = {
  2: 'count_cardRecord',
  51: 'count_cardRecord',
  3: 'count_double',
  4: 'count_nolose',
  5: 'count_supermulitiple',
  52: 'count_supermulitiple',
  6: 'count_firstlook',
  53: 'count_firstlook',
};

export function updatePropCount(code: number, amount: number): void {
  const name = RAISED[code];
  if (name) tableModel.propInfo[name].count += amount;
}
