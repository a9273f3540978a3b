import { DRESS_UP } from '../../client/hall/dressUp/dressUpTable.ts';
import { rowsOf } from '../../server/configs.ts';
import { levelOf } from '../../server/farm/experience.ts';
import { rankOf } from '../../server/noble/index.ts';
import { titleName } from '../../server/tables/titles.ts';
import { ownedSkins } from '../../server/wardrobe/worn.ts';
import { BOUGHT, type Life } from './Life.ts';

/** The simulation's results by day, and what the hands brought by base score. */
export interface Diary {
  hands: Map<number, number[]>;
  purse: number[];
  title: number[];
  idle: number;
}

const SHOWN = [
  [50, 'beans'],
  [5, 'diamonds'],
  [10_003, 'gold bars'],
] as const;
/** Sources below this share of the total are not printed. */
const SMALLEST_SHARE = 0.004;

const short = new Intl.NumberFormat('en', { notation: 'compact', maximumSignificantDigits: 3 });
const line = (label: string, ...cells: string[]): void =>
  console.log(`  ${label.padEnd(34)}${cells.map((cell) => cell.padStart(10)).join('')}`);
/** Days 1, 11, 21 and so on, and the last one. */
const now = <T>(list: readonly T[]): T[] => list.filter((_, day) => day % 10 === 0 || day === list.length - 1);

export function reportLife(life: Life, { hands, purse, title, idle }: Diary): void {
  const own = life.look('title');
  const { yuan } = life.look('payments');
  const { nobleLv } = life.server.run(() => rankOf(life.player));
  const { grade, games } = life.look('career');
  console.log(`\n${life.account}: ${games} hands, ${yuan} yuan`);
  line('beans every ten days', ...now(purse).map((beans) => short.format(beans)));
  line('title every ten days', ...now(title).map((level) => titleName(level)));
  line('base score', 'hands', 'won', 'mean');
  for (const [bet, changes] of [...hands].toSorted(([a], [b]) => a - b)) {
    const won = changes.filter((change) => change > 0).length / changes.length;
    const mean = changes.reduce((sum, change) => sum + change, 0) / changes.length / bet;
    line(`  ${bet}`, String(changes.length), `${Math.round(100 * won)} %`, mean.toFixed(1));
  }
  const farm = life.server.run(() => levelOf(life.player));
  const { tiers } = life.look('medals');
  line(
    'ladders',
    `best title ${own.best}, ranked grade ${grade}, medal presents ${tiers}, noble ${nobleLv}, farm level ${farm}, ` +
      `farm title ${life.look('titles').level}, main task ${life.look('tasks').main}`,
  );
  if (idle > 0) line('hands without a table', String(idle));
  for (const [item, name] of SHOWN) reportItem(life, item, name);
  if (life.paid.size > 0) line('- paid', 'yuan', 'beans', 'diamonds');
  for (const [name, price] of life.paid) {
    const came = life.flows.get(`${BOUGHT}${name}`);
    line(name, String(price), ...[50, 5].map((item) => short.format(came?.get(item)?.gained ?? 0)));
  }
}

function reportItem(life: Life, item: number, name: string): void {
  const flows = [...life.flows]
    .map(([source, items]) => ({ source, gained: 0, lost: 0, ...items.get(item) }))
    .toSorted((a, b) => b.gained - a.gained || b.lost - a.lost);
  const all = flows.reduce((sum, { gained, lost }) => sum + gained + lost, 0);
  line(`- ${name}`, 'came', 'went');
  for (const { source, gained, lost } of flows)
    if (gained + lost > SMALLEST_SHARE * all) line(source, short.format(gained), short.format(lost));
}

/** Some items occur dozens of times in the config tables, so only a few are named. */
const fewOf = (ids: readonly number[]): string => ids.slice(0, 3).join('/') + (ids.length > 3 ? '/…' : '');

/** The items that the shops offer this player now. */
function onSale(life: Life): Set<number> {
  const props = life.ask('exchange', 'C2S_SHOW_EXCHANGE_INFO_NEW', { groupId: -1 }, 'S2C_SHOW_EXCHANGE_INFO_NEW')!;
  const skins = [1, 2].flatMap((sType) => {
    const { skinInfo } = life.ask('manage_hall_cmd', 'C2S_GET_SKIN_INFO', { sType }, 'S2C_RET_SKIN_INFO')!;
    return [...skinInfo!.canBuySkins, ...skinInfo!.unlockedSkins.map(({ skinId }) => skinId)];
  });
  const market = rowsOf('cfg_shop').flatMap(({ commodity }) => commodity.map(([id]) => id!));
  return new Set([...props.rInfo.map(({ shopId }) => shopId), ...skins, ...market]);
}

/** Lists the items of the config tables that no player ever had. */
export function reportMissing(lives: readonly Life[]): void {
  const gained = lives.flatMap((life) =>
    [...life.flows.values()].flatMap((items) => [...items].flatMap(([id, flow]) => (flow.gained > 0 ? id : []))),
  );
  const had = new Set([...gained, ...lives.flatMap((life) => [...life.cards])]);
  const sold = new Set(lives.flatMap((life) => [...onSale(life)]));
  const never = rowsOf('cfg_item').filter(({ itemId }) => !had.has(itemId));
  const list = (rows: typeof never): string => {
    const numbers = (wanted: string): number[] => rows.flatMap(({ itemId, name }) => (name === wanted ? itemId : []));
    return [...new Set(rows.map(({ name }) => name))].map((name) => `${fewOf(numbers(name))} ${name}`).join(', ');
  };
  console.log(`\nfor sale, but nobody got\n  ${list(never.filter(({ itemId }) => sold.has(itemId)))}`);
  console.log(`\nnobody ever got\n  ${list(never.filter(({ itemId }) => !sold.has(itemId)))}`);
  for (const [type, { rows }] of DRESS_UP) {
    const offers = lives[0]!.call('vizShop skin', type);
    const worn = lives.flatMap((life) => life.server.run(() => ownedSkins(life.player)));
    const known = [...(typeof offers === 'string' ? [] : offers), ...worn.filter((skin) => skin.type === type)];
    const missing = [...rows].filter(([id]) => Number(id) > 0 && !known.some((skin) => skin.id === Number(id)));
    if (missing.length > 0) console.log(`  ${missing.map(([id, { title }]) => `${id} ${title}`).join(', ')}`);
  }
}
