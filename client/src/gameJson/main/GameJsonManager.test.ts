import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets } from '#engine';
import { storage } from '../../../framework/persist/storage.ts';
import { GameJsonMgr } from './GameJsonManager.ts';

const URL = 'https://settings.test/common';
const { host } = assets;
let answer: string;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  assets.host = {
    density: 1,
    picture: vi.fn(),
    warm: vi.fn(),
    read: async () => new TextEncoder().encode(answer).buffer,
  };
});
afterEach(() => {
  assets.host = host;
  storage.delete('remoteJsonObj');
});

test("loads the settings again at each login, and keeps the previous ones if they can't be read", async () => {
  const chatCfg = (): unknown => GameJsonMgr.gameCommonJson?.getData('chatCfg');
  answer = '<html>';
  expect(await GameJsonMgr.loadRemoteJsonData(URL, 'gameCommonJson')).toBeUndefined();
  answer = '{"chatCfg": {"magcfg": []}}';
  const first = await GameJsonMgr.loadRemoteJsonData(URL, 'gameCommonJson');
  expect([first?.json, chatCfg()]).toEqual([{ chatCfg: { magcfg: [] } }, { magcfg: [] }]);
  expect(storage.get('remoteJsonObj')).toEqual({ [URL]: first?.json });
  answer = '{"chatCfg": 2}';
  await GameJsonMgr.loadRemoteJsonData(URL, 'gameCommonJson');
  expect(chatCfg()).toBe(2);
  answer = '';
  expect((await GameJsonMgr.loadRemoteJsonData(URL, 'gameCommonJson'))?.json).toEqual({ chatCfg: 2 });
});
