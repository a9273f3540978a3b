import { expect, test } from 'vitest';
import { AccountsDatabase } from '../database.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const [GOLD, BEAUTY, GENDER_CARD] = [10_003, 10_005, 1001];
const [PLAIN_HOUSE, RED_HOUSE, BEACH_HOUSE, TITLE_SHIRT] = [10_001, 31_002, 31_031, 21_102];

/** Opens a server with a male farmer. */
function open(database = new AccountsDatabase()) {
  const server = openServer({ database });
  const guest = new Guest(server, 'adam');
  server.run(() => {
    guest.player.data('profile').sex = 1;
    guest.player.data('farm').sex = 0;
  });
  return {
    guest,
    give: (id: number, num = 1) => server.run(() => award(guest.player, [{ id, num }])),
    has: (id: number) => server.run(() => countOf(guest.player, id)),
    look(sType: number) {
      guest.send('manage_hall_cmd', 'C2S_GET_SKIN_INFO', { sType });
      return guest.last('manage_hall_cmd', 'S2C_RET_SKIN_INFO')!.skinInfo!;
    },
    buy(aType: number, skinId: number) {
      guest.send('manage_hall_cmd', 'C2S_UNLOCK_SKIN', { aType, skinId });
      return guest.last('manage_hall_cmd', 'S2C_UNLOCK_SKIN')!.errCode;
    },
    wear(skinId: number) {
      guest.send('manage_hall_cmd', 'C2S_SET_SKIN', { skinId });
      return guest.last('manage_hall_cmd', 'S2C_SET_SKIN')!.errCode;
    },
  };
}

const worn = ({ inUseSkins }: { inUseSkins: readonly { skinId: number }[] }) => inUseSkins.map(({ skinId }) => skinId);

test('sells a skin once, puts it on, shows it to visitors, and keeps it after a restart', () => {
  const database = new AccountsDatabase();
  const { give, has, look, buy, wear, guest } = open(database);
  expect([worn(look(2)), worn(look(1))]).toEqual([[PLAIN_HOUSE, 32_001, 33_001, 34_001], [21_101]]);
  expect([wear(BEACH_HOUSE), buy(2, BEACH_HOUSE)]).toEqual([2, 4]);
  give(GOLD, 100);
  expect([buy(2, BEACH_HOUSE), buy(2, BEACH_HOUSE), has(GOLD), has(BEAUTY)]).toEqual([0, 3, 40, 100]);
  expect([wear(BEACH_HOUSE), worn(look(2))[0]]).toEqual([0, BEACH_HOUSE]);

  guest.player.server.run(() => (guest.player.data('farm').name = 'a farm'));
  const visitor = new Guest(guest.player.server, 'ben');
  visitor.send('manage_hall_cmd', 'C2S_GET_PLAYER_MANAGE_INFO', { uid: guest.player.uid });
  const { manageInfo } = visitor.last('manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO')!;
  expect(worn(manageInfo!.plInfo!)).toContain(BEACH_HOUSE);

  expect(worn(open(database).look(2))[0]).toBe(BEACH_HOUSE);
});

test.each([
  ['an unknown skin', 2, 99, 2],
  ['clothes as a house', 2, 21_132, 2],
  ['a kind that does not exist', 7, BEACH_HOUSE, 1],
  ['a skin that only a title brings', 2, RED_HOUSE, 3],
  ['clothes of the other gender', 1, 21_232, 3],
])('refuses to sell %s', (_, type, id, code) => {
  const { give, buy, has } = open();
  give(GOLD, 1000);
  expect([buy(type, id), has(GOLD)]).toEqual([code, 1000]);
});

test("changes the clothes with the player's gender, including bought ones", () => {
  const { give, look, wear, buy, guest } = open();
  const change = (sex: number): number => {
    give(GENDER_CARD);
    guest.send('common', 'C2S_CHANGE_SEX', { sex });
    return guest.last('manage_hall_cmd', 'S2C_PUSH_UPDATE_SKIN')!.skinInfo!.skinId;
  };
  expect([change(1), worn(look(1)), wear(21_101)]).toEqual([21_201, [21_201], 2]);
  give(GOLD, 1000);
  expect([buy(1, 21_232), wear(21_232), change(0), worn(look(1))]).toEqual([0, 0, 21_132, [21_132]]);
  expect([look(1).canBuySkins, buy(1, 21_132)]).toEqual([[21_133], 3]);
});

test("grants a title's clothes with its courtyard", () => {
  const { give, wear } = open();
  expect(wear(TITLE_SHIRT)).toBe(2);
  give(RED_HOUSE);
  expect([wear(TITLE_SHIRT), wear(21_103)]).toEqual([0, 2]);
});
