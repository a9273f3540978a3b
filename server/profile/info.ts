// The profile that players can see of each other.

import type { WebPayload } from '#protocol/webApi.ts';
import { membershipOf } from '../calls/membership.ts';
import type { Player } from '../player.ts';
import { regularFigures } from '../ranking/index.ts';
import { regularOf } from '../ranking/people.ts';
import { presentTitle } from '../seasons/index.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { titleName } from '../tables/titles.ts';
import { borderOf } from '../wardrobe/worn.ts';

type Info = WebPayload<'VizWx.getInfo'>;

const NO_VIP = { vlevel: -1, end: 0 } as const;

export function infoOf(player: Player): Info {
  const { name, face, sex } = player.data('profile');
  const { beans, coupons } = player.data('purse');
  const { grade, subGrade, star, games } = player.data('career');
  const { wins, bestStreak, springs, doubles, bombs } = player.data('feats');
  const { level } = presentTitle(player);
  return {
    userinfo: {
      uid: player.uid,
      uname: name,
      uface: face,
      usex: sex,
      headDecorate: borderOf(player),
      chip: beans,
      redpacket: coupons,
      grade: [grade, subGrade, star],
      titleLevel: level,
      titleName: titleName(level),
      totalPlay: games,
      winRate: games > 0 ? wins / games : 0,
      topconwin: bestStreak,
      vip: membershipOf(player) as Info['userinfo']['vip'],
    },
    playinfo: { spring: springs, bouns: doubles, boom: bombs, win: wins },
    tool: { boom: 0, slipper: 0, egg: 0, flower: 0 },
  };
}

/** The profile of a bot at the player's table or on the leaderboards. */
export function botInfo(player: Player, uid: number): Info | null {
  const table = matchmakers.get(player.server)?.tableOf(player);
  const persona = table?.state.sitters.find((sitter) => sitter?.uid === uid)?.persona;
  if (persona) {
    const { name, head, sex, purse, level, games } = persona;
    return lifeOf({
      uid,
      name,
      face: head,
      sex,
      frame: 0,
      chip: purse,
      level,
      games,
      grade: 1 + Math.floor(level / 7),
    });
  }
  const { server } = player;
  const regular = regularOf(uid, server.site);
  if (!regular) return null;
  const { chip, grade, titlelevel: level } = regularFigures(server, regular.index);
  return lifeOf({ ...regular, chip, grade, level, games: 400 + (uid % 3000) + 60 * level });
}

interface Bot {
  uid: number;
  name: string;
  face: string;
  sex: number;
  frame: number;
  chip: number;
  level: number;
  grade: number;
  games: number;
}

/** Makes up a career that fits the number of games. */
function lifeOf({ uid, name, face, sex, frame, chip, level, grade, games }: Bot): Info {
  const share = (least: number, most: number, salt: number): number =>
    least + ((most - least) * ((uid * salt) % 997)) / 997;
  const winRate = share(0.38, 0.58, 13);
  const wins = Math.round(games * winRate);
  return {
    userinfo: {
      uid,
      uname: name,
      uface: face,
      usex: sex,
      headDecorate: frame,
      chip,
      redpacket: Math.round(share(0, 400, 17)),
      grade: [grade, grade < 7 ? 1 + (uid % 2) : 0, 1],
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
