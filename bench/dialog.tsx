// Measures opening a dialog whose prefab is loaded: from the call to the end of its first frame.

import { assets, director, engine, loadFonts, Node, openPage, type Prefab, prefab, Scene } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';
import { initUI } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { initView } from '#client/framework/view/View.ts';
import { DialogFrame, Question, RewardCell, TextButton } from '#client/kit/index.ts';
import fonts from '#generated/fonts.json';
import { nextFrame, usual } from './frames.ts';

const NODES = 200;
const ROUNDS = 40;
/** Frames until a new dialog is fully drawn. */
const SETTLING_FRAMES = 20;

const gifts = { bundle: 'bench', path: 'gifts' };

class GiftDialog extends UIDialog {}

const giftPrefab = prefab(() => (
  <node name="GiftDialog">
    <GiftDialog />
    <DialogFrame title="礼包">
      {Array.from({ length: 52 }, (_, index) => (
        <RewardCell
          icon={R.common.public.items[50]}
          amount={`${index + 1}万`}
          size={80}
          x={((index % 13) - 6) * 78}
          y={140 - Math.floor(index / 13) * 90}
        />
      ))}
      {Array.from({ length: 22 }, (_, index) => (
        <TextButton text="领取" size="s" w={80} x={((index % 11) - 5) * 90} y={-200 - Math.floor(index / 11) * 50} />
      ))}
    </DialogFrame>
  </node>
));

/** A dialog that the player has opened before. */
const question = prefab(() => (
  <node name="GiftDialog">
    <GiftDialog />
    <Question text="继续吗？" />
  </node>
));

const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

async function open(source: Prefab, nodes = NODES): Promise<number> {
  await nextFrame();
  const began = performance.now();
  const dialog = apc.ui.syncOpen(source)!;
  engine.frame(1 / 60);
  const took = performance.now() - began;
  if (countNodes(dialog.node) < nodes) throw new Error(`only ${countNodes(dialog.node)} nodes`);
  apc.ui.close(dialog);
  await nextFrame();
  return took;
}

/** Measures `work` under this name, including the frames until the dialog is fully drawn. */
async function watch(name: string, work: () => Promise<unknown>): Promise<void> {
  const start = performance.now();
  await work();
  for (let frame = 0; frame < SETTLING_FRAMES; frame++) await nextFrame();
  performance.measure(name, { start });
}

async function run(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  const scene = new Scene();
  scene.addChild(new Node('Canvas'));
  director.run(scene);
  initView();
  initUI();
  await res.loadBundle({ bundleName: 'common' });
  assets.setUp({}, { bench: async () => ({ default: { './gifts.tsx': giftPrefab } }) });
  await open(question, 0);
  await watch('opening it for the first time, longest frame, ms', () => apc.ui.open(gifts));
  apc.ui.closeAll();
  const { value } = await res.load<Prefab>(gifts);
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await open(value!));
  const figures = {
    'opening a dialog of 200 nodes, ms': usual(times),
  };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
