// The result panels with the records of real hands.

import { expect, onTestFinished, test, vi } from 'vitest';
import { engine, instantiate, Label, type Node, Prefab } from '#engine';
import { BankUpDialog } from '#client/activity/bankUpDialog/BankUpDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { res } from '#client/framework/res/res-root.ts';
import '#client/room/index.ts';
import '#client/activity/index.ts';
import { openGame, standIn } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import '#client/framework/index.ts';
import { view } from '#client/framework/view/View.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import '#client/src/boot/Setup.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import type { Stage } from '#engine/testing.ts';
import { HandOffer, HandReward } from '#protocol/numbers.ts';
import { take } from '../../../../server/purse.ts';
import { BounsDialog } from '../../activity/bouns/BounsDialog.ts';
import { TestRoom } from '../../testing.ts';
import { GradeSettleInfo } from '../grade_settle/GradeSettleInfo.ts';
import { model } from '../tableinfo/RData.ts';
import { ResultScoreInfo } from '../tableinfo/TitleScoreInfo.ts';
import { ResultPanelChange_pw } from './ResultPanelChange_pw.ts';

const ENTRANCE_SECONDS = 4;

/** Seeds of hands that the player loses, by game type; 2 for all others. */
const LOST: Readonly<Record<number, number>> = { 1: 6, 10: 6 };

class Result {
  node!: Node;

  private constructor(
    readonly stage: Stage,
    readonly room: TestRoom,
    private readonly prefab: Prefab,
  ) {}

  /** Plays a hand that the player wins or loses. */
  static async open(
    gameType: number,
    wins: boolean,
    change = (_room: TestRoom): void => {},
    name = gameType === 1 ? 'ResultPanel_pw' : 'ResultPanel',
  ): Promise<Result> {
    const stage = await openGame();
    vi.spyOn(Dot, 'pickDot').mockResolvedValue();
    const loading = res.load(R['room-resultAssets'].intoRes(Prefab, 'prefab', name));
    await stage.run(0.1);
    const prefab = (await loading).value!;
    onTestFinished(() => {
      stage.canvas.destroyAllChildren();
      engine.step(0.1);
      res.release(prefab);
    });
    const room = await TestRoom.open({ gameType, seed: wins ? 4 : (LOST[gameType] ?? 2) });
    await room.until('S2C_END_GAME');
    expect(model.resultInfo.isWin).toBe(wins);
    change(room);
    const result = new Result(stage, room, prefab);
    await result.show();
    return result;
  }

  /** Opens the panel, in place of an earlier one. */
  async show(seconds = ENTRANCE_SECONDS): Promise<void> {
    this.node?.destroy();
    this.node = instantiate(this.prefab);
    this.stage.canvas.addChild(this.node);
    await this.run(seconds);
  }

  /** Lets time pass for the server and the screen. */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > 0.01; left -= 0.05) {
      await this.room.net.run(0.05);
      engine.step(0.05);
    }
  }

  async tap(name: string): Promise<void> {
    this.stage.tap(this.find(name));
    await this.run(0.6);
  }

  find(name: string, from = this.node): Node {
    const search = (node: Node): Node | undefined =>
      node.name === name ? node : node.children.flatMap((child) => search(child) ?? [])[0];
    return search(from)!;
  }

  isShown(name: string): boolean {
    return this.find(name).activeInHierarchy;
  }
}

test('shows all seats after a win, grants the reward once, and starts the next hand once', async () => {
  const result = await Result.open(10, true);
  const own = model.resultInfo.seats[0]!;
  const texts = result.stage.texts();
  for (const { name, changeCoin } of model.resultInfo.seats) {
    expect(texts).toContain(name.slice(0, 6));
    expect(texts).toContain((changeCoin < 0 ? '-' : '+') + calcCoinUnit(Math.abs(changeCoin)));
  }
  expect([result.isShown('winMask'), result.isShown('loseMask'), result.isShown('line3')]).toEqual([
    true,
    false,
    false,
  ]);

  const { coin } = user.updateNewRich;
  // The prizes of a new title leave the offer as it is.
  events.emit('S2C_ADD_REWARD', { code: 0, type: HandReward.TitlePrizes, reward: [{ type: 3, reward: 1 }] } as never);
  await result.tap('btn_getprop');
  await result.tap('btn_getprop');
  expect(user.updateNewRich.coin).toBe(coin + own.changeCoin);
  const told = result.room.listen();
  await result.tap('btn_next');
  expect(told.filter(([event]) => event === 'GO_NEXT')).toHaveLength(1);
});

test.each([1, 10])('starts no hand when a look at the bottom cards is granted too late: game %i', async (gameType) => {
  const result = await Result.open(gameType, true);
  const told = result.room.listen();
  events.emit('S2C_GET_PROP', { type: HandOffer.BottomCards, count: 1, rewardType: 0 } as never);
  await result.run(1);
  expect([result.node.isValid, told.some(([event]) => event === 'GO_NEXT')]).toEqual([true, false]);
});

