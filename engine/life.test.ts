import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Component, engine, Node, scheduler, tween } from './index.ts';
import { openStage } from './testing.ts';
import type { Stage } from './testing.ts';

let stage: Stage;
let log: string[];

beforeEach(async () => {
  stage = await openStage();
  log = [];
});

const tell = (hook: string) =>
  function (this: Component) {
    log.push(`${hook} ${this.node.name}`);
  };

class Spy extends Component {
  override onLoad = tell('load');
  override onEnable = tell('enable');
  override start = tell('start');
  override update = tell('update');
  override lateUpdate = tell('late');
  override onDisable = tell('disable');
  override onDestroy = tell('destroy');
  override onRelease = tell('release');
}

/** "a(b(c),d)": nodes of these names, each with a Spy. */
function tree(text: string): Node {
  const root = new Node();
  let at = root;
  for (const [, name, sign] of text.matchAll(/(\w+)|([(),])/g)) {
    if (sign === '(') at = at.children.at(-1)!;
    else if (sign === ')') at = at.parent!;
    else if (name) {
      const node = new Node(name);
      node.addComponent(Spy);
      at.addChild(node);
    }
  }
  const top = root.children[0]!;
  top.removeFromParent();
  return top;
}

const taken = (): string => log.splice(0).join(', ');

test('runs all hooks in order, from loading to destruction', () => {
  const a = tree('a(b(c),d)');
  a.find('d')!.active = false;
  expect(taken()).toBe('');

  stage.canvas.addChild(a);
  expect(taken()).toBe('load a, load b, load c, enable a, enable b, enable c');

  engine.frame(0.1);
  expect(taken()).toBe('start a, start b, start c, update a, update b, update c, late a, late b, late c');

  a.find('b')!.active = false;
  a.find('d')!.active = true;
  expect(taken()).toBe('disable b, disable c, load d, enable d');

  a.find('b')!.active = true;
  engine.frame(0.1);
  expect(taken()).toBe(
    'enable b, enable c, start d, update a, update d, update b, update c, late a, late d, late b, late c',
  );

  const c = a.find('b/c')!;
  a.destroy();
  expect([a.isValid, c.isValid, stage.canvas.children.includes(a), a.parent]).toEqual([
    false,
    false,
    false,
    stage.canvas,
  ]);
  expect(taken()).toBe('disable a, disable b, disable c, disable d');

  engine.frame(0.1);
  expect(taken()).toBe('destroy c, release c, destroy b, release b, destroy d, release d, destroy a, release a');
  expect(a.parent).toBe(null);
});

test('a component that was never shown only gets onRelease', () => {
  tree('a(b)').destroy();
  engine.frame(0.1);
  expect(taken()).toBe('release b, release a');
});

test('a node that is hidden during loading loads when it is shown', () => {
  const a = tree('a(b)');
  a.getComponent(Spy)!.onLoad = () => (a.find('b')!.active = false);
  stage.canvas.addChild(a);
  expect(taken()).toBe('enable a');
  a.find('b')!.active = true;
  expect(taken()).toBe('load b, enable b');
});

test('components added by a hook load at once and start in the same frame', () => {
  const a = tree('a');
  a.getComponent(Spy)!.start = () => {
    a.addChild(tree('b'));
    log.push('added');
  };
  stage.canvas.addChild(a);
  taken();
  engine.frame(0.1);
  expect(taken()).toBe('load b, enable b, added, start b, update a, update b, late a, late b');
});

test('detaching a node disables it, moving it to another parent does not', () => {
  const [a, b, c] = [tree('a'), tree('b'), tree('c')];
  for (const node of [a, b]) stage.canvas.addChild(node);
  a.addChild(c);
  taken();
  b.addChild(c);
  expect(taken()).toBe('');
  c.parent = null;
  expect(taken()).toBe('disable c');
});

test('a disabled component loads, but is neither enabled nor started', () => {
  const node = new Node('a');
  node.addComponent(Spy, { enabled: false });
  stage.canvas.addChild(node);
  engine.frame(0.1);
  expect(taken()).toBe('load a');
  node.getComponent(Spy)!.enabled = true;
  engine.frame(0.1);
  expect(taken()).toBe('enable a, start a, update a, late a');
});

test('reports errors of hooks and goes on', () => {
  engine.onError = vi.fn();
  const a = tree('a(b)');
  const bang = (): never => {
    throw new Error('bang');
  };
  Object.assign(a.getComponent(Spy)!, { onLoad: bang, update: bang });
  stage.canvas.addChild(a);
  engine.frame(0.1);
  expect(taken()).toBe('load b, enable a, enable b, start a, start b, update b, late a, late b');
  expect(engine.onError).toHaveBeenCalledTimes(2);
});

