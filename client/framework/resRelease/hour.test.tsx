import { afterEach, expect, test, vi } from 'vitest';
import { assets, engine, type Prefab, prefab, Sprite, SpriteFrame } from '#engine';
import { R } from '../../core/common/reference/R.ts';
import { DialogFrame, Picture, RewardCell, TextButton } from '../../kit/index.ts';
import { openGame } from '../testing.ts';
import { ui } from '../ui/ui-root.ts';
import { UIDialog } from '../ui/UIDialog.ts';
import type { LayerClass } from '../ui/UILayer.ts';
import { disable, enable } from './res-releaser.ts';

afterEach(disable);

/** Its prefab shows one picture, and another picture loads while it is open. */
class Gift extends UIDialog {
  static override PrefabRoute = { bundle: 'test', path: 'Gift' };
  override async onOpen(): Promise<void> {
    const loaded = await this.retainer.load(R.common.public.items.intoRes(SpriteFrame, '11001'));
    if (loaded.ok && this.isValid) this.node.getComponentsInChildren(Sprite).at(-1)!.spriteFrame = loaded.value;
  }
}
class Bag extends UIDialog {
  static override PrefabRoute = { bundle: 'test', path: 'Bag' };
}

const dialog = (Type: LayerClass, icon: typeof R.common.doll.farmer_calm): Prefab =>
  prefab(() => (
    <node name={Type.name}>
      <Type />
      <DialogFrame title="礼包">
        <RewardCell icon={icon} />
        <TextButton text="领取" />
        <Picture src={icon} />
      </DialogFrame>
    </node>
  ));

test('neither loses nor leaks pictures while dialogs open and close for an hour', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const stage = await openGame();
  const gift = dialog(Gift, R.common.doll.farmer_calm);
  const bag = dialog(Bag, R.common.doll.landlord_calm);
  assets.setUp({}, { test: async () => ({ default: { './Gift.tsx': gift, './Bag.tsx': bag } }) });
  const referred = () => [...assets.cache.values()].reduce((sum, { refCount }) => sum + refCount, 0);
  const before = { ...stage.counts(), references: referred() };
  const idle = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      await vi.advanceTimersByTimeAsync(1000);
      engine.frame(0.25);
    }
  };
  const lost = () =>
    stage.canvas
      .getComponentsInChildren(Sprite)
      .filter(({ spriteFrame }) => spriteFrame && !(spriteFrame.isValid && spriteFrame.texture.isValid));

  enable();
  for (let minute = 0; minute < 60; minute++) {
    const opening = ui.open(minute % 5 === 4 ? Bag : Gift);
    await stage.run(0.5);
    const layer = (await opening)!;
    // Some dialogs stay open for much longer than it takes to free an unused picture.
    await idle(minute % 10 === 9 ? 200 : 20);
    expect(lost()).toEqual([]);
    ui.close(layer);
    await idle(39);
  }
  await idle(600);
  expect({ ...stage.counts(), references: referred() }).toEqual(before);
  expect([gift.isValid, lost()]).toEqual([false, []]);
});
