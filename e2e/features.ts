// A scene with everything that the scene layer can draw.

import {
  Component,
  director,
  EditBox,
  engine,
  Label,
  Mask,
  Node,
  RichText,
  Scene,
  Skeleton,
  SkeletonData,
  Sprite,
  SpriteFrame,
  Texture,
} from '#engine';
import { PageRenderer } from '#engine/render/renderer.ts';
import { measureOnPage } from '#engine/text/page-measure.ts';
import type { Drawn, Pen } from '#engine/view.ts';

const INK = 0x3b2a1a;

/** A board with a thick lower edge and a mark at the upper left, with two pixels per unit. */
function board(): Texture {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 120;
  const brush = canvas.getContext('2d')!;
  const box = (color: string, x: number, y: number, size: number, radius: number) => {
    brush.fillStyle = color;
    brush.beginPath();
    brush.roundRect(x, y, size, size - y, radius);
    brush.fill();
  };
  box('#0f6b55', 0, 8, 120, 32);
  box('#37b98f', 0, 0, 112, 32);
  brush.fillStyle = '#ffd166';
  brush.fillRect(16, 16, 24, 24);
  return new Texture(canvas, 120, 120, 2);
}

const texture = board();
const plain = new SpriteFrame(texture);
const cut = { rect: { x: 0, y: 0, width: 120, height: 120 }, width: 60, height: 60, borders: null };
const framed = new SpriteFrame(texture, {
  ...cut,
  trimmed: { x: 0, y: 0, width: 60, height: 60 },
  borders: { left: 22, top: 22, right: 22, bottom: 24 },
});
/** The same picture with an empty margin that was trimmed in the atlas. */
const trimmed = new SpriteFrame(texture, {
  ...cut,
  width: 100,
  height: 80,
  trimmed: { x: 30, y: 0, width: 60, height: 60 },
});

const scene = new Scene('features');

function put(x: number, y: number, props: Partial<Node> = {}, parent: Node = scene): Node {
  const node = new Node();
  Object.assign(node, props);
  node.setPosition(x, y);
  parent.addChild(node);
  return node;
}

function picture(x: number, y: number, sprite: Partial<Sprite> = {}, props: Partial<Node> = {}, parent?: Node): Node {
  const node = put(x, y, props, parent);
  node.addComponent(Sprite, { spriteFrame: plain, ...sprite });
  return node;
}

function text(
  x: number,
  y: number,
  string: string,
  label: Partial<Label> = {},
  props: Partial<Node> = {},
  parent?: Node,
): Node {
  const node = put(x, y, { color: INK, ...props }, parent);
  node.addComponent(Label, { string, ...label });
  return node;
}

function pictures(y: number): void {
  picture(50, y);
  picture(130, y, { look: 'grey' });
  picture(210, y, { look: 'silhouette' }, { color: 0xf2705a });
  picture(290, y, {}, { color: 0xffb0b0 });
  picture(370, y, {}, { opacity: 100 });
  picture(450, y, {}, { angle: 30, scaleX: -1 });
  picture(540, y, { type: 'filled', fillRange: 0.6 });
  picture(640, y, { spriteFrame: framed }, { width: 100, height: 70 });
  picture(720, y, { spriteFrame: framed }, { width: 30, height: 30 });
  const margin = put(790, y, { width: 100, height: 80 });
  margin.addComponent(Sprite, { spriteFrame: trimmed });
}

function masks(y: number): void {
  const cutOut = (x: number, mask: Partial<Mask>, props: Partial<Node> = {}) => {
    const node = put(x, y, { width: 60, height: 40, ...props });
    node.addComponent(Mask, mask);
    return picture(0, 0, {}, { scale: 1.3 }, node);
  };
  cutOut(60, {});
  cutOut(160, { shape: 'ellipse' });
  cutOut(260, { inverted: true });
  cutOut(360, { shape: 'ellipse', inverted: true });
  cutOut(460, {}, { angle: 30 });
  const inner = cutOut(560, { shape: 'ellipse' });
  inner.addComponent(Mask, {});
  inner.setSize(30, 60);
  picture(0, 0, { look: 'grey' }, {}, inner);
  picture(640, y);
}

