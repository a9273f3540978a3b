import { expect, test } from 'vitest';
import { Label, Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { NotifySystem, notifySystem } from './notify-system.ts';
import { Redot, RedotID } from './redot-component.ts';

test('counts a notice in every subject above it, once for each path', () => {
  const system = new NotifySystem();
  system.addSubjects({ root: { childs: ['b', 'c'] }, a: { parents: ['b', 'c'] } });
  const counts = () => ['root', 'b', 'a'].map((id) => system.getSubject(id)!.count);
  system.addNotice('a', 'mail');
  system.addNotice('a', 'mail');
  system.addNotice('a');
  expect(counts()).toEqual([4, 2, 2]);
  system.removeNotice('a', 'mail');
  system.removeNotice('a', 'mail');
  expect(counts()).toEqual([2, 1, 1]);
  system.removeSubjectById('c');
  expect(counts()).toEqual([1, 1, 1]);
  system.clearNotices('a');
  expect(counts()).toEqual([0, 0, 0]);
});

test('updates a badge with its subject, even if the subject is added later', async () => {
  const stage = await openStage();
  const [button, badge] = [new Node('button'), new Node('badge')];
  stage.canvas.addChild(button);
  const countLabel = badge.addComponent(Label);
  button.addComponent(Redot, { id: RedotID.SeasonTask, target: badge, showCount: true, countLabel });
  badge.active = false;
  await stage.run(0.02);
  notifySystem.addSubjects({ [RedotID.SeasonTask]: {} });
  notifySystem.addNotice(RedotID.SeasonTask);
  expect([badge.active, countLabel.string]).toEqual([true, '1']);
  notifySystem.clearNotices(RedotID.SeasonTask);
  expect(badge.active).toBe(false);
  notifySystem.clearSubjects();
});
