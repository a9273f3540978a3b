import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { type FilmNews, plainHost, setHost } from '#engine/host.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { TestFarm } from '../testing.ts';
import { NoviceVideoGuideDialog } from './NoviceVideoGuideDialog.ts';

const PLANT = 1;
const film = {
  texture: null,
  time: 0,
  play: vi.fn(),
  pause: vi.fn(),
  stop: vi.fn(),
  goesOn: () => false,
  close: vi.fn(),
};
let tell: (news: FilmNews) => void;

async function open(channel = game.PFID) {
  const farm = await TestFarm.open();
  const { PFID } = game;
  game.PFID = channel;
  onTestFinished(() => void (game.PFID = PFID));
  setHost({
    ...plainHost(),
    openFilm: (_, hear) => {
      tell = hear;
      return film;
    },
  });
  const closeCallBack = vi.fn();
  void ui.open(NoviceVideoGuideDialog, { videoID: PLANT, isLoop: true, closeCallBack });
  await farm.run(1);
  return { farm, closeCallBack, dialog: ui.get(NoviceVideoGuideDialog)! };
}
beforeEach(() => void vi.clearAllMocks());

test('a lesson repeats its video until the player closes it', async () => {
  const { farm, closeCallBack, dialog } = await open();
  for (const news of ['ready-to-play', 'completed', 'completed'] as const) tell(news);
  expect(film.play).toHaveBeenCalledTimes(3);
  expect([dialog.nd_videoArea.active, dialog.nd_pageArea.active]).toEqual([true, false]);
  farm.stage.tap(dialog.btn_know);
  await farm.run(1);
  expect(closeCallBack).toHaveBeenCalledOnce();
  expect(film.close).toHaveBeenCalledOnce();
});

test.each([
  ['a browser that cannot play the video', ChannelType.WechatGame],
  ['a host whose player would cover the game', ChannelType.QQGame],
])('shows pictures instead of the video in %s', async (_, channel) => {
  const { farm, dialog } = await open(channel);
  if (channel !== ChannelType.QQGame) tell('failed');
  await farm.run(0.1);
  const { nd_videoArea: film, nd_pageArea: pages, lbl_pageNum: number } = dialog;
  expect([film.active, pages.active, number.string]).toEqual([false, true, '1/9']);
});
