import { expect, test, vi } from 'vitest';
import { Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { openStage } from '#engine/testing.ts';
import { audio } from '../audio/audio-index.ts';
import { playClickAudio, playCloseAudio, playDraw, playGain } from '../audio/clicks.ts';
import { UIDialog } from '../ui/UIDialog.ts';
import { inputAgency } from './input-index.ts';
import { onTap } from './onTap.ts';

async function openButton() {
  const stage = await openStage();
  const node = new Node('button');
  node.setSize(100, 50);
  stage.canvas.addChild(node);
  const sounds = vi.spyOn(audio, 'playAudio').mockReturnValue({ ok: false, err: '' });
  return { stage, node, sounds };
}

test("plays one click for a tap, ignores taps until the handler is done, and calls only the owner's latest handler", async () => {
  const { stage, node, sounds } = await openButton();
  const calls: string[] = [];
  const owner = {};
  let end!: () => void;
  onTap(node, () => calls.push('earlier'), owner);
  onTap(
    node,
    () => {
      calls.push('latest');
      return new Promise<void>((done) => (end = done));
    },
    owner,
  );
  stage.tap(node);
  stage.tap(node);
  expect([calls, sounds.mock.calls.length]).toEqual([['latest'], 1]);
  end();
  await stage.run(0);
  stage.tap(node);
  expect([calls.length, sounds.mock.calls.length]).toEqual([2, 2]);
  const close = vi.fn(playCloseAudio);
  // One tap may close several dialogs.
  onTap(node, () => (close(), close()), owner);
  await stage.run(0.5);
  stage.tap(node);
  expect(sounds).toHaveBeenCalledTimes(3);
  onTap(node, () => (playClickAudio(), close()), owner);
  stage.tap(node);
  expect([close.mock.calls.length, sounds.mock.calls.length]).toEqual([3, 4]);
  onTap(node, playDraw, owner);
  stage.tap(node);
  expect(sounds).toHaveBeenCalledTimes(5);
});

test('ignores touches while input is blocked, also the end of an earlier touch', async () => {
  const { stage, node } = await openButton();
  const tapped = vi.fn();
  onTap(node, tapped, {});
  inputAgency.block.addAny();
  stage.tap(node);
  inputAgency.block.deleteAny();
  expect(tapped).not.toHaveBeenCalled();
  stage.tap(node);
  expect(tapped).toHaveBeenCalledOnce();
});

test('takes taps at once on a page inside another dialog', async () => {
  class Page extends UIDialog {
    override start(): void {}
  }
  const { stage, node } = await openButton();
  const tapped = vi.fn();
  onTap(node, tapped, node.addComponent(Page));
  await stage.run(1);
  stage.tap(node);
  expect(tapped).toHaveBeenCalledOnce();
});

test('plays one reward sound for everything that a purchase brings', async () => {
  const stage = await openStage();
  const sounds = vi.spyOn(audio, 'playAudio').mockReturnValue({ ok: false, err: '' });
  const { getReward, up } = R.gameSound.sound.synthesis;
  for (const [sound, heard] of [
    [up, 1],
    [getReward, 1],
    [getReward, 2],
  ] as const) {
    playGain(sound);
    expect(sounds).toHaveBeenCalledTimes(heard);
    await stage.run(0.3);
  }
});
