import { expect, test, vi } from 'vitest';
import { Label, type Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { RoomInterActive } from '#client/room/newMain/interActive/RoomInterActive.ts';
import { RoomOutPokerLayer } from '#client/room/newMain/layer_poker/RoomOutPokerLayer.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { file } from '#client/src/framework/sdk/file/file-entry.ts';
import { voice } from '#client/src/framework/sdk/voice/voice-entry.ts';
import { GameJsonMgr } from '#client/src/gameJson/main/GameJsonManager.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { touches } from '#engine/touch.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { model } from '../tableinfo/RData.ts';
import { TestTable } from '../testing.ts';
import { ChatExpreItem } from './ChatExpreItem.ts';
import { ChatMsgItem } from './ChatMsgItem.ts';
import { ChatPanel } from './ChatPanel.ts';
import { roomChatDataCfg } from './ChatTextConfig.ts';
import { PushToTalk } from './PushToTalk.ts';

class Talk extends TestTable {
  get panel(): Node {
    return this.node.getComponentInChildren(ChatPanel)!.node;
  }

  /** Texts of the chat bubbles, by view seat. */
  get bubbles(): string[] {
    return roomClassics.helper.bubble.view!.comp_bubbleChatItem.map(({ node }) =>
      node.active ? node.getComponentInChildren(Label)!.string : '',
    );
  }

  get flying(): number {
    return this.node.getComponentInChildren(RoomInterActive)!.node.children.length;
  }

  async open(knowsHint = true): Promise<void> {
    cloudMgr.setting.chatTips = knowsHint ? 1 : 0;
    this.panel.active = true;
    await this.run(0.2);
  }
}

test('sends one phrase in three seconds, and shows it as long as it takes to say', async () => {
  const table = await Talk.open();
  await table.until('S2C_START_GAME');
  await table.open(false);
  const hint = table.panel.getComponent(ChatPanel)!;
  table.stage.tap(hint.nd_hint);
  expect([table.panel.active, cloudMgr.setting.chatTips]).toEqual([true, 1]);
  cloudMgr.setting.chatTips = 0;
  hint.nd_tipsBubble.active = true;
  const [first, , third] = table.panel.getComponentsInChildren(ChatMsgItem);
  table.stage.tap(first!.node);
  await table.run(0.6);
  expect([table.panel.active, table.bubbles[0]]).toEqual([false, '大家好，很高兴见到各位!']);
  expect(cloudMgr.setting.chatTips).toBe(1);
  await table.open();
  table.stage.tap(third!.node);
  await table.run(1);
  expect(table.bubbles[0]).toBe('大家好，很高兴见到各位!');
  await table.run(1.3);
  expect(table.bubbles[0]).toBe('');
  await table.open();
  table.stage.tap(third!.node);
  await table.run(0.6);
  expect(table.bubbles[0]).toBe('快点吧，等得我花儿都谢了');
});

test('keeps the chat bubble of the opposite player off the cards just played', async () => {
  const table = await Talk.open(50);
  const cards = table.node.getComponentInChildren(RoomOutPokerLayer)!;
  const across = cards.runOtherArr.find(({ seatIndex }) => seatIndex === 2)!.node;
  while (across.children.length === 0) await table.until('S2C_CARDS_OUT');
  const { uid } = model.Seat[2]!.userInfo;
  const msg = { type: ChatKind.Phrase, text: '搏一搏，单车变摩托', index: 6 };
  table.room.table.tellAll('nuvocom', 'S2C_CHAT', { type: 2, msg, srcUid: uid });
  await table.run(0.5);
  const { node } = roomClassics.helper.bubble.view!.comp_bubbleChatItem[2]!.lbl_chatText;
  const tops = across.children.map((card) => card.getBoundingBoxToWorld()).map(({ y, height }) => y + height);
  expect(table.bubbles[2]).toBe(msg.text);
  expect(node.getBoundingBoxToWorld().y).toBeGreaterThan(Math.max(...tops));
});

test('charges beans for a thrown egg, and throws ten eggs in a volley', async () => {
  const table = await Talk.open();
  await table.until('S2C_SOMEONE_MATCH');
  const { uid } = model.Seat.findLast(({ userInfo }) => userInfo.uid !== 0)!.userInfo;
  const beans = user.updateNewRich.coin;
  const cast = (index: number) => socketSend.chat(2, { type: 4, text: '', count: 1, index }, user.uid!, uid);
  void cast(1);
  await table.run(0.3);
  expect([table.flying, Number(beans) - Number(user.updateNewRich.coin)]).toEqual([1, table.room.table.room.bet]);
  // The other player may throw something back.
  await table.run(6);
  expect(table.flying).toBe(0);
  void cast(8);
  let most = 0;
  for (let i = 0; i < 10; i++) {
    await table.run(0.05);
    most = Math.max(most, table.flying);
  }
  expect(most).toBeGreaterThan(5);
});

test.each([
  ['no card of the first hero', 400100, 0, { locked: true, paid: false }],
  ['no card of another hero', 400200, 0, { locked: false, paid: true }],
  ['a permanent card', 400200, -1, { locked: false, paid: false }],
  ['an expired card', 400300, 1, { locked: false, paid: true }],
])('locks or prices expressions: %s', async (_, cid, endTime, { locked, paid }) => {
  const table = await Talk.open();
  await table.open();
  table.panel.getComponent(ChatPanel)!.onTab(null as never, '1');
  await table.run(0.1);
  const cell = table.panel.getComponentInChildren(ChatExpreItem)!;
  cell.initItemData({ cid, index: 1, startTime: 0, endTime });
  expect([cell.node_tip.active, cell.nd_diamondArea.active]).toEqual([locked, paid]);
  const chat = vi.spyOn(socketSend, 'chat').mockResolvedValue(null);
  table.stage.tap(cell.node);
  expect(chat).toHaveBeenCalledTimes(locked ? 0 : 1);
});

test('replaces the built-in phrases only with a valid list', async () => {
  ConfigMgr.serverCfg.cfgNew = 'http://settings';
  const answer = vi.spyOn(GameJsonMgr, 'loadRemoteJsonData').mockResolvedValue(undefined);
  const own = roomChatDataCfg.getCfg();
  const told = vi.fn();
  events.on('UPDATE_CHATINFO', told, own);
  answer.mockResolvedValue({ json: { chatCfg: { magcfg: 'x' } } } as never);
  await roomChatDataCfg.loadRemoteJson();
  expect([roomChatDataCfg.getCfg(), told.mock.calls.length]).toEqual([own, 0]);
  const magcfg = [{ text: '早', audioUrl: { man: '', woMan: '' }, duration: 1 }];
  answer.mockResolvedValue({ json: { chatCfg: { magcfg } } } as never);
  await roomChatDataCfg.loadRemoteJson();
  expect([roomChatDataCfg.getCfg(), told.mock.calls.length]).toEqual([magcfg, 1]);
  events.offThisArg(own);
});

test('records a voice message while the button is held, and drops it when the finger slides up', async () => {
  const table = await Talk.open();
  await table.until('S2C_START_GAME');
  Object.assign(model, { gametype: 100 });
  model.readRoomObj.voiceSpeaker = 1;
  vi.spyOn(table.room.table, 'hasVoices', 'get').mockReturnValue(true);
  Object.assign(voice.ins, { canRecord: true });
  const heard: { start?: () => void; stop?: (clip: { tempFilePath: string; duration: number }) => void } = {};
  vi.spyOn(voice.ins, 'onStartRecord').mockImplementation((listener) => void (heard.start = listener));
  vi.spyOn(voice.ins, 'onStopRecord').mockImplementation((listener) => void (heard.stop = listener));
  vi.spyOn(voice.ins, 'startRecord').mockImplementation(() => heard.start!());
  vi.spyOn(voice.ins, 'stopRecord').mockImplementation(() => heard.stop!({ tempFilePath: 'clip', duration: 1500 }));
  vi.spyOn(file.ins, 'uploadFile').mockResolvedValue('{"data":{"url":"http://127.0.0.1:5173/clip.mp3"}}');
  const play = vi.spyOn(voice.ins, 'playRecord').mockImplementation(() => {});
  const said = vi.spyOn(toast, 'show');
  const now = vi.spyOn(performance, 'now');
  await table.open();
  const { btn_microphone, bg_talking_node } = table.panel.getComponentInChildren(PushToTalk)!;
  /** Holds the button for `ms` milliseconds, five seconds after the last recording. */
  let time = 5_000_000;
  const hold = async (ms: number, up = 0): Promise<boolean> => {
    now.mockReturnValue((time += 5000));
    const { x, y } = btn_microphone.toWorld();
    touches.down(0, { x, y });
    const isRecording = bg_talking_node.active;
    now.mockReturnValue((time += ms));
    if (up) touches.move(0, { x, y: y + up });
    touches.up(0, { x, y: y + up });
    await table.run(0.5);
    return isRecording;
  };
  expect(await hold(1500, 120)).toBe(true);
  await hold(500);
  expect([said.mock.calls, play.mock.calls.length]).toEqual([[['说的太短啦，请按住1秒以上']], 0]);
  await hold(1000);
  expect(play.mock.calls.map(([url]) => url)).toEqual(['http://127.0.0.1:5173/clip.mp3']);
  expect(table.bubbles[0]).toContain('2″');
  // A text phrase between two voice messages delays neither.
  await table.run(0.3);
  await hold(1000);
  await table.run(0.3);
  void socketSend.chat(2, { type: 1, text: '', index: 0 }, user.uid!);
  await table.run(5);
  expect(play).toHaveBeenCalledTimes(2);
});