describe('with a renderer', () => {
  let now = 0;
  let drawn: number[];
  class Slow extends Component {
    override start = () => void (now += 20);
    override update = () => void log.push('update');
  }
  beforeEach(() => {
    vi.spyOn(performance, 'now').mockImplementation(() => now);
    drawn = [];
    const first = engine.frames + 1;
    engine.renderer = {
      show() {},
      prepare() {},
      rehearse() {},
      letters: () => [],
      pages: () => [],
      addLetters() {},
      draw: () => void drawn.push(engine.frames - first),
    };
  });
  afterEach(() => {
    engine.renderer = null;
    vi.restoreAllMocks();
  });

  test('draws at least every other frame', () => {
    for (let i = 0; i < 4; i++) {
      stage.canvas.addComponent(Slow);
      engine.frame(0.1);
    }
    expect(drawn).toEqual([1, 3]);
  });

  test('spreads slow starts over frames, and waits for the last one', () => {
    for (let i = 0; i < 3; i++) stage.canvas.addComponent(Slow);
    taken();
    const moves = Array.from({ length: 4 }, () => {
      engine.frame(0.1);
      return taken();
    });
    expect(moves).toEqual(['', '', ...Array(2).fill('update, update, update')]);
    expect(drawn).toEqual([3]);
  });

  describe('a screen that loads in parts', () => {
    const comes = (): void => {
      const screen = tree('a(b(c),d,e)');
      for (const name of 'bde') {
        const part = screen.find(name)!.getComponent(Spy)!;
        part.onLoad = function () {
          now += 20;
          log.push(`load ${this.node.name}`);
        };
      }
      screen.comesInParts = true;
      stage.canvas.addChild(screen);
      engine.whenComplete(() => log.push('told'));
    };

    test('loads over several frames, and whenComplete waits for it', () => {
      comes();
      const moves = [taken()];
      while (drawn.length === 0) {
        engine.frame(0.1);
        moves.push(taken());
      }
      expect(moves.slice(0, 3)).toEqual(['load a, load b', 'load c, load d', 'load e']);
      expect(moves[3]).toMatch(/^enable a, enable b, enable c, enable d, enable e, told, start a, .*late e$/);
      expect(drawn).toEqual([2]);
    });

    test('loads at once if it takes too long, as on a hidden page', () => {
      comes();
      now += 1000;
      engine.whenComplete(() => log.push('told again'));
      expect(taken()).toMatch(/^load a, load b, .*, enable e, told, told again$/);
    });
  });
});

test('destroys a replaced screen one frame later', () => {
  const [old, next] = [tree('old'), tree('next')];
  old.endDelay = 1;
  stage.canvas.addChild(old);
  engine.frame(0.1);
  stage.canvas.addChild(next);
  old.destroy();
  taken();
  engine.frame(0.1);
  expect(taken()).toBe('start next, update next, late next');
  engine.frame(0.1);
  expect(taken()).toContain('destroy old, release old');
});

test('ends timers and tweens with their node, after its listeners were called', () => {
  const before = stage.counts();
  const node = tree('a');
  stage.canvas.addChild(node);
  const tick = vi.fn();
  const spy = node.getComponent(Spy)!;
  spy.schedule(tick, 0);
  scheduler.schedule(tick, node, 0);
  tween(node).delay(0.1).call(tick).start();
  spy.onDestroy = () => node.emit('ended');
  node.on('ended', () => log.push('heard'));
  node.destroy();
  taken();
  engine.step(0.5);
  expect(taken()).toBe('heard, release a');
  expect(tick).not.toHaveBeenCalled();
  expect(stage.counts()).toEqual(before);
});

test('children can be changed while they are iterated, and keep their order', () => {
  const root = tree('root(a,b,c)');
  const [a, b, c] = root.children as [Node, Node, Node];
  const names = (nodes: readonly Node[]): string => nodes.map((node) => node.name).join('');
  a.zIndex = 1;
  expect([names(root.children), names(root.drawOrder)]).toEqual(['abc', 'bca']);
  a.zIndex = 0;
  b.siblingIndex = -1;
  expect([names(root.children), names(root.drawOrder)]).toEqual(['acb', 'acb']);
  root.addChild(c, 0);
  expect(names(root.children)).toBe('cab');
  for (const child of root.children) child.destroy();
  expect(root.children).toEqual([]);
});

test('converts points and boxes of turned, scaled and anchored nodes', () => {
  const parent = new Node();
  parent.setPosition(100, 50);
  parent.angle = 90;
  parent.scale = 2;
  const child = new Node();
  child.setPosition(10, 0);
  child.setSize(4, 2);
  child.setAnchor(0, 0);
  parent.addChild(child);
  const near = (value: object): object =>
    Object.fromEntries(Object.entries(value).map(([key, figure]) => [key, Math.round(figure * 1000) / 1000 + 0]));

  expect(near(child.toWorld())).toEqual({ x: 100, y: 70 });
  expect(near(child.toWorld({ x: 4, y: 2 }))).toEqual({ x: 96, y: 78 });
  expect(near(child.toLocal({ x: 96, y: 78 }))).toEqual({ x: 4, y: 2 });
  expect(near(child.getBoundingBoxToWorld())).toEqual({ x: 96, y: 70, width: 4, height: 8 });
  expect(near(child.getBoundingBox())).toEqual({ x: 10, y: 0, width: 4, height: 2 });
  expect([child.hitTest({ x: 97, y: 71 }), child.hitTest({ x: 95, y: 71 })]).toEqual([true, false]);

  const other = new Node();
  other.setPosition(-30, 0);
  child.moveTo(other);
  expect(near(child.toWorld({ x: 4, y: 2 }))).toEqual({ x: 96, y: 78 });
  expect([child.parent, child.angle, child.scale]).toEqual([other, 90, 2]);
});