test('shows the prizes of a new title before the next match, not over its cards', async () => {
  const result = await Result.open(10, true);
  const show = vi.spyOn(ManorRewardDialog, 'showUI').mockReturnValue();
  Object.assign(model.titleReward, { name: '童生', rInfo: [{ type: 3, count: 1 }] });
  const told = result.room.listen();
  const goesOn = (): boolean => told.some(([event]) => event === 'GO_NEXT');
  await result.tap('btn_next');
  expect([show.mock.calls.length, goesOn()]).toEqual([1, false]);
  show.mock.calls[0]![0].dialogData!.callBack!.callBack!(null as never);
  expect([show.mock.calls.length, goesOn()]).toEqual([1, true]);
});

test('returns the streak, the title score and the beans after a loss', async () => {
  const result = await Result.open(10, false, ({ net, uid }) => {
    net.server.run(() => (net.server.player(uid).data('offer').streak = 4));
    model.KeepWinCount = 3;
  });
  const { server } = result.room.net;
  const account = () => server.player(result.room.uid);
  const lost = model.resultInfo.seats[0]!.changeCoin;
  await result.tap('btn_conWinUse');
  expect([model.resultInfo.isKeepWin, model.resultInfo.connWin, result.isShown('winMask')]).toEqual([true, 4, true]);

  const { coin } = user.updateNewRich;
  server.run(() => Object.assign(account().data('offer'), { title: { level: 1, imprint: 1, score: 20 } }));
  Object.assign(model.resultScoreInfo, {
    isTrigOffset: true,
    seeObj: {
      ...model.resultScoreInfo.seeObj,
      seeLevel: 1,
      seeImprint: 1,
      seeScore: 20,
      seeNeedScore: 45,
      seeNeedImprint: 2,
    },
  });
  await result.tap('btn_getprop');
  await result.run(3);
  expect(user.updateNewRich.coin).toBe(coin - lost);
  expect(result.stage.texts()).toEqual(expect.arrayContaining(['20/45', '1/2']));
  expect([user.titleLevel, user.titlePrint]).toEqual([1, 1]); // the lobby reads these
});

test('tells how much is returned when a loss is too large to be returned in full', async () => {
  const result = await Result.open(10, false, () => {
    Object.assign(model.bounsReward, { changeCoin: -72_000_000 });
    model.bounsReward.reward.rewardTipsNum = 10_000_000;
  });
  expect(result.stage.texts()).toContain('返还1000万豆子');
});

const standing = (level: number, imprint: number, score: number) => ({
  level,
  name: '',
  imprint,
  needImprint: 3,
  score,
  needScore: 50,
});

type Title = [what: string, change: Partial<ResultScoreInfo>, texts: string[]];
const TITLES: Title[] = [
  [
    'a filled bar, an extra imprint and a new title',
    {
      beforeLevelInfo: standing(7, 2, 40),
      curLevelInfo: standing(8, 1, 10),
      changeImprint: 2,
      bonusInfo: [{ type: 7, percentage: 1, time: 0, value: 0 }],
    },
    ['10/50', '1/3', '春天1'],
  ],
  [
    'an imprint lost',
    { isWin: false, beforeLevelInfo: standing(20, 2, 5), curLevelInfo: standing(20, 1, 45), changeImprint: 1 },
    ['45/50', '1/3'],
  ],
  [
    'nothing to fill',
    {
      beforeLevelInfo: { ...standing(39, 3, 0), needScore: 0 },
      curLevelInfo: { ...standing(39, 3, 0), needScore: 0 },
      levelFull: true,
      changeImprint: 0,
    },
    ['0/0', '3/3'],
  ],
];

test.each([0, 1])('offers to save a streak only when there is one: %i', async (saves) => {
  const result = await Result.open(10, false, () => void (model.KeepWinCount = saves));
  expect(result.isShown('comp_resultConWinCrl')).toBe(saves > 0);
});

test("ends the animation of the title score with the server's values", async () => {
  const result = await Result.open(10, true);
  for (const [what, change, texts] of TITLES) {
    Object.assign(model.resultScoreInfo, new ResultScoreInfo(), change);
    await result.show(8);
    expect(result.stage.texts(), what).toEqual(expect.arrayContaining(texts));
  }
});

