// Visits to other farms, and likes for them. A visitor can't change anything.

import { DAY_MS } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { say } from '../messages.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { cardOf, otherPlayer } from './farmers.ts';
import { cropsOf } from './fields.ts';
import { buildingsOf, landOf } from './home.ts';
import { type Farm, farmOf, likesOf, neighbourOf } from './neighbours.ts';
import { dressOf, wearing } from './skins.ts';

declare global {
  interface AccountSections {
    /**
     * `liked`: uids of the farms that the player has liked. `likes`: how many farmers have liked this farm. `waves`: how
     * many others have. `seen`: farms visited on `day`.
     */
    visits: { liked: number[]; likes: number; waves: number; day: number; seen: number[] };
  }
}

/** Likes from farmers of this level on count for the leaderboard. */
const MIN_LEVEL = 5;

interface Sight extends Farm {
  name: string;
  dress: ReturnType<typeof wearing>;
}

/** The farm as it looks now. */
function sightOf({ server }: Player, uid: number): Sight {
  const neighbour = neighbourOf(uid, server.site);
  if (neighbour) {
    return { ...farmOf(neighbour, server.clock.now()), name: neighbour.name, dress: dressOf(neighbour) };
  }
  const owner = server.player(uid);
  return {
    ...owner.data('land'),
    crops: owner.data('crops'),
    name: owner.data('profile').name,
    dress: wearing(owner),
  };
}

/** The farm's likes, including this visitor's. */
function likesFor(player: Player, uid: number): number {
  const neighbour = neighbourOf(uid, player.server.site);
  if (neighbour) return likesOf(neighbour) + (player.data('visits').liked.includes(uid) ? 1 : 0);
  const { likes, waves } = player.server.player(uid).data('visits');
  return likes + waves;
}

function look(player: Player, uid: number) {
  const { server } = player;
  const { manorName, manorLevel, head, sex } = cardOf(server, uid)!;
  const { crops, name, dress, ...land } = sightOf(player, uid);
  return {
    uid,
    plInfo: {
      roleName: name,
      head,
      manorName,
      manorLevel,
      sex,
      LikeNum: likesFor(player, uid),
      LikeState: player.data('visits').liked.includes(uid) ? 1 : 0,
      inUseSkins: dress,
    },
    ...landOf(land),
    farmlandInfo: { pInfo: cropsOf(crops) },
    buildingInfo: buildingsOf(land, server.clock.now()),
  };
}

/** Counts a visit, once a day for each farm. */
function count(player: Player, uid: number): void {
  const visits = ofToday(player, 'visits', { seen: [] });
  if (visits.seen.includes(uid)) return;
  visits.seen.push(uid);
  done(player, Deed.Visit);
}

/** Error codes: 1 the player's own farm, 2 already liked, 3 no such farm. */
function like(player: Player, uid: number, fans: Pace<string>): number {
  const { liked } = player.data('visits');
  if (uid === player.uid) return 1;
  if (liked.includes(uid)) return 2;
  if (!cardOf(player.server, uid)) return 3;
  liked.push(uid);
  const owner = otherPlayer(player.server, uid);
  if (!owner) return 0;
  const way = player.server.isShared && player.from ? `${player.from} ${uid}` : '';
  const counts = levelOf(player) >= MIN_LEVEL && (!way || fans.mayGoOn(way));
  if (counts && way) fans.count(way);
  owner.data('visits')[counts ? 'likes' : 'waves']++;
  return 0;
}

export const visits: Module = (server) => {
  // Anti-cheat: on a shared server only one like per day counts for each farm and IP address, as new accounts reach
  // `MIN_LEVEL` within seconds.
  const fans = new Pace<string>(server.clock, DAY_MS, 0);
  server.keep('visits', () => ({ liked: [], likes: 0, waves: 0, day: 0, seen: [] }));
  server.on('manage_hall_cmd', {
    C2S_GET_PLAYER_MANAGE_INFO(player, { uid }) {
      const errCode = uid === player.uid ? 1 : cardOf(server, uid) ? 0 : 2;
      if (errCode !== 0) return say('manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO', { errCode });
      count(player, uid);
      return say('manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO', { manageInfo: look(player, uid) });
    },
    C2S_PLAYER_LIKE_OPERATION(player, { uid }) {
      const errCode = like(player, uid, fans);
      const likeNum = errCode === 0 ? likesFor(player, uid) : 0;
      return say('manage_hall_cmd', 'S2C_PLAYER_LIKE_RESULT', { errCode, likeNum });
    },
  });
};
