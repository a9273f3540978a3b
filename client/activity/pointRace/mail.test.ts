import { expect, test, vi } from 'vitest';
import { toast } from '#client/framework/toast/toast-module.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { sendMail } from '../../../server/mail/box.ts';
import { TestActivity } from '../testing.ts';
import { PointRaceWithDrawDialog } from './PointRaceWithDrawDialog.ts';

test('shows all rewards of a mail, and its money flies to the money bar', async () => {
  const game = await TestActivity.prepare();
  const reward = [10_003, 14_006, 14_005, 51, 5, 50].map((id) => ({ id, num: 7 }));
  const mid = game.server((player) => {
    sendMail(player, { title: '通行证奖励', text: '', goods: reward });
    return player.data('mail').last;
  });
  const before = game.owns(50);
  const fly = vi.spyOn(flyCoin2, 'batchShowManorFly');
  const dialog = await game.open(PointRaceWithDrawDialog, { mid, reward, getCb() {} });
  expect(dialog.nd_rewards.numItems).toBe(6);
  await game.tap(dialog.btn_get);
  expect(game.owns(50)).toBe(before + 7);
  expect(fly.mock.calls[0]![0]).toEqual([CoinType.Gold, CoinType.Diamond, CoinType.Coin]);
});

test('asks for the phone number before phone credit is paid', async () => {
  const game = await TestActivity.prepare();
  const claim = vi.spyOn(httpSend, 'getMailReward');
  const said = vi.spyOn(toast, 'show');
  const dialog = await game.open(PointRaceWithDrawDialog, { mid: 1, reward: [{ id: 120, num: 1 }], getCb() {} });
  dialog.edit_phone.string = '1380013800';
  await game.tap(dialog.btn_get);
  expect(claim).not.toHaveBeenCalled();
  expect(said).toHaveBeenCalledWith('电话号码错误');
  dialog.edit_phone.string = '13800138000';
  await game.tap(dialog.btn_get);
  expect(claim).toHaveBeenCalledWith('1', '13800138000');
});
