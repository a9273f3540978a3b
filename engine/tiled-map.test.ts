import { expect, test } from 'vitest';
import { Node, SpriteFrame, Texture, TiledLayer, TiledMap, TileSet } from './index.ts';

test('draws a large map over several frames, and redraws only the surroundings of a changed tile', () => {
  const frame = new SpriteFrame(new Texture(null, 64, 64));
  const node = new Node();
  node.addComponent(TiledMap, { tilesets: [TileSet.of({ name: 'ground', firstGid: 1, frames: [frame] })] });
  const ground = new Node('ground');
  node.addChild(ground);
  const layer = ground.addComponent(TiledLayer);
  for (let x = 0; x < 100; x++) for (let y = 0; y < 100; y++) layer.setTile(x, y, 1);

  const paint = (): { tiles: number; isDone: boolean } => {
    const drawn = { tiles: 0, isDone: true };
    layer.paint({
      quad: ({ mesh }) => (drawn.tiles += mesh!.points.length / 8),
      text() {},
      later: () => (drawn.isDone = false),
    });
    return drawn;
  };
  const first = paint();
  expect(first.isDone).toBe(false);
  expect(first.tiles).toBeLessThan(5000);
  let last = first;
  for (let frames = 0; !last.isDone && frames < 20; frames++) last = paint();
  expect(last).toMatchObject({ isDone: true, tiles: 10_000 });

  layer.setTile(50, 50, 0);
  expect(paint()).toMatchObject({ isDone: true, tiles: 9999 });
});
