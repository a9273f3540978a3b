// Registers the parts of the farm, one file each.

import type { Module } from '../server.ts';
import { achievements } from './achievements.ts';
import { animals } from './animals.ts';
import { buildings } from './buildings.ts';
import { factories } from './factories.ts';
import { fields } from './fields.ts';
import { friends } from './friends.ts';
import { helping } from './helping.ts';
import { home } from './home.ts';
import { income } from './income.ts';
import { knowledge } from './knowledge.ts';
import { land } from './land.ts';
import { ledger } from './ledger.ts';
import { lucky } from './lucky.ts';
import { market } from './market.ts';
import { news } from './news.ts';
import { pass } from './pass.ts';
import { rankings } from './rankings.ts';
import { role } from './role.ts';
import { sevenDay } from './sevenDay.ts';
import { skins } from './skins.ts';
import { speedUps } from './speedUps.ts';
import { station } from './station.ts';
import { tasks } from './tasks.ts';
import { titles } from './titles.ts';
import { visits } from './visits.ts';
import { warehouse } from './warehouse.ts';

const PARTS: readonly Module[] = [
  ledger,
  role,
  knowledge,
  land,
  home,
  speedUps,
  buildings,
  fields,
  factories,
  animals,
  income,
  warehouse,
  market,
  lucky,
  skins,
  station,
  tasks,
  achievements,
  titles,
  sevenDay,
  pass,
  friends,
  helping,
  visits,
  rankings,
  news,
];

const farm: Module = (server) => {
  for (const join of PARTS) join(server);
};
export default farm;
