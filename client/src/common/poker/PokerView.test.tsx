import { afterEach, expect, test, vi } from 'vitest';
import { instantiate, prefab, type Sprite, SpriteAtlas } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { SkinInfo } from '#client/core/data/table/TableData.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import '#client/hall/index.ts';
import '#client/room/index.ts';
import { CARD, type CardKind, CardParts } from '#client/kit/index.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';
import { PokerView } from './PokerView.ts';

class Played extends PokerView {
  override pokerName = 'play_poker_';
  override bgName = 'play_poker_bg';
}
class Small extends PokerView {
  override pokerName = 'mini_poker_';
  override bgName = 'mini_poker_bg';
}
const KINDS = { hand: PokerView, play: Played, mini: Small };

afterEach(() => {
  model.pokerAtlas = undefined;
  model.skinInfo = [];
});

async function openCard(kind: CardKind, faceId = 0) {
  const stage = await openGame();
  const Kind = KINDS[kind];
  const loading = res.load(R.common.intoRes(SpriteAtlas, 'poker/Poker'));
  await stage.run(0.1);
  model.pokerAtlas = (await loading).value!;
  model.skinInfo = [Object.assign(new SkinInfo(), { uid: 7, pokerFaceId: faceId })];
  const node = instantiate(
    prefab(() => (
      <node w={CARD[kind].w} h={CARD[kind].h}>
        <Kind />
        <CardParts kind={kind} />
      </node>
    )),
  );
  stage.canvas.addChild(node);
  /** Names of the visible frames from back to front, without the background. */
  const shown = () =>
    node.children
      .filter(({ active }) => active)
      .flatMap(({ sprite }) => (sprite as Sprite | null)?.spriteFrame?.name ?? [])
      .slice(1);
  return { stage, card: node.getComponent(PokerView)!, shown };
}

test.each([
  ['hand', 143, 0, ['poker_view_14.1', 'poker_view_g3_sm', 'poker_view_g3_big']],
  ['play', 42, 0, ['play_poker_4.2', 'poker_view_g2_sm', 'poker_view_g2_sm']],
  ['mini', 176, 0, ['poker_view_17_z', 'poker_view_17_m']],
  ['hand', 33, 7, ['poker_view_7', 'poker_view_g5_sm', 'poker_view_g5_big']],
  ['mini', 33, 0, ['mini_poker_3.1', 'poker_view_g3_sm', 'mini_poker_g3']],
] as const)('draws a %s card %i as wild card %i', async (kind, code, wild, frames) => {
  const { card, shown } = await openCard(kind);
  card.setPokerValue(165);
  card.setPokerValue(code);
  if (wild) card.setWildValue(wild);
  expect(shown()).toEqual(frames);
  card.reset();
  card.setPokerValue(0);
  expect(shown()).toEqual(frames);
});

test.each([
  ['hand', 6000, 18, false, -10, 0],
  ['hand', 6000, 16, false, 0, 0],
  ['hand', 6001, 2, false, -18, 0],
  ['hand', 6001, 2, true, -10, 0],
  ['play', 6000, 0, false, 7, -11],
] as const)(
  'places the picture of a %s card with face %i among %i cards, last: %s',
  async (kind, faceId, count, isLast, x, y) => {
    const { stage, card } = await openCard(kind, faceId);
    card.checkPokerFace(7);
    card.setPokerValue(143);
    card.changePokerFaceX(count, isLast);
    expect([card.nd_pokerface!.active, card.patternNode.active]).toEqual([false, true]);
    await stage.run(0.2);
    expect(card.nd_pokerface).toMatchObject({ active: true, x, y });
    expect(card.patternNode.active).toBe(false);
    card.checkPokerFace(8);
    card.setPokerValue(143);
    expect([card.nd_pokerface!.active, card.patternNode.active]).toEqual([false, true]);
  },
);

test("doesn't show a card face that loads after the card was reset", async () => {
  const { stage, card } = await openCard('hand', 6000);
  const load = vi.spyOn(ModLoadAsset, 'loadGather');
  card.checkPokerFace(7);
  card.setPokerValue(143);
  card.resetAll();
  await stage.run(0.2);
  expect(await load.mock.results[0]!.value).not.toBeNull();
  expect(card.nd_pokerface!.sprite!.spriteFrame).toBeNull();
});
