import { expect, test } from 'vitest';
import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { CountPoker } from '../handpoker/CountPoker.ts';
import { model } from '../tableinfo/RData.ts';
import { TestTable } from '../testing.ts';
import { ReplayControl } from './ReplayControl.ts';
import { rpData } from './ReplayInfo.ts';

/** A table after a hand, with the panel of the replay. */
class Replay extends TestTable {
  panel!: ReplayControl;

  async begin(): Promise<void> {
    await this.until('S2C_END_GAME');
    const loading = res.load(R['room-coreAssets'].prefab.replayArea);
    await this.stage.run(0.1);
    const node = instantiate((await loading).value!);
    this.node.addChild(node);
    this.panel = node.getComponent(ReplayControl)!;
    model.isReplay = model.isGlobalReplay = 1;
    node.active = true;
  }

  get play(): number {
    return Number(this.panel.label_outindex.string);
  }

  /** The hand and the play of each seat, and the number beside each closed hand. */
  get seats(): unknown {
    const counts = this.node.getComponentsInChildren(CountPoker).map(({ nCount }) => nCount);
    const seats = rpData.re_SeatInfo;
    return [...seats.map(({ handPoker, outPoker }) => [handPoker.comPoker, Math.max(0, outPoker.eigenvalues)]), counts];
  }
}

test.each([
  ['three', 10],
  ['four', 50],
])('replays a hand of %s players, and restores the table of each step on the way back', async (_, gameType) => {
  const table = await Replay.open(gameType);
  await table.begin();
  const { panel, stage } = table;
  for (let waited = 0; table.play === 0; waited += 0.5) {
    expect(waited).toBeLessThan(40);
    await stage.run(0.5);
  }
  ui.closeAllDialog(); // the offers that follow the hand
  stage.tap(panel.btnPause);
  const seen = new Map([[1, table.seats]]);
  for (let play = 2; play < rpData.re_totalIndex; play++) {
    panel.next();
    expect(table.play).toBe(play);
    seen.set(play, table.seats);
  }
  for (let play = rpData.re_totalIndex - 2; play > 1; play--) {
    panel.back();
    expect([play, table.seats]).toEqual([play, seen.get(play)]);
  }
  panel.back();
  panel.back();
  expect(table.play).toBe(1);
  stage.tap(panel.btnPlay);
  expect(table.play).toBe(2);
  await stage.run(1.6);
  expect(table.play).toBe(3);
  stage.tap(panel.btnExit);
  expect([panel.node.active, model.isReplay, model.isReplaying, table.play]).toEqual([
    false,
    0,
    false,
    rpData.re_totalIndex,
  ]);
});

test('stops the replay when the player leaves it during the deal', async () => {
  const table = await Replay.open();
  await table.begin();
  table.stage.tap(table.panel.btnExit);
  const end = table.play;
  await table.stage.run(6);
  expect([table.panel.node.active, table.play]).toEqual([false, end]);
});

test('ends the replay when a new hand begins', async () => {
  const table = await Replay.open();
  await table.begin();
  await table.stage.run(4);
  model.nextGameClear();
  events.emit('NEXT_GAME');
  await table.stage.run(6);
  expect([table.panel.node.active, table.play]).toEqual([false, 0]);
});