test('keeps the score bar moving when an imprint lands', async () => {
  const result = await Result.open(10, true);
  const change = { beforeLevelInfo: standing(7, 1, 45), curLevelInfo: standing(7, 2, 48), changeImprint: 1 };
  Object.assign(model.resultScoreInfo, new ResultScoreInfo(), change);
  await result.show(1.2);
  const scores: number[] = [];
  for (let frame = 0; frame < 240; frame++) {
    engine.step(1 / 60);
    scores.push(parseInt(result.stage.texts().find((text) => text.endsWith('/50')) ?? '0'));
  }
  const steps = scores.slice(scores.findIndex((score, i) => score < scores[i - 1]!));
  expect(steps).toEqual(steps.toSorted((a, b) => a - b));
  expect(steps.at(-1)).toBe(48);
});

test('closes the result from the menu and keeps the player at the table', async () => {
  const result = await Result.open(20, false);
  await result.tap('btn_menu');
  const told = result.room.listen();
  await result.tap('btn_quit');
  expect(told.map(([event]) => event)).toEqual(expect.arrayContaining(['HIDE_RESULTPANEL', 'NEXT_GAME']));
  expect([model.isClickCloseResult, TabelState.getMainStatus()]).toEqual([true, 0]);
});

test('shows four lines and no title score for four seats', async () => {
  const result = await Result.open(50, false);
  expect([result.isShown('line3'), result.isShown('node_titleScore')]).toEqual([true, false]);
});

test('offers another level or, once, aid to a player without beans', async () => {
  const result = await Result.open(10, false, ({ net: { server } }) => {
    server.run(() => (server.player(user.uid!).data('purse').beans = 5));
    user.updateNewRich.coin = 5;
    ModData.matchInfoObj = [{ gameType: 10, min: 1000 } as never];
    onTestFinished(() => void (ModData.matchInfoObj = []));
    model.resultInfo.seats[0]!.bankrupt = true;
  });
  await result.stage.run(1);
  expect([result.isShown('btn_goOther'), result.isShown('btn_next')]).toEqual([true, false]);
  // The offer to return the lost beans comes first.
  ui.closeAs(BounsDialog);
  await result.run(1);
  const dialog = ui.get(BankUpDialog)!;
  result.stage.tap(dialog.btn_get);
  result.stage.tap(dialog.btn_get);
  await result.run(1);
  expect([user.updateNewRich.coin, ui.get(BankUpDialog)]).toEqual([10_005, null]);
  expect([result.isShown('btn_goOther'), result.isShown('btn_next')]).toEqual([false, true]);
});

type Step = [grade: number, sub: number, star: number];
type Change = [what: string, before: Step, stars: number, after: Step];
const GAINS: Change[] = [
  ['a star won', [3, 2, 1], 1, [3, 2, 2]],
  ['the next sub-grade', [3, 2, 3], 1, [3, 1, 1]],
  ['the next grade', [5, 1, 5], 1, [6, 7, 1]],
  ['a king', [6, 1, 4], 3, [7, 0, 2]],
  ['a king with one more star', [7, 0, 9], 1, [7, 0, 10]],
  ['the greatest king', [7, 0, 49], 1, [8, 0, 50]],
];
const LOSSES: Change[] = [
  ['a star lost', [3, 2, 1], -1, [3, 2, 0]],
  ['the last sub-grade', [3, 2, 0], -1, [3, 3, 2]],
  ['the last grade', [2, 3, 0], -1, [1, 1, 2]],
  ['the very bottom', [1, 2, 0], -1, [1, 2, 0]],
  ['a fallen king', [7, 0, 1], -2, [6, 1, 4]],
  ['the second king', [8, 0, 50], -1, [7, 0, 49]],
];

test.each([
  [true, GAINS],
  [false, LOSSES],
])('shows the new grade at the end of the animation, won: %s', async (wins, changes) => {
  const result = await Result.open(1, wins);
  for (const [what, [pGrade, pSubGrade, pStar], changeStar, [grade, subGrade, star]] of changes) {
    Object.assign(model.resultInfo, { pGrade, pSubGrade, pStar, changeStar, grade, subGrade, star });
    await result.show(9);
    const panel = result.node.getComponent(ResultPanelChange_pw)!;
    const icon = panel.grade_parent_node.children.at(-1)!.getComponent(GradeSettleInfo)!;
    const lit = icon.slots.filter(({ sprite }) => sprite!.spriteFrame === icon.star_bright).length;
    const stars = grade > 6 ? icon.getKingStarCount() : lit;
    const isOnPlate = subGrade === 0 || icon.sub_icon.sprite!.spriteFrame === icon.sub_Sp[subGrade - 1];
    expect([panel.btn_box.active, icon.node.name, stars, isOnPlate], what).toEqual([
      true,
      `grade${grade}_pw`,
      star,
      true,
    ]);
  }
});

test('starts the next match once after a ranked hand, whichever button was tapped', async () => {
  const result = await Result.open(1, false);
  const told = result.room.listen();
  await result.tap('btn_func');
  await result.tap('btn_nextgame');
  expect(told.filter(([event]) => event === 'GO_NEXT')).toHaveLength(1);
});

