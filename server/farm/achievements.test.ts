import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { award } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Deed, done } from './deeds.ts';

const STEP = 1;
const STAGE = 2;
const FIVE_LEVELS = 1;
const FIFTY_PLANTED = 27;

function open() {
  const server = openServer({ clock: new SteppedClock() });
  const guest = new Guest(server);
  const hall = () => {
    guest.send('manage_task_cmd', 'C2S_ACHIEVEMENT_INFO', {});
    return guest.last('manage_task_cmd', 'S2C_ACHIEVEMENT_INFO')!;
  };
  return {
    server,
    guest,
    hall,
    valueOf: (aid: number) => hall().achievementList.find((one) => one.aid === aid)?.nowVal,
    claim(aType: number, aid: number) {
      guest.send('manage_task_cmd', 'C2S_FINSH_ACHIEVEMENT', { aType, aid });
      return guest.last('manage_task_cmd', 'S2S_FINSH_ACHIEVEMENT')!;
    },
    did: (deed: Deed, thing = 0, count = 1) => server.run(() => done(guest.player, deed, thing, count)),
    news: () => guest.last('manage_task_cmd', 'PUSH_ACHIEVEMENT_COUNT_VAL'),
  };
}

test('reports a completed step once, grants it once, and opens the next one', () => {
  const { guest, hall, valueOf, claim, did, news } = open();
  const aid = hall().achievementList.find(({ aid: id }) => id >= FIFTY_PLANTED - 4 && id <= FIFTY_PLANTED)!.aid;
  did(Deed.Plant, 11_001, 49);
  expect(claim(STEP, aid)).toMatchObject({ errCode: 2 });
  expect(news()).toMatchObject({ achievementList: [{ aid, nowVal: 49 }], reachAchievement: [] });
  did(Deed.Plant, 11_002);
  expect(news()!.reachAchievement).toEqual([aid]);
  did(Deed.Plant, 11_002);
  expect(news()!.reachAchievement).toEqual([]);
  expect(claim(STEP, aid)).toMatchObject({ errCode: 0, addStar: 1, newInfo: { aid: aid + 1, nowVal: 51 } });
  expect(claim(STEP, aid)).toMatchObject({ errCode: 1, reward: [] });
  expect(claim(STEP, aid + 2)).toMatchObject({ errCode: 2 });
  expect(hall()).toMatchObject({ starInfo: { nowStar: 1, obtainedId: [] }, obtainedId: [aid] });
  expect([valueOf(aid), valueOf(aid + 1), valueOf(aid + 2)]).toEqual([51, 51, undefined]);
  expect(guest.last('manage', 'S2C_ITEMS_INFO')).toBeDefined();
});

test('counts levels and hands from before the achievements', () => {
  const { server, guest, hall, claim } = open();
  server.run(() => {
    guest.player.data('farm').exp = 5000;
    guest.player.data('career').games = 30;
  });
  expect(claim(STEP, FIVE_LEVELS)).toMatchObject({ errCode: 0 });
  expect(hall().achievementList.some(({ nowVal }) => nowVal === 30)).toBe(true);
});

test('counts gained and spent money of each kind separately', () => {
  const { server, guest, news } = open();
  const { player } = guest;
  server.run(() => award(player, [{ id: 10_000, num: 600 }]));
  expect(news()).toMatchObject({ achievementList: [{ nowVal: 600 }], reachAchievement: [expect.any(Number)] });
  server.run(() => done(player, Deed.Spend, 5, 7));
  server.run(() => done(player, Deed.Spend, 10_003, 9));
  expect(news()!.achievementList).toMatchObject([{ nowVal: 9 }]);
});

test('opens the stages one after another by the number of stars', () => {
  const { server, guest, hall, claim } = open();
  expect(claim(STAGE, 1)).toMatchObject({ errCode: 2 });
  // The steps for spending both currencies and for hands of all games.
  const games = Array.from({ length: 61 }, (_, i) => 130 + i);
  server.run(() => (guest.player.data('achievements').claimed = games));
  expect(hall().starInfo!.nowStar).toBeGreaterThan(100);
  expect(claim(STAGE, 2)).toMatchObject({ errCode: 2 });
  expect(claim(STAGE, 1)).toMatchObject({ errCode: 0, addStar: 0 });
  expect(claim(STAGE, 1)).toMatchObject({ errCode: 1 });
  expect(claim(STAGE, 2).errCode).toBe(0);
  expect(hall().starInfo!.obtainedId).toEqual([1, 2]);
});
