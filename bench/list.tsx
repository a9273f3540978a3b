// Measures a frame of scrolling in a long list against a short one.

import { director, engine, instantiate, loadFonts, Node, openPage, prefab, Scene } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { List } from '#client/framework/list/List.ts';
import { res } from '#client/framework/res/res-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { Figures, Heading, ListView, RewardCell, Row, TextButton } from '#client/kit/index.ts';
import fonts from '#generated/fonts.json';
import { nextFrame, usual } from './frames.ts';

const FRAMES = 200;
const STEP = 7; // units

class Screen extends XComponent {
  onRow(row: Node, index: number): void {
    row.getChildByName('lbl_title')!.label!.string = `第${index}名`;
  }
}

const ranking = prefab(() => (
  <node>
    <Screen />
    <ListView w={980} h={560} render="onRow">
      <Row w={960}>
        <RewardCell size={72} icon={R.common.public.items[50]} x={-430} />
        <Heading name="lbl_title" x={-300} />
        <Figures text="128.6万" />
        <TextButton text="领取" size="s" x={390} />
      </Row>
    </ListView>
  </node>
));

function addList(parent: Node, count: number): List {
  const node = instantiate(ranking);
  parent.addChild(node);
  const list = node.getComponentInChildren(List)!;
  list.numItems = count;
  return list;
}

/** Scrolls down and up again, without end. */
function scroll(list: List, frame: number): number {
  const { y } = list.scrollView.getMaxOffset();
  const way = (frame * STEP) % (y * 2);
  const began = performance.now();
  list.scrollView.scrollToOffset({ x: 0, y: way > y ? y * 2 - way : way });
  engine.frame(1 / 60);
  return performance.now() - began;
}

async function run(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  await res.loadDir({ bundle: 'common', dir: '/ui' });
  await res.load(R.common.public.items[50]);
  const scene = new Scene();
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  director.run(scene);
  const lists = [addList(canvas, 20), addList(canvas, 10_000)];
  const times: number[][] = lists.map(() => []);
  for (let frame = 0; frame < FRAMES * 2; frame++) {
    await nextFrame();
    // They take turns, as the first one also wakes up the processor.
    for (const i of frame % 2 ? [0, 1] : [1, 0]) {
      const time = scroll(lists[i]!, frame);
      if (frame >= FRAMES) times[i]!.push(time);
    }
  }
  const [short, long] = times.map(usual);
  const figures = { 'scrolling 10,000 rows, ms': long!, 'scrolling 10,000 rows, of 20': long! / short! };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
