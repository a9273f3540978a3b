import { afterEach, expect, test, vi } from 'vitest';
import { Node, Sprite, type SpriteFrame } from '#engine';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { Retainer } from '#client/framework/retainer/retainer.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { DressUpConfig } from './DressUpConfig.ts';
import { DRESS_UP } from './dressUpTable.ts';

const { Border, Clock, Bubble, PokerFace } = GoodKind;

afterEach(() => {
  apc.user = new WxUserData();
});

test('the catalogue has everything that the server gives out', () => {
  expect([Border, Clock, Bubble, PokerFace].map((type) => DRESS_UP.get(type)?.rows.size)).toEqual([22, 22, 13, 4]);
  expect(DressUpConfig.getShield()).toHaveLength(12);
  expect([DressUpConfig.getSkinIsShow(Clock, 0), DressUpConfig.getSkinIsShow(Clock, 1)]).toEqual([false, false]);
});

test.each([
  ['season frame in its season', 3, [Border, 119, 3, 10], 'S3赛季头像框\n参与经典玩法获得\n已完成:3/10局'],
  ['season frame later', 4, [Border, 119, 3, 10], 'S3赛季头像框\n参与经典玩法获得'],
  ['month card, running', 1, [Border, 100, 0, 0, 9], '开通月卡解锁'],
  ['month card', 1, [Border, 100], '开通月卡解锁\n过期后消失'],
  ['season card, running', 1, [Clock, 201, 0, 0, 9], '开通季卡解锁'],
  ['member card face, running', 1, [PokerFace, 6000, 0, 0, 9], '开通会员解锁\n过期后消失'],
  ['frame for seven days, running', 1, [Border, 124, 0, 0, 9], '完成名人召集令赛季任务，达成等级后领取'],
  ['season clock', 4, [Clock, 225, 3, 10], 'S4赛季,参与经典玩法获得'],
  ['nothing', 1, [Bubble, 1], ''],
] as const)('text of a %s', (_, titleSeason, [type, id, ...rest], text) => {
  user.titleSeason = titleSeason;
  expect(DressUpConfig.getDes(type, id, ...rest)).toBe(text);
});

test('lists rewards of past seasons only for their owners', () => {
  user.titleSeason = 3;
  const listed = (skinId: number, state: number): boolean =>
    DressUpConfig.checkHaveThisOldSeasonSkin({ skinId, state });
  expect([listed(118, 0), listed(118, 1), listed(118, 2), listed(5008, 0), listed(113, 0)]).toEqual([
    false,
    true,
    true,
    true,
    true,
  ]);
});

test('a picture that loads late does not replace a newer one', async () => {
  const answers: Record<string, (frame: SpriteFrame) => void> = {};
  vi.spyOn(ModLoadAsset, 'loadGather').mockImplementation((_, url) => new Promise((done) => (answers[url] = done)));
  const node = new Node();
  const [spine, img] = ['spine', 'img'].map((name) => {
    const child = new Node();
    child.name = name;
    node.addChild(child);
    return child;
  }) as [Node, Node];
  const sprite = img.addComponent(Sprite);
  const [old, current] = [
    { width: 1, height: 1 },
    { width: 2, height: 2 },
  ] as SpriteFrame[];
  const done = vi.fn();
  DressUpConfig.loadDress(node, Border, 113, new Retainer(), done);
  DressUpConfig.loadDress(node, Border, 124, new Retainer(), done);
  answers['texture/border/border_123']!(current!);
  answers['texture/border/border_113']!(old!);
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(1));
  expect([sprite.spriteFrame, img.active, spine.active]).toEqual([current, true, false]);
});
