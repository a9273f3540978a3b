// What depends on the host app: some dialogs, and gifts for videos.

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game as program } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { share } from '#client/src/framework/sdk/share/share-entry.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import './index.ts';
import { DailyGiftDt } from './dailyGift/DailyGiftData.ts';
import { ForceUpdate } from './forceUpdateTipsDialog/ForceUpdate.ts';
import { KsongQuitDialog } from './ksongQuit/KsongQuitDialog.ts';
import { MeetGiftDialog } from './meetGift/MeetGiftDialog.ts';
import { TestActivity } from './testing.ts';
import { ToQuendaDialog } from './toQuenda/ToQuendaDialog.ts';

let game: TestActivity;
beforeEach(async () => {
  game = await TestActivity.prepare();
});

test('explains the way back to the game page by page, automatically or by tap', async () => {
  const dialog = await game.open(KsongQuitDialog);
  const page = async (seconds: number): Promise<string> => {
    await game.run(seconds);
    return dialog.lbl_pageNum.string;
  };
  game.lobby.stage.tap(dialog.btn_pre);
  const seen = [await page(1), await page(3.5)];
  game.lobby.stage.tap(dialog.btn_next);
  seen.push(await page(1));
  game.lobby.stage.tap(dialog.btn_next);
  seen.push(await page(1));
  expect(seen).toEqual(['1/3', '2/3', '3/3', '1/3']);
});

test.each([
  ['offers the wheels for videos', 734, [5, 19]],
  ['offers no wheels for videos on a host without them', 787, []],
  ['offers no wheels for videos on a web page without them', 789, []],
])('%s', (_, channel, offered) => {
  const { PFID } = apc.game;
  onTestFinished(() => void (apc.game.PFID = PFID));
  apc.game.PFID = channel;
  const forVideos = [5, 19].filter((id) => DailyGiftDt.cfg_btnList.get(id)!.showCondition());
  expect(forVideos).toEqual(offered);
});

test('only a card in a group chat gives the next reward', async () => {
  const said = vi.spyOn(toast, 'show');
  const ask = vi.spyOn(share.ins, 'getGroupEnterInfo').mockImplementation(() => {});
  MeetGiftDialog.getMeetReward({});
  MeetGiftDialog.getMeetReward({ query: { tag: 'invite' }, shareTicket: 'a' });
  MeetGiftDialog.getMeetReward({ query: { tag: 'meetGift' } });
  expect([said.mock.calls, ask.mock.calls.length]).toEqual([[['请从群聊点击分享卡片进入']], 0]);
  MeetGiftDialog.getMeetReward({ query: { tag: 'meetGift', uid: '7' }, shareTicket: 'a' });
  const options = ask.mock.calls[0]![0] as { success: (info: object) => void };
  const claim = vi.spyOn(httpSend, 'meetGiftReward');
  options.success({ encryptedData: 'sealed', iv: '1' });
  expect(claim).toHaveBeenCalledWith(sys.session_key, 'sealed', '1', 'tag=meetGift&uid=7');
});

test('claims the reward for the other game again when the player is back', async () => {
  const go = vi.spyOn(application.ins, 'navigateToMiniProgram');
  const listen = vi.spyOn(application.ins, 'onShow');
  const dialog = await game.open(ToQuendaDialog);
  const caption = () => dialog.btn_to.getChildByName('label')!.label!.string;
  const captions = [caption()];
  await game.tap(dialog.btn_to);
  expect(go).toHaveBeenCalledOnce();
  game.server((player) => (player.data('shares').once.visited = 1));
  listen.mock.calls[0]![0]();
  await game.run(1);
  captions.push(caption());
  expect(captions).toEqual(['马上参与', '领取奖励']);
  const before = game.owns(50);
  await game.tap(dialog.btn_to);
  expect([game.owns(50) - before, dialog.isValid]).toEqual([20_000, false]);
});

test('a forced update can only be refused by leaving the game', async () => {
  const leave = vi.spyOn(program, 'end').mockImplementation(() => {});
  const dialog = await game.open(ForceUpdate, { updateData: { url: '', filesize: 1, force: '1' } });
  dialog.onClickMask();
  await game.run(1);
  expect(dialog.isValid).toBe(true);
  await game.tap(dialog.btn_canel);
  expect(leave).toHaveBeenCalledOnce();
});
