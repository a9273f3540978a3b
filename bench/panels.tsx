// Creates and destroys panels for `leftovers.ts`, and counts the textures in the graphics memory.

import { director, engine, instantiate, loadFonts, Node, openPage, prefab, Scene } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Listener } from '#client/framework/event/listener.ts';
import { res } from '#client/framework/res/res-root.ts';
import { initView } from '#client/framework/view/View.ts';
import { DialogFrame, RewardCell, TextButton } from '#client/kit/index.ts';
import fonts from '#generated/fonts.json';

const panel = prefab(() => (
  <node>
    <DialogFrame title="礼包">
      {Array.from({ length: 52 }, (_, index) => (
        <RewardCell icon={R.common.public.items[50]} amount={`${index + 1}万`} size={80} x={(index - 26) * 20} />
      ))}
      {Array.from({ length: 22 }, (_, index) => (
        <TextButton text="领取" size="s" w={80} x={(index - 11) * 50} y={-200} />
      ))}
    </DialogFrame>
  </node>
));

const { prototype } = WebGL2RenderingContext;
const { createTexture, deleteTexture } = prototype;
let textures = 0;
prototype.createTexture = function () {
  textures++;
  return createTexture.call(this);
};
prototype.deleteTexture = function (texture) {
  textures--;
  deleteTexture.call(this, texture);
};

function makePanels(canvas: Node, count: number): void {
  for (let i = 0; i < count; i++) {
    const node = instantiate(panel);
    canvas.addChild(node);
    engine.frame(1 / 60);
    node.destroy();
    engine.frame(1 / 60);
  }
}

async function run(): Promise<void> {
  listBundles();
  initView();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  await res.loadDir({ bundle: 'common', dir: '/ui' });
  await res.load(R.common.public.items[50]);
  const scene = new Scene();
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  director.run(scene);
  Object.assign(window, {
    makePanels: (count: number) => makePanels(canvas, count),
    textures: () => textures,
    kinds: { nodes: Node.prototype, listeners: Listener.prototype },
  });
}

void run();
