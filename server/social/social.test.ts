import { expect, test } from 'vitest';
import { redPacketProof } from '#client/forServer/signatures.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

test('rewards the inviter once, after three hands of the new player', () => {
  const server = openServer();
  const [anna, ben] = [new Guest(server, 'anna'), new Guest(server, 'ben')];
  for (const inviter of [ben.uid, anna.uid, anna.uid, 5]) ben.call('dayInvite newHelp', inviter, '');
  const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 1000 };
  for (const [games, invitecount] of [
    [2, 0],
    [3, 1],
    [4, 1],
  ]) {
    server.run(() => Object.assign(ben.player.data('career'), { games }));
    server.run(() => server.happened.tell('played', ben.player, game));
    expect(anna.call('vizInviteFriend init')).toMatchObject({ invitecount, exchangeTimes: invitecount });
  }
  expect(anna.call('vizInviteFriend reward', 51, 2)).toBe('兑换次数不足');
  expect(anna.call('vizInviteFriend reward', 51, 1)).toEqual({ tid: 51, num: 5 });
  expect(anna.call('vizInviteFriend reward', 51, 1)).toBe('兑换次数不足');
  expect(anna.call('vizInviteFriend logs', 1, 50)).toMatchObject({ list: [{ uname: 'ben' }] });
});

test('opens a red packet once, and only after a share', () => {
  const guest = new Guest(openServer(), 'anna');
  expect(guest.call('shareRedPacket reward', redPacketProof(guest.player.uid))).toBe('请先完成任务');
  guest.call('shareRedPacket setStatus', '', '');
  expect(guest.call('shareRedPacket reward', redPacketProof(guest.player.uid))).toHaveProperty('chip');
  guest.call('shareRedPacket setStatus', '', '');
  expect(guest.call('shareRedPacket reward', redPacketProof(guest.player.uid))).toBe('奖励已领取');
});

test('pays once for following the game, however its number is written', () => {
  const guest = new Guest(openServer());
  const answers = ['1', '01', '1.0', ' 1'].map((kind) => guest.call('welfare welfareReward', kind));
  expect(answers).toEqual([[{ rtp: 1, tid: 0, num: 10_000 }], '奖励已领取', '奖励已领取', '奖励已领取']);
});
