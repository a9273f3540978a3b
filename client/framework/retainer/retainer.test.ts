import { expect, test, vi } from 'vitest';
import { type Component, Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { events } from '../event/event-hub.ts';
import { TinyEvent } from '../event/tiny-event.ts';
import { computed, val } from '../reactive/react-index.ts';
import { res } from '../res/res-root.ts';
import { err, ok } from '../shared/task/result.ts';
import { task } from '../shared/task/task.ts';
import { XComponent } from '../x-component.ts';
import { XObject } from '../x-object.ts';

/** Acquires one resource of each kind, and logs which ones still work. */
function acquire(owner: Pick<XObject, 'retainer'>) {
  const { retainer } = owner;
  const log: string[] = [];
  const number = val(0);
  const resized = new TinyEvent();
  const picture = {} as never;
  vi.spyOn(res, 'release').mockImplementation(() => Boolean(log.push('asset')));
  retainer.on('SoundSwitch', () => log.push('hub'));
  retainer.on(resized, () => log.push('emitter'));
  retainer.echo(() => log.push(`effect ${number.value}`));
  retainer.addAsset(picture);
  retainer.setInterval(() => log.push('interval'), 100);
  retainer.schedule(() => log.push('schedule'), 0.05, 0);
  const running = retainer.addTask(task(() => {}));
  running.onCancel(() => {
    log.push('task');
    throw new Error('a hook failed');
  });
  running.onCancel(() => {
    // Resources acquired during dispose are released too.
    retainer.addAsset({} as never);
    retainer.setTimeout(() => log.push('late'), 1);
  });
  const touch = () => {
    log.length = 0;
    number.value++;
    events.emit('SoundSwitch', true);
    resized.emit();
  };
  return { log, touch, running };
}

test.each<[string, (node: Node) => [owner: Pick<XObject, 'retainer'>, end: () => void]]>([
  [
    'an object',
    () => {
      const object = new XObject();
      return [object, () => object.destroy()];
    },
  ],
  [
    'a component',
    (node) => {
      const component = node.addComponent(class Cloud extends XComponent {});
      return [component, () => node.destroy()];
    },
  ],
  [
    'a component that was never shown',
    (node) => {
      node.active = false;
      const component = node.addComponent(class Cloud extends XComponent {});
      return [component, () => node.parent!.destroy()];
    },
  ],
  ['a node', (node) => [node, () => node.destroy()]],
])('releases everything that %s acquired when it ends, in order', async (_, make) => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const stage = await openStage();
  const node = new Node('cloud');
  stage.canvas.addChild(new Node('sky'));
  stage.canvas.children[0]!.addChild(node);
  const [owner, end] = make(node);
  const { log, touch, running } = acquire(owner);
  touch();
  await stage.run(0.15);
  expect(log).toEqual(['effect 1', 'hub', 'emitter', 'schedule', 'interval']);
  log.length = 0;
  end();
  await stage.run(0.02);
  expect(log).toEqual(['task', 'asset', 'asset']);
  expect(running.isCancelCalled).toBe(true);
  expect(error).toHaveBeenCalledTimes(1);
  touch();
  await stage.run(0.5);
  expect(log).toEqual([]);
  // Resources acquired after the end are released at once.
  owner.retainer.setTimeout(() => log.push('timeout'), 1);
  owner.retainer.once('SoundSwitch', () => log.push('hub'));
  events.emit('SoundSwitch', true);
  await stage.run(0.02);
  expect(log).toEqual([]);
});

test('releases an asset at once if it arrives after its owner has ended, and holds only one reference to an asset loaded twice', async () => {
  const picture = {} as never;
  const release = vi.spyOn(res, 'release').mockReturnValue(true);
  const load = vi
    .spyOn(res, 'load')
    .mockImplementation(() => task((t) => void setTimeout(() => t.success(picture), 5)));
  vi.useFakeTimers();
  const { retainer } = new XObject();
  const route = { bundle: 'hall', path: 'cloud' };
  const loads = [retainer.load(route), retainer.load(route), retainer.load(route)];
  loads[2]!.cancel('closed');
  await vi.advanceTimersByTimeAsync(5);
  expect(await loads[0]).toEqual(ok(picture));
  expect(release).toHaveBeenCalledTimes(1);
  expect(load.mock.results[2]!.value.isCancelCalled).toBe(true);
  const late = retainer.load(route);
  retainer.dispose();
  expect(release).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(5);
  expect(await late).toEqual(ok(picture));
  expect(release).toHaveBeenCalledTimes(3);
  load.mockReturnValue(task((t) => t.failure('gone')));
  expect(await retainer.load(route)).toEqual(err('gone'));
});

test('supports reactive fields and computed values in a component, until it is destroyed', async () => {
  class Purse extends XComponent {
    @val beans = 1;
    @computed get text(): string {
      return `${this.beans}豆`;
    }
  }
  const stage = await openStage();
  const purse = stage.canvas.addComponent(Purse);
  const shown: string[] = [];
  purse.echo(() => shown.push(purse.text));
  purse.beans = 2;
  purse.destroy();
  await stage.run(0.02);
  purse.beans = 3;
  expect(shown).toEqual(['1豆', '2豆']);
  expect((purse as Component).isValid).toBe(false);
});
