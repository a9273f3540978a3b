// What players can look up of each other.
import type { WebPayload } from '../../client/protocol/webApi.ts';
import type { Player } from '../player.ts';
import { wornBy } from '../wardrobe/worn.ts';
import { matchmakers } from '../tables/matching.ts';
import type { Persona } from '../tables/persona.ts';
import { titleName } from '../tables/titles.ts';

type Info = WebPayload<'VizWx.getInfo'>;

const NO_VIP = { vlevel: -1, end: 0 } as const;
const BORDER = 1;

export function infoOf(player: Player): Info {
  const { name, face, sex } = player.data('profile');
  const { beans, coupons } = player.data('purse');
  const { grade, subGrade, star, games } = player.data('career');
  const { wins, bestStreak, springs, doubles, bombs } = player.data('feats');
  const { level } = player.data('title');
  return {
    userinfo: {
      uid: player.uid,
      uname: name,
      uface: face,
      usex: sex,
      headDecorate: wornBy(player).find(({ type }) => type === BORDER)?.skinId ?? 0,
      chip: beans,
      redpacket: coupons,
      grade: [grade, subGrade, star],
      titleLevel: level,
      titleName: titleName(level),
      totalPlay: games,
      winRate: games > 0 ? wins / games : 0,
      topconwin: bestStreak,
      vip: NO_VIP,
    },
    playinfo: { spring: springs, bouns: doubles, boom: bombs, win: wins },
    tool: { boom: 0, slipper: 0, egg: 0, flower: 0 },
  };
}

/** Somebody from the company at the asker's table. */
export function companion(player: Player, uid: number): Info | null {
  const table = matchmakers.get(player.server)?.tableOf(player);
  const persona = table?.state.sitters.find((sitter) => sitter?.uid === uid)?.persona;
  return persona ? lifeOf(persona) : null;
}

/** A career that fits the games that the persona has played. */
function lifeOf({ uid, name, head, sex, purse, level, games }: Persona): Info {
  const share = (least: number, most: number, salt: number): number =>
    least + ((most - least) * ((uid * salt) % 997)) / 997;
  const winRate = share(0.38, 0.58, 13);
  const wins = Math.round(games * winRate);
  const grade = 1 + Math.min(5, Math.floor(level / 7));
  return {
    userinfo: {
      uid,
      uname: name,
      uface: head,
      usex: sex,
      headDecorate: 0,
      chip: purse,
      redpacket: Math.round(share(0, 400, 17)),
      grade: [grade, 1 + (uid % 2), 1],
      titleLevel: level,
      titleName: titleName(level),
      totalPlay: games,
      winRate,
      topconwin: Math.round(share(3, 12, 19)),
      vip: NO_VIP,
    },
    playinfo: {
      spring: Math.round(wins * share(0.03, 0.08, 23)),
      bouns: Math.round(games * share(0.2, 0.5, 29)),
      boom: Math.round(games * share(0.15, 0.35, 31)),
      win: wins,
    },
    tool: { boom: 0, slipper: 0, egg: 0, flower: 0 },
  };
}
