import { expect, test, vi } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestLobby } from '#client/hall/testing.ts';
import { LineService } from '#client/src/common/lineService/OnLineService.ts';
import { links } from '#client/src/net/websocket/openLink.ts';
import { memoryLink } from '../../../server/memoryLink.ts';
import { desks } from '../../../server/service/index.ts';
import { OnLineServiceDialog } from './OnLineServiceDialog.ts';

test('sends chat messages to the customer service once it is connected', async () => {
  const lobby = await TestLobby.prepare();
  const desk = desks.get(lobby.room.net.server)!;
  let isDown = true;
  let lines = 0;
  let deadLines = 0;
  vi.spyOn(links, 'open').mockImplementation((url) => {
    const { searchParams: query } = new URL(url);
    const line = lines++;
    const [client, end] = memoryLink((deliver) => setTimeout(() => line < deadLines || deliver(), 0));
    if (isDown) end.close();
    else desk.connect(end, Number(query.get('uid')), query.get('ckey')!);
    return client;
  });
  void ui.open(OnLineServiceDialog);
  await lobby.run(1);
  const dialog = ui.get(OnLineServiceDialog)!;
  const write = (text: string): void => {
    dialog.eb_input.string = text;
    lobby.stage.tap(dialog.btn_send);
  };
  write('你好');
  await lobby.run(0.3);
  expect([dialog.eb_input.string, lobby.stage.texts()]).toEqual([
    '你好',
    expect.arrayContaining(['客服连接中，请稍后再发送']),
  ]);

  isDown = false;
  await lobby.run(4);
  dialog.eb_input.submit();
  expect(dialog.eb_input.string).toBe('');
  await lobby.run(2);
  const said = () => LineService.getServiceData().map(({ system, con }) => [system, con]);
  expect(said()).toEqual([
    [0, '你好'],
    [1, expect.stringContaining('客服在的')],
  ]);

  // Opening the chat again shows the messages so far, and a reply that has arrived meanwhile.
  ui.closeAllDialog();
  await lobby.run(0.5);
  LineService.say('谢谢');
  await lobby.run(2);
  expect(LineService.haveUnreadMassage).toBe(true);
  void ui.open(OnLineServiceDialog);
  await lobby.run(1);
  expect(said()).toHaveLength(4);
  expect(lobby.stage.texts()).toContain('不客气，祝您游戏愉快！');

  // The connection is dead, but hasn't reported that it closed.
  deadLines = lines;
  LineService.say('还在吗');
  await lobby.run(40);
  expect(said().slice(4)).toEqual([
    [0, '还在吗'],
    [1, expect.any(String)],
  ]);
});
