import { expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { sendMail } from '#server/mail/box.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { ManorMailDialog } from './ManorMailDialog.ts';
import { MessageItem } from './MessageItem.ts';

test('opens mail one by one, claims gifts once, and deletes only finished mail', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => {
    sendMail(farm.player, { title: 'a gift', text: '', goods: [{ id: 14003, num: 6 }] });
    sendMail(farm.player, { title: 'news', text: '' });
  });
  const { mail, player } = apc.manor!;
  const fetching = mail.commandMail();
  await farm.run(0.1);
  expect((await fetching).ok).toBe(true);
  void skipManager.skip(SkipID.ManorMailDialog);
  await farm.run(1);
  const box = ui.get(ManorMailDialog)!;
  const titles = (): string[] => mail.mailInfo.map(({ title }) => title);
  const row = (title: string) =>
    box.messageList.content.children.find((one) => one.getComponent(MessageItem)!.lbl_title.string === title)!;
  // The first mail opens at once. The gifts of the other two are unclaimed.
  expect([titles()[0], user.redPointStatus.mail]).toEqual(['news', 2]);
  farm.stage.tap(row('a gift'));
  await farm.run(0.2);
  farm.stage.tap(box.btn_allDel);
  await farm.run(0.2);
  expect(titles()).toEqual(['欢迎来到豆豆村', 'a gift']);

  farm.stage.tap(row('a gift'));
  await farm.run(0.2);
  const { btn_get } = box.mailMessage;
  farm.stage.tap(btn_get);
  farm.stage.tap(btn_get);
  await farm.run(1);
  expect([player!.warehouse.get(14003).count, btn_get.active]).toEqual([6, false]);
  ui.close(ui.get(ManorRewardDialog)!);
  await farm.run(1);
  farm.stage.tap(box.btn_allGet);
  await farm.run(1);
  ui.close(ui.get(ManorRewardDialog)!);
  await farm.run(1);
  expect(user.redPointStatus.mail).toBe(0);
  const show = vi.spyOn(toast, 'show');
  farm.stage.tap(box.btn_allGet);
  farm.stage.tap(box.btn_allDel);
  await farm.run(0.2);
  expect([titles(), box.noMessageTips.active, show.mock.calls]).toEqual([[], true, [['已无可领取奖励']]]);
});

test('removes mail that has expired when the player claims it, and a double tap claims no other', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => sendMail(farm.player, { title: 'a gift', text: '', goods: [{ id: 14003, num: 6 }] }));
  void apc.manor!.mail.open();
  await farm.run(1);
  const { mail } = apc.manor!;
  const box = ui.get(ManorMailDialog)!;
  const { btn_get, messageInfo } = box.mailMessage;
  const keep = (isKept: (id: number) => boolean): void =>
    farm.server.run(() => {
      const data = farm.player.data('mail');
      data.letters = data.letters.filter(({ id }) => isKept(id));
    });
  keep((id) => id !== Number(messageInfo!.id));
  farm.stage.tap(btn_get);
  await farm.run(0.3);
  farm.stage.tap(btn_get);
  await farm.run(1);
  expect([mail.mailInfo.map(({ title }) => title), Boolean(ui.get(ManorRewardDialog))]).toEqual([
    ['欢迎来到豆豆村'],
    false,
  ]);
  keep(() => false);
  farm.stage.tap(btn_get);
  await farm.run(1);
  expect([box.noMessageTips.active, box.nd_message.active, user.redPointStatus.mail]).toEqual([true, false, 0]);
  // New mail appears while the mailbox is open.
  farm.server.run(() => sendMail(farm.player, { title: 'news', text: '' }));
  await farm.run(1);
  expect([mail.mailInfo.map(({ title }) => title), box.nd_message.active]).toEqual([['news'], true]);
});