test('sells another heart in a lost round of the challenge, or shows the lost imprint', async () => {
  const setRound = (room: TestRoom): void => {
    const { server } = room.net;
    server.run(() => {
      const player = server.player(room.uid);
      player.data('challenge').round = { hearts: 0, losses: 0, score: 30, revives: 0 };
      player.data('title').imprint = 1;
    });
    const eyInfo = { leftEy: 0, maxEy: 3, gameCount: [0, 2], tScores: [30, 90], useEaster: [0, 1, 20] };
    const rest = { isDz: 0, addInfos: [], isConsumeEy: 1, UseEyProtectProp: 0, connWin: 0, endTitleInfo: null };
    model.energyResultInfo = { isWin: 0, endScoreInfo: [0, 30, 90], eyInfo, ...rest } as never;
    model.isEyMode = true;
    storage.set('PowerResultLose', 1);
  };
  standIn('upPointsDialog', undefined);
  const result = await Result.open(10, false, setRound, 'ResultPanel_tl');
  expect(result.stage.texts()).toContain('结束本轮');
  await result.tap('btn_revive');
  result.stage.tap(result.find('btn_common_sure', result.stage.canvas));
  await result.run(1);
  expect(result.stage.texts()).toContain('继续游戏');
  expect(user.updateNewRich.diamond).toBe(80);

  setRound(result.room);
  await result.show();
  const { server } = result.room.net;
  server.run(() => take(server.player(result.room.uid), { diamonds: 80 }));
  await result.tap('btn_revive');
  result.stage.tap(result.find('btn_common_sure', result.stage.canvas));
  await result.run(1);
  expect(result.stage.texts()).toContain('您的钻石不足,是否购买？');
  result.stage.tap(result.find('btn_common_canel', result.stage.canvas));
  await result.run(1);
  await result.tap('btn_nextgame');
  await result.stage.run(3);
  expect(result.stage.texts()).toEqual(expect.arrayContaining(['印记减少', '0/2', '下一轮']));
});

const winRound = (addInfos: object[] = []): void => {
  const eyInfo = { leftEy: 3, maxEy: 3, gameCount: [0, 2], tScores: [60, 90], useEaster: [0, 1, 20] };
  const rest = { isDz: 0, isConsumeEy: 0, UseEyProtectProp: 0, connWin: 3, endTitleInfo: null };
  model.energyResultInfo = { isWin: 1, endScoreInfo: [30, 60, 90], eyInfo, addInfos, ...rest } as never;
  model.isEyMode = true;
  storage.set('PowerResultWin', 1);
};

test('scrolls the bonuses of the challenge, and shows how long a card still works', async () => {
  const bonus = (type: number, val: number, more = {}) => ({ type, val, time: 0, value: 0, ...more });
  const setRound = (): void => {
    const end = Math.floor(Date.now() / 1000) + 3725;
    winRound([bonus(1, 10), bonus(2, 20), bonus(5, 1, { value: 48 }), bonus(11, 50, { time: end }), bonus(19, 30)]);
  };
  const result = await Result.open(10, true, setRound, 'ResultPanel_tl');
  const strip = result.find('node_winIconScroll');
  const icons = result.find('content', strip).children;
  const captions = icons.map((icon) => result.find('label', icon).getComponent(Label)!.string);
  expect(captions).toEqual(['道具50%', '道具30%', '场次10%', '连胜20%', '印记+1']);

  result.stage.drag(strip, { x: -30, y: 0 });
  await result.run(2);
  expect(result.stage.texts()).toContainEqual(expect.stringMatching(/^剩余时间:01:0[12]:\d\d$/));
  result.stage.drag(strip, { x: -200, y: 0 });
  await result.run(2);
  expect(result.isShown('node_bubble_limit')).toBe(false);

  result.stage.tap(icons[4]!);
  await result.run(0.2);
  expect(result.stage.texts()).toContain('打出48倍数印记加成');
  const { x, width } = result.find('bg', result.find('node_bubble')).getBoundingBoxToWorld();
  expect(x + width).toBeLessThan(view.win_size.width);
});

test('offers a free draw in the challenge, and keeps its button when the looks are used up', async () => {
  const setDraw = (): void => {
    winRound();
    Object.assign(model, { isOldShow: 2, resultIsShowLuckybox: true });
    Object.assign(model.Luckybox.endGameReward[0]!, { type: 1, minReward: 10_000, maxReward: 50_000 });
  };
  const result = await Result.open(10, true, setDraw, 'ResultPanel_tl');
  expect(result.stage.texts()).toEqual(expect.arrayContaining(['免费抽奖', '随机 1万 ~ 5万 游戏豆']));

  Object.assign(model, { resultIsShowLuckybox: false, lookCardCount: 0 });
  model.resultInfo.propType = 3;
  await result.show();
  expect(result.isShown('btn_func')).toBe(true);
});
