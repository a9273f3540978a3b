import { beforeEach, expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { audioSwitch } from '#client/framework/audio/audio-index.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestLobby } from '../testing.ts';
import { SettingDialog } from './SettingDialog.ts';

let lobby: TestLobby;
beforeEach(async () => {
  lobby = await TestLobby.prepare();
});

async function open(): Promise<SettingDialog> {
  const opening = ui.open(SettingDialog);
  await lobby.run(0.5);
  return (await opening)!;
}

test('remembers the last settings', async () => {
  let dialog = await open();
  const states = () => [dialog.nd_musicToggle.isChecked, dialog.nd_audioToggle.isChecked];
  expect(states()).toEqual([true, true]);
  lobby.stage.tap(dialog.nd_audioToggle);
  await lobby.run(0.2);
  expect(audioSwitch.getAudioIsOpen).toBe(false);
  expect(dialog.nd_audioToggle.node.getChildByName('toggleBtn')!.x).toBe(-36);
  lobby.stage.tap(dialog.comp_sexToggle[1]!);
  expect([user.usex, storage.get('sexStorage')]).toEqual([0, '0']);
  lobby.stage.tap(dialog.btn_close);
  await lobby.run(0.2);
  dialog = await open();
  expect(states()).toEqual([true, false]);
  expect(dialog.comp_sexToggle.map(({ isChecked }) => isChecked)).toEqual([false, true]);
  lobby.stage.tap(dialog.nd_audioToggle);
  await lobby.run(0.2);
  expect(audioSwitch.getAudioIsOpen).toBe(true);
});

test('opens the agreements within the dialog, with a way back', async () => {
  const show = vi.spyOn(toast, 'show');
  const dialog = await open();
  lobby.stage.tap(dialog.btn_policy);
  await lobby.run(0.2);
  expect([dialog.title.string, dialog.nd_settingPage.active]).toEqual(['隐私政策', false]);
  lobby.stage.tap(dialog.btn_sure);
  await lobby.run(0.2);
  expect([dialog.title.string, dialog.nd_settingPage.active]).toEqual(['设 置', true]);
  lobby.stage.tap(dialog.btn_deleteAccount);
  expect(show).toHaveBeenCalledWith('请联系在线客服');
});
