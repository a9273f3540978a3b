// The page that `draw-prefab` takes a screenshot of: a single prefab with the data from the URL.

import {
  assets,
  director,
  instantiate,
  loadFonts,
  Node,
  openPage,
  Prefab,
  RichText,
  Scene,
  type Asset,
  type LoadRequest,
} from '#engine';
import { listBundles } from '#client/bundles.ts';
import { UILayer } from '#client/framework/ui/UILayer.ts';
import { initView } from '#client/framework/view/View.ts';
import fonts from '#generated/fonts.json';

type Data = Record<string, string | number | Partial<Node>>;

const load = (request: LoadRequest): Promise<Asset> =>
  new Promise((done, fail) =>
    assets.load(request, {}, null, (error, asset) => (asset ? done(asset as Asset) : fail(error!))),
  );

/** Data is a text for a label, or an object with fields of the node. */
function fill(root: Node, data: Data): void {
  const visit = (node: Node): void => {
    const given = data[node.name];
    if (typeof given === 'object') Object.assign(node, given);
    else if (given !== undefined) {
      const text = node.label ?? node.getComponent(RichText) ?? node.getChildByName('label')?.label;
      if (text) text.string = String(given);
    }
    node.children.forEach(visit);
  };
  visit(root);
}

async function show(): Promise<void> {
  const words = new URLSearchParams(location.search);
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  const scene = new Scene('drawing');
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  director.run(scene);
  initView();
  const [, bundle, path] = /^([^/]+)\/(.+)$/.exec(words.get('prefab') ?? '')!;
  const prefab = (await load({ bundle: bundle!, path: path!, type: Prefab })) as Prefab;
  const node = instantiate(prefab);
  if (node.getComponent(UILayer)) {
    document.title = 'screen';
    return;
  }
  fill(node, JSON.parse(words.get('data') ?? '{}') as Data);
  canvas.addChild(node);
  setTimeout(() => (document.title = 'ready'), Number(words.get('after') ?? 0.5) * 1000);
}

show().catch((error: unknown) => (document.title = String(error)));
