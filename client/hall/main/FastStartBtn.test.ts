import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { Label, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { TestLobby } from '../testing.ts';
import { FastStartBtn } from './FastStartBtn.ts';

let lobby: TestLobby;
let button: FastStartBtn;
beforeEach(async () => {
  lobby = await TestLobby.prepare();
  const node = new Node('start');
  node.setSize(100, 100);
  const label = new Node('btn_txt');
  label.addComponent(Label);
  node.addChild(label);
  lobby.stage.canvas.addChild(node);
  button = node.addComponent(FastStartBtn);
  user.quickInfo = [
    { gType: 12, baseScore: 600 },
    { gType: 43, baseScore: 2000 },
  ] as typeof apc.user.quickInfo;
  cloudMgr.setting.isEyMode = '0';
  cloudMgr.setting.lastGameType.gt = 43;
  onTestFinished(() => void (SwitchControl.powerShow = 0));
});

interface Case {
  pattern: number;
  isFresh?: boolean;
  last?: number;
  isStamina?: boolean;
}

test.each<[name: string, Case, caption: string, request: object | null]>([
  ['the recommended room', { pattern: 1 }, '经典/600', { gameType: 0, isFast: true }],
  ['of another mode', { pattern: 4 }, '天地癞子/2000', { gameType: 4, isFast: true }],
  ['no recommendation', { pattern: 5 }, '经典/3000', { gameType: 0, isFast: true }],
  ['the last game', { pattern: 1, isFresh: false }, '天地癞子/2000', { gameType: 4, isFast: true }],
  ['a ranked match', { pattern: 1, isFresh: false, last: 1 }, '排位赛', { gameType: 1, isFast: false }],
  ['the stamina challenge', { pattern: 1, isStamina: true }, '体力 底注: 600', null],
])('%s: the caption names what a tap starts', async (_, set, caption, request) => {
  const { pattern, isFresh = true, last = 43, isStamina = false } = set;
  ModData.nowSelectPattern = pattern;
  cloudMgr.setting.lastGameType.gt = last;
  if (isStamina) {
    cloudMgr.setting.isEyMode = '1';
    SwitchControl.powerShow = 1;
  }
  button.setBtntxt(isFresh);
  expect(button.btn_txt.string).toBe(caption);
  const asked = vi.fn();
  events.on('PREPARE_TO_ROOM', asked);
  lobby.stage.tap(button.node);
  await lobby.run(0.5);
  events.off('PREPARE_TO_ROOM', asked);
  expect(asked.mock.calls).toEqual(request ? [[request]] : []);
});
