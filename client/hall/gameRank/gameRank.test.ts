import { expect, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { give } from '../../../server/purse.ts';
import { TestLobby } from '../testing.ts';
import { TitleQuery } from '../titleRules/TitleQuery.ts';
import { TitleRulesDialog } from '../titleRules/TitleRulesDialog.ts';
import { GameRankCrl } from './main/GameRankCrl.ts';
import { GameRankDataCrl } from './main/GameRankData.ts';
import { GameRankItem } from './main/GameRankItem.ts';
import { NewRankView } from './main/NewRankView.ts';

async function openRanks(): Promise<{ lobby: TestLobby; view: InstanceType<NonNullable<typeof apc.NewRankView>> }> {
  const lobby = await TestLobby.prepare();
  const { net, uid } = lobby.room;
  net.server.run(() => give(net.server.player(uid), { beans: 200_000_000 }));
  const { bottom } = await lobby.open();
  lobby.stage.tap(bottom.btn_rank);
  await lobby.run(1);
  return { lobby, view: ui.get(NewRankView)! };
}

test('opens on titles, switches by tab, and loads more at the end of a list', async () => {
  const { lobby, view } = await openRanks();
  expect([game.SCENE, view.tabs.filter(({ active }) => active).length]).toEqual([6, 3]);
  expect(GameRankDataCrl.titleList).toHaveLength(20);
  expect(view.nd_selfInfo.txt_notInRank!.active).toBe(true);

  lobby.stage.tap(view.tabs[1]!);
  await lobby.run(0.5);
  const { rank } = GameRankDataCrl.rankDtCache.myRank;
  expect(rank).toBeGreaterThan(0);
  expect(view.nd_selfInfo.rankNum).toBe(rank);
  expect(view.btn_rules.active).toBe(false);
  const [first] = view.comp_List.content.children.map((row) => row.getComponent(GameRankItem)!);
  expect([first!.rankNum, first!.IsSelect]).toEqual([1, true]);

  view.comp_List.scrollTo(19, -1);
  view.comp_List.node.emit('scroll-to-bottom');
  await lobby.run(0.5);
  expect(view.comp_List.numItems).toBe(40);

  lobby.stage.tap(view.btn_arrow);
  await lobby.run(0.5);
  expect([ui.get(NewRankView), game.SCENE]).toEqual([null, 0]);
});

test('requests a lost page again', async () => {
  const { lobby } = await openRanks();
  const { net } = lobby.room;
  const wordRank = vi.spyOn(httpSend, 'wordRank');
  wordRank.mockResolvedValueOnce({ code: 404, dt: {} } as never);
  expect(await net.wait(GameRankDataCrl.updateRankData(3, 2, 20))).toMatchObject({ code: 403 });
  expect(GameRankDataCrl.nowPage).toBe(1);
  expect(await net.wait(GameRankDataCrl.updateRankData(3, 2, 20))).toMatchObject({ suc: true });
  expect(await net.wait(GameRankDataCrl.updateRankData(3, 2, 20))).toMatchObject({ code: 402 });
  expect(wordRank).toHaveBeenCalledTimes(2);
});

test("takes the next season's title from the server", async () => {
  const lobby = await TestLobby.prepare();
  await lobby.open();
  vi.spyOn(toast, 'show');
  void ui.open(TitleRulesDialog, { openNum: 2 });
  await lobby.run(1);
  const page = ui.get(TitleRulesDialog)!.nd_pageList[2]!.children[0]!.getComponent(TitleQuery)!;
  const ask = async (imprints: string): Promise<string> => {
    page.comp_editBox.string = imprints;
    page.comp_editBox.node.emit('editing-did-ended');
    lobby.stage.tap(page.btn_query);
    await lobby.run(0.5);
    return page.ltxt_nextInfo.string;
  };
  expect(await ask('01')).toBe('包身工-印记1');
  await ask('99');
  expect(toast.show).toHaveBeenLastCalledWith('包身工最多拥有2枚印记');
  await ask('12a');
  expect(page.comp_editBox.string).toBe('');
});

test('jumps to the end of a long board and loads backwards from there', async () => {
  const lobby = await TestLobby.prepare();
  await lobby.open();
  void ui.open(GameRankCrl);
  await lobby.run(1);
  const board = ui.get(GameRankCrl)!;
  const { pageCount } = GameRankDataCrl.rankDtCache.pageInfo;
  expect(pageCount).toBeGreaterThan(2);
  const [top, bottom] = [board.btn_scorllToTop, board.btn_scorllToBottom];
  for (let step = 1; step <= 3; step++) {
    board.comp_List.content.y += 800;
    board.comp_List.node.emit('scrolling');
  }
  expect([top.active, bottom.active]).toEqual([false, true]);
  lobby.stage.tap(bottom);
  await lobby.run(0.5);
  const ranks = () => GameRankDataCrl.titleList.map(({ userinfo }) => userinfo.rank);
  const last = ranks().at(-1)!;
  expect([bottom.active, ranks()[0]! > 20]).toEqual([false, true]);
  const { length } = ranks();
  board.comp_List.node.emit('scroll-to-top');
  await lobby.run(0.5);
  expect([ranks().length, ranks().at(-1)]).toEqual([length + 20, last]);
});
