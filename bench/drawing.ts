// Measures drawing in the page itself: the scene layer against the bare renderer, alternating frame by frame.

import { Container, Sprite as BareSprite, Text, Texture as BareTexture, WebGLRenderer } from 'pixi.js';
import { director, engine, Label, Node, Scene, Sprite, SpriteFrame, Texture } from '#engine';
import { PageRenderer } from '#engine/render/renderer.ts';
import { measureOnPage } from '#engine/text/page-measure.ts';
import { nextFrame, usual } from './frames.ts';

const SPRITES = 5000;
const LABELS = 20;
const ROUNDS = 200;
const WARM_UP_FRAMES = 400;

interface Contestant {
  change(frame: number): void;
  draw(): void;
}

/** Small, as only the script's time counts, not that of a software renderer. */
const SIZE = 100;
function canvas(): HTMLCanvasElement {
  const made = document.createElement('canvas');
  made.width = made.height = SIZE;
  document.body.append(made);
  return made;
}

const picture = (): HTMLCanvasElement => {
  const made = document.createElement('canvas');
  made.width = made.height = 4;
  made.getContext('2d')!.fillRect(0, 0, 4, 4);
  return made;
};

const placeOf = (i: number, frame: number): [number, number] => [(i * 37 + frame) % 1334, (i * 91 + frame) % 750];
const textOf = (i: number, frame: number): string => `剩余 ${(i * 7919 + frame * 13) % 100000} 秒`;

const bare = new WebGLRenderer();
const layer = { renderer: null as PageRenderer | null };

function bareSprites(): Contestant {
  const stage = new Container();
  const texture = BareTexture.from(picture());
  const sprites = Array.from({ length: SPRITES }, () => stage.addChild(new BareSprite(texture)));
  return {
    change: (frame) => sprites.forEach((sprite, i) => sprite.position.set(...placeOf(i, frame))),
    draw: () => bare.render(stage),
  };
}

function layerOf(make: (node: Node) => void, count: number): Node[] {
  const scene = new Scene();
  const nodes = Array.from({ length: count }, (_, i) => {
    const node = new Node();
    node.setPosition(...placeOf(i, 0));
    make(node);
    scene.addChild(node);
    return node;
  });
  director.run(scene);
  return nodes;
}

function ourSprites(): Contestant {
  const spriteFrame = new SpriteFrame(new Texture(picture()));
  const nodes = layerOf((node) => node.addComponent(Sprite, { spriteFrame }), SPRITES);
  return {
    change: (frame) => nodes.forEach((node, i) => node.setPosition(...placeOf(i, frame))),
    draw: () => engine.frame(1 / 60),
  };
}

function bareTexts(): Contestant {
  const stage = new Container();
  const style = { fontSize: 22, fontFamily: 'Noto Sans CJK SC', fill: 0xffffff };
  const texts = Array.from({ length: LABELS }, () => stage.addChild(new Text({ text: '', style })));
  return {
    change: (frame) => texts.forEach((text, i) => (text.text = textOf(i, frame))),
    draw: () => bare.render(stage),
  };
}

function ourTexts(): Contestant {
  const nodes = layerOf((node) => node.addComponent(Label), LABELS);
  return {
    change: (frame) => nodes.forEach((node, i) => (node.label!.string = textOf(i, frame))),
    draw: () => engine.frame(1 / 60),
  };
}

/**
 * Script time per frame of each contestant, in milliseconds. They take turns, so that other load on the machine affects
 * both.
 */
async function compare(...contestants: Contestant[]): Promise<number[]> {
  const times: number[][] = contestants.map(() => []);
  for (let frame = 0; frame < WARM_UP_FRAMES + ROUNDS; frame++) {
    for (const [i, { change, draw }] of contestants.entries()) {
      await nextFrame();
      const began = performance.now();
      change(frame);
      draw();
      if (frame >= WARM_UP_FRAMES) times[i]!.push(performance.now() - began);
    }
  }
  return times.map(usual);
}

async function run(): Promise<void> {
  await bare.init({ canvas: canvas(), width: SIZE, height: SIZE, antialias: true });
  layer.renderer = await PageRenderer.on(canvas());
  layer.renderer.resize(SIZE, SIZE, 1);
  engine.renderer = layer.renderer;
  measureOnPage();
  const [sprites, plainSprites] = await compare(ourSprites(), bareSprites());
  const [texts, plainTexts] = await compare(ourTexts(), bareTexts());
  const figures = {
    'moving sprites, ms': sprites!,
    'moving sprites, of the bare renderer': sprites! / plainSprites!,
    'changing labels, ms': texts!,
    "changing labels, of the renderer's own text": texts! / plainTexts!,
  };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
