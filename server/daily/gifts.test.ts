import { expect, test } from 'vitest';
import { API_SALT, encodeUtils } from '#client/forServer/signatures.ts';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { seeded } from '../random.ts';

const DAY = 86_400_000;
const OVER = '今天的次数已用完，请明天再来';

const arrive = (random = seeded(1)) => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock, random }), 'anna');
  const owns = (item: number): number => guest.server.run(() => countOf(guest.player, item));
  return { clock, guest, owns };
};

test.each([
  ['freeRedPacket reward', 5],
  ['freeGift reward', 10],
  ['bounsLottery reward', 1],
] as const)('%s: allows %d videos a day', (route, limit) => {
  const { clock, guest } = arrive();
  for (let video = 0; video < limit; video++) expect(guest.call(route)).toBeTypeOf('object');
  expect(guest.call(route)).toBe(OVER);
  clock.advance(DAY);
  expect(guest.call(route)).toBeTypeOf('object');
});

test.each([
  [1_000_000_000, 20_000_000],
  [0, 1_000_000],
])('with %d beans the best multiplier wins %d', (beans, recv) => {
  const { guest, owns } = arrive(() => 0.888); // ten times
  guest.server.run(() => (guest.player.data('purse').beans = beans));
  expect(guest.call('bounsLottery reward')).toMatchObject({ id: 12, recv });
  expect(owns(1)).toBe(beans + recv);
});

test('grants each gift of the bar once, and starts the next round when it is full', () => {
  const { guest, owns } = arrive(() => 0.99); // 33 % per video
  const before = owns(50);
  const got = [1, 2, 3, 4].map(() => guest.call('freeGift reward'));
  const beans = (num: number) => [{ tid: 50, num }];
  expect(got).toEqual([
    { reward: beans(50_000), reset: 0 },
    { reward: beans(100_000), reset: 0 },
    { reward: [], reset: 0 },
    { reward: beans(250_000), reset: 1 },
  ]);
  expect(owns(50) - before).toBe(400_000);
  // The full bar is shown once, then the next round begins.
  expect([guest.call('freeGift init'), guest.call('freeGift init')]).toMatchObject([
    { currentRate: 132, reward: [{ status: 2 }, { status: 2 }, { status: 2 }] },
    { currentRate: 0, reward: [{ status: 0 }, { status: 0 }, { status: 0 }] },
  ]);
});

test('pays a winning lucky number once, on the next day', () => {
  const { clock, guest, owns } = arrive(() => 0.05); // second prize
  guest.call('distribute reward');
  expect(guest.call('distribute reward')).toBe('今天已经抽取过幸运号');
  expect(guest.call('distribute rankReward', 2)).toBe('昨日幸运号未中奖');
  clock.advance(DAY);
  expect(guest.call('distribute init')).toMatchObject({ yesterday: { rank: 2, status: 0 }, today: { code: '' } });
  const before = owns(50);
  expect(guest.call('distribute rankReward', 1)).toEqual([{ rtp: 1, num: 1_000_000 }]);
  expect(guest.call('distribute rankReward', 1)).toBe('奖励已领取');
  expect(owns(50) - before).toBe(1_000_000);
});

test('moves the daily offer on with each purchase, and starts over after a gap', () => {
  const { clock, guest } = arrive();
  const { catalogue } = guest.server;
  const states = (): number[] => {
    const offer = guest.call('preference dayInit');
    return typeof offer === 'string' ? [] : offer.data[0]!.list.map(({ status }) => status);
  };
  const buy = (sale: number): boolean =>
    guest.server.run(() => {
      const { refusal, deliver } = catalogue.get(sale)!;
      if (refusal!(guest.player)) return false;
      deliver(guest.player);
      return true;
    });
  expect([states(), buy(4011), buy(4010), buy(4010), states()]).toEqual([[1, 2, 2], false, true, false, [0, 2, 2]]);
  clock.advance(DAY);
  expect([states(), buy(4011)]).toEqual([[0, 1, 2], true]);
  for (let again = 0; again < 2; again++) {
    clock.advance(DAY);
    expect([states(), buy(4012), states()]).toEqual([[0, 0, 1], true, [0, 0, 0]]);
  }
  clock.advance(2 * DAY);
  expect(states()).toEqual([1, 2, 2]);
});

test("accepts a gift code once, and only with the client's proof", () => {
  const { guest, owns } = arrive();
  const before = owns(51);
  const send = (code: string, salt = API_SALT) =>
    guest.call('cdk reward', code, 5, encodeUtils.encodeMD5([guest.uid, code, 5, salt].join('|')));
  expect([send('DOUDOU666', 'guess'), send(''), send('constructor')]).toEqual([
    '请求无效，请重试',
    '请输入兑换码',
    '兑换码不存在',
  ]);
  expect([send(' doudou666'), send('DOUDOU666')]).toEqual([
    [
      { rtp: 50, num: 200_000 },
      { rtp: 51, num: 5 },
    ],
    '该兑换码已使用',
  ]);
  expect(owns(51) - before).toBe(5);
});

/** Opens a copper bag each hour. `open` returns 0 if the bag was ready. */
const fillPurses = (hours: number) => {
  const { clock, guest } = arrive();
  const open = (type: number): number => {
    guest.send('common', 'C2S_DAILY_GIFT_OPEN', { type });
    return guest.last('common', 'S2C_DAILY_GIFT_OPEN')!.errCode;
  };
  for (let hour = 0; hour < hours; hour++) {
    expect(open(1)).toBe(0);
    clock.advance(3_600_000);
    guest.enter();
  }
  return { guest, open };
};

test('counts copper that is opened while silver is ready for the next silver bag', () => {
  const { guest, open } = fillPurses(7);
  const silver = () => {
    guest.send('common', 'C2S_DAILY_GIFT', {});
    return guest.last('common', 'S2C_DAILY_GIFT')!.bagInfoList.find(({ type }) => type === 2);
  };
  expect(silver()).toMatchObject({ state: 1, count: 5 });
  expect([open(2), silver()]).toMatchObject([0, { state: 0, count: 2 }]);
});

test('opens each of two ready silver bags a second time for a video', () => {
  const { open } = fillPurses(10);
  expect([1, 2, 3, 4, 5].map(() => open(2))).toEqual([0, 0, 0, 0, 1]);
});
