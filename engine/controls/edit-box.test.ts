import { expect, test } from 'vitest';
import { director, EditBox, Node } from '#engine';
import { setHost, plainHost } from '../host.ts';
import { openStage } from '../testing.ts';

async function box(props: Partial<EditBox> = {}) {
  await openStage();
  const node = new Node();
  node.setSize(100, 30);
  director.scene!.addChild(node);
  const log: string[] = [];
  for (const type of ['editing-did-began', 'text-changed', 'editing-did-ended']) {
    node.on(type, (edit: EditBox) => log.push(`${type} ${edit.string}`));
  }
  return { edit: node.addComponent(EditBox, props), log };
}

test('gives the focus to one edit box, and emits text-changed only for typing', async () => {
  const { edit, log } = await box({ maxLength: 3 });
  edit.string = 'a';
  edit.focus();
  edit.typed('豆豆👍🏽村');
  const other = edit.node.addComponent(EditBox);
  other.focus();
  expect(EditBox.current).toBe(other);
  other.node.active = false;
  expect(EditBox.current).toBeNull();
  expect(log).toEqual([
    'editing-did-began a',
    'text-changed 豆豆👍🏽',
    'editing-did-ended 豆豆👍🏽',
    'editing-did-began ',
    'editing-did-ended ',
  ]);
});

test('takes over the last typed text on closing, unless a listener has corrected it', async () => {
  const { edit, log } = await box();
  const shown: string[] = [];
  const close = () => edit.typed('12x');
  setHost({ ...plainHost(), openField: () => ({ show: (text) => shown.push(text), close }) });
  edit.node.on('text-changed', () => (edit.string = edit.string.replace(/\D/g, '')));
  edit.focus();
  edit.typed('1a');
  edit.blur();
  expect(edit.string).toBe('12');
  expect(log.filter((line) => line.startsWith('text-changed'))).toHaveLength(2);
  expect(shown).toContain('1');
});
