import { expect, test } from 'vitest';
import { director, Label, Node, RichText } from '#engine';
import { openStage } from '../testing.ts';
import { breakLines } from './lines.ts';
import { escapeMarkup, parseMarkup } from './markup.ts';
import { charsOf, typeMeasure } from './measure.ts';

const STYLE = { font: 'any', fontSize: 1, bold: false };
const linesOf = (text: string, limit: number) => {
  const chars = charsOf(text);
  const widths = chars.map((char) => typeMeasure.char(char, STYLE));
  return breakLines(chars, widths, limit).map(({ start, end }) => chars.slice(start, end).join(''));
};

test.each([
  ['between Chinese characters', '恭喜获得奖励', 4, ['恭喜获得', '奖励']],
  ['between words', 'one two three', 4, ['one two', 'three']],
  ['a word and Chinese', '购买VIP会员', 3, ['购买', 'VIP会', '员']],
  ['no closing punctuation first', '恭喜获得，奖励', 4, ['恭喜获', '得，奖励']],
  ['no opening punctuation last', '恭喜得《豆豆》', 4, ['恭喜得', '《豆豆》']],
  ['a word longer than the line', '1234567890', 2.2, ['1234', '5678', '90']],
  ['line ends', '一\n\n二', 9, ['一', '', '二']],
  ['spaces at the break vanish', '豆豆 村', 2, ['豆豆', '村']],
  ['one character wider than the line', '豆豆', 0.5, ['豆', '豆']],
  ['a family is one character', '👨‍👩‍👧豆豆', 2, ['👨‍👩‍👧豆', '豆']],
])('lines break: %s', (_, text, limit, lines) => expect(linesOf(text, limit)).toEqual(lines));

test.each([
  [
    'colour with either closer',
    '<color=#ff0000>红</c>白<color=#00FF00>绿</color>',
    [
      ['红', { color: 0xff0000 }],
      ['白', {}],
      ['绿', { color: 0xff00 }],
    ],
  ],
  [
    'the last colour opened holds',
    '<color=#ffffff>a<color=#f0ff71>b<color=#ffffff>c</color>',
    [
      ['a', { color: 0xffffff }],
      ['b', { color: 0xf0ff71 }],
      ['c', { color: 0xffffff }],
    ],
  ],
  [
    'size, bold and a link',
    '<size=30><b>大</b></size><on click="onShop">买</on>',
    [
      ['大', { size: 30, bold: true }],
      ['买', { click: 'onShop' }],
    ],
  ],
  [
    'closers without openers',
    '</b>a</size><br/>b',
    [
      ['a', {}],
      ['\n', {}],
      ['b', {}],
    ],
  ],
  ['anything else shows as typed', '<img src=x>1 < 2', [['<img src=x>1 < 2', {}]]],
  ['escaped names', `<b>${escapeMarkup('<size=99>')}</b>`, [['<size=99>', { bold: true }]]],
])('markup: %s', (_, source, spans) =>
  expect(parseMarkup(source).map(({ text, style }) => [text, style])).toEqual(spans),
);

const labelOf = (props: Partial<Label>, width = 0, height = 0) => {
  const node = new Node();
  node.setSize(width, height);
  return node.addComponent(Label, { fontSize: 20, lineHeight: 25, ...props });
};

test('a label sizes its node as soon as the text is set', () => {
  const label = labelOf({ string: '豆豆' });
  expect(label.node).toMatchObject({ width: 40, height: 25 });
  label.string = '豆豆村\n12';
  expect(label.node).toMatchObject({ width: 60, height: 50 });
});

test('a label with a fixed width can adapt its height', () => {
  const label = labelOf({ string: '一二三四五', overflow: 'resize-height' }, 60, 10);
  expect(label.node).toMatchObject({ width: 60, height: 50 });
  label.node.width = 100;
  expect(label.node.height).toBe(25);
  label.overflow = 'clamp';
  label.string = '一二三四五六';
  expect(label.node).toMatchObject({ width: 100, height: 25 });
});

test.each([
  ['fits', '豆豆', 60, 25, 20],
  ['a number on one line', '1234567890', 55, 60, 10],
  ['wraps when there is room', '一二三四五六', 60, 50, 20],
  ['a name in a low box', '一二三四五六', 60, 20, 10],
])('shrinks text to fit its box: %s', (_, string, width, height, size) => {
  const drawn: number[] = [];
  const label = labelOf({ string, overflow: 'shrink' }, width, height);
  label.paint({ quad() {}, later() {}, text: (run) => drawn.push(run.fontSize) });
  expect(drawn[0]).toBe(size);
});

test('shrinks a fractional font size to a whole one', () => {
  const label = labelOf({ string: '豆豆', fontSize: 17.5, overflow: 'shrink' }, 33, 25);
  const drawn: number[] = [];
  label.paint({ quad() {}, later() {}, text: (run) => drawn.push(run.fontSize) });
  expect(drawn).toEqual([16]);
});

test('rich text applies its markup, and calls the handler of a tapped link', async () => {
  await openStage();
  const node = new Node();
  director.scene!.addChild(node);
  const text = node.addComponent(RichText, { fontSize: 20, lineHeight: 25, string: '去<on click="buy">购买</on>' });
  expect(node).toMatchObject({ width: 60, height: 25 });
  const calls: string[] = [];
  text.owner = { buy: () => calls.push('buy') };
  const tap = (x: number) => node.emit('touch-end', { getLocation: () => node.toWorld({ x, y: 0 }) });
  tap(-25);
  tap(25);
  expect(calls).toEqual(['buy']);
  text.string = '<size=40>大</size>小';
  expect(node).toMatchObject({ width: 60, height: 52 });
});