function texts(y: number): void {
  text(110, y, '恭喜获得 12,000 豆');
  text(275, y, '出牌', { fontSize: 32, bold: true, outline: { color: 0x7a2e10, width: 3 } }, { color: 0xffffff });
  text(380, y, '一字排开，谁与争锋', { overflow: 'clamp', horizontalAlign: 'left' }, { width: 100, height: 60 });
  text(490, y, '名字很长的玩家', { overflow: 'shrink' }, { width: 80, height: 30 });
  text(590, y, '倾斜', {}, { angle: -20 });
  text(660, y, '灰色😀', { look: 'grey' }, { color: 0xd8322b });
  const rich = put(790, y, { color: INK });
  rich.addComponent(RichText, {
    string: '去<color=#3767c9><on click="buy">购买</on></color>\n<size=30><b>大</b></size>奖😀',
    fontSize: 20,
  });
}

/** Draws with additive blending. */
class Glow extends Component implements Drawn {
  paint(pen: Pen): void {
    const target = { x: -30, y: -30, width: 60, height: 60 };
    pen.quad({ texture, source: plain.rect, target, alpha: 0.5, tint: 0x4060ff, glow: true });
  }
}

function others(y: number): void {
  const data = SkeletonData.of({
    slots: [
      { name: 'body', show: 'board', scaleX: 0.8, scaleY: 0.8 },
      { name: 'arm', parent: 'body', x: 30, y: 20, angle: 45, show: 'board' },
    ],
    attachments: { body: { board: { frame: plain } }, arm: { board: { frame: trimmed, scale: 0.5 } } },
    animations: { wave: { duration: 1, slots: { arm: { opacity: [[0, 150]] } } } },
  });
  put(520, y).addComponent(Skeleton, { data }).setAnimation(0, 'wave');
  picture(680, y, { spriteFrame: framed }, { width: 140, height: 50 });
  put(680, y, { width: 110, height: 50 }).addComponent(EditBox, { placeholder: '输入名字' });
  put(800, y).addComponent(Glow);
}

function order(y: number): void {
  const low = picture(60, y, {}, { color: 0xff8888 });
  picture(90, y - 10, {}, { color: 0x88ff88, zIndex: 2 });
  picture(120, y, {}, { color: 0x8888ff });
  picture(0, 20, {}, { scale: 0.5, zIndex: -1 }, low);
  const camera = put(250, y, { cameraLayer: true, scale: 0.8, opacity: 200 });
  picture(0, 0, {}, {}, camera);
  text(70, 0, '镜头', {}, {}, camera);
  const hidden = picture(400, y);
  hidden.active = false;
  const off = picture(400, y);
  off.sprite!.enabled = false;
}

async function show(): Promise<void> {
  const canvas = document.createElement('canvas');
  document.body.append(canvas);
  canvas.style.width = `${innerWidth}px`;
  const renderer = await PageRenderer.on(canvas);
  renderer.resize(innerWidth * devicePixelRatio, innerHeight * devicePixelRatio, devicePixelRatio);
  engine.renderer = renderer;
  measureOnPage();
  director.run(scene);
  const paper = put(0, 0, { width: innerWidth, height: innerHeight, anchorX: 0, anchorY: 0, color: 0xf6ead2 });
  paper.addComponent(Sprite, { spriteFrame: blank(), sizeMode: 'custom' });
  pictures(350);
  masks(260);
  texts(170);
  order(70);
  others(70);
  let frames = 0;
  const loop = (): void => {
    requestAnimationFrame(loop);
    engine.frame(1 / 60);
    // New characters are drawn over several frames.
    if (++frames === 30) document.title = 'ready';
  };
  loop();
}

/** A white picture with the aspect ratio of the window. */
function blank(): SpriteFrame {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [innerWidth, innerHeight];
  const brush = canvas.getContext('2d')!;
  brush.fillStyle = '#fff';
  brush.fillRect(0, 0, innerWidth, innerHeight);
  return new SpriteFrame(new Texture(canvas));
}

void show();
