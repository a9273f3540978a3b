import { expect, test, vi } from 'vitest';
import { utils } from './utils.ts';

const u = utils;

test.each<[value: any, decimals: number, text: string]>([
  [0, 2, '0'],
  [undefined, 2, '0'],
  [9999.99, 2, '9,999'],
  [10001, 2, '1万'],
  [20100, 2, '2.01万'],
  [12345, 1, '1.2万'],
  [12345, 0, '1万'],
  [99999, 2, '9.99万'],
  [30000000, 2, '3,000万'],
  [123456789, 2, '1.23亿'],
  [1e16, 2, '1京'],
  ['9999999999999999', 2, '9,999.99兆'],
  [1.5e20, 2, '15,000京'],
  [-50000, 2, '-50000'],
  [0.5, 2, '0.5'],
  [{ low: 20100, high: 0 }, 2, '2.01万'],
])('formats %o with %i decimals as %s', (value, decimals, text) => expect(u.calcValueZh(value, decimals)).toBe(text));

test.each<[text: string, zh: boolean, shown: string]>([
  ['999', false, '999'],
  ['1234567', false, '1.23M'],
  ['100200', false, '100.2K'],
  ['1500000000000', false, '1.5T'],
  ['9999', true, '9,999'],
  ['102000', true, '10.2万'],
  ['12345678', true, '1,234.56万'],
  ['1234567890123456', true, '1.23e16'],
])('formats the text %s as %s', (text, zh, shown) => expect(u.calcValueStr(text, 2, zh)).toBe(shown));

test.each<[name: string, shown: unknown, expected: unknown]>([
  ['cut digits', [u.subStringNum(1.2345, 2), u.subStringNum(1.005, 2), u.subStringNum(3, 2)], [1.23, '1', 3]],
  ['cut digits of a tiny number', u.subStringNum(1.5e-7, 2), '0'],
  ['an exact quotient', u.bndivFloat('100200', '10000', 2), '10.0200'],
  ['groups', u.formatNumberWithSeparator(-1234567.891), '-1,234,567.891'],
  ['64 bits', u.longToStr({ low: -1, high: -1 }), '-1'],
  ['64 bits without a sign', u.longToStr({ low: -1, high: -1, unsigned: true }), '18446744073709551615'],
  ['the lower half', u.longToNum({ low: -1, high: 0 }), 2 ** 32 - 1],
  ['a sum', u.longNumMath('9007199254740993', 2, 'add'), '9007199254740995'],
])('formats numbers: %s', (_, shown, expected) => expect(shown).toEqual(expected));

test.each<[name: string, shown: unknown, expected: unknown]>([
  ['a Latin text', u.cutStr('abcdefgh', 6), 'abcd...'],
  ['a Chinese text', u.cutStr('一二三四五', 6), '一二...'],
  ['a mixed text', u.cutStr('ab一二三', 6), 'ab一...'],
  ['a text that fits', u.cutStr('abc', 5), 'abc'],
  ['a family', u.cutStr('一👨‍👩‍👧二三四五', 6), '一...'],
  ['the start', u.chineseSplitFunction('一二三四五六七八', 12), '一二三四五六'],
  ['the start before an emoji', u.chineseSplitFunction('一二😀', 6), '一二'],
  ['a short name', u.maskString('ab'), 'a*'],
  ['a name', u.maskString('abcde'), 'a***e'],
  ['a long name', u.maskString('abcdefgh'), 'ab****gh'],
  ['a name of emojis', [u.maskString('😀b😎'), u.formatName('😀二😎')], ['😀*😎', '😀***😎']],
  ['sentences', u.cutIntoSentence('你好。再见！'), ['你好。', '再见！']],
  ['a sentence beside an emoji', u.cutIntoSentence('好😀。好'), ['好😀。', '好😀']],
  ['placeholders', u.replaceStr('{ZWF}, {ZWF}', '$&'), '$&, {ZWF}'],
])('cuts and fills texts at whole characters: %s', (_, shown, expected) => expect(shown).toEqual(expected));

const DAY = 86400;
test.each<[shown: string, expected: string]>([
  [u.secondeTime2DHMS(DAY - 1), '23时59分'],
  [u.secondeTime2DHMS(DAY), '01天00时'],
  [u.secondeTime2DHMS(0), '0秒'],
  [u.secondTimestamp2TimeDHM(DAY + 3661), '01时01分'],
  [u.secondTimestamp2TimeDHM(120), '02分00秒'],
  [u.secondTimestamp2TimeDH(3725, '天', '小时', '分'), '01小时02分'],
  [u.secondTimestamp2TimeDH2(DAY + 3661, '天', '时', '分'), '1天1时'],
  [u.secondTimestamp2TimeDH2(3725, '天', '时', '分'), '1时2分'],
  [u.secondTimestamp2Time(DAY + 3725), '25:02:05'],
  [u.secondTimestamp2Time(-3), '00:00:00'],
  [u.secondTimestamp2TimeHM(3600), '1:'],
  [u.secondTimestamp2TimeHM2(3725), '01:02:'],
  [u.secondTimestamp2TimeMS(3725.9, '分', '秒'), '02分05秒'],
  [u.secondTimes2TimeHM(3725, ':', ':', true), '02:'],
  [u.formatShowTime(360_000_000), '100:00:00'],
  [u.formatSeconds(60), '0小时1分钟0秒'],
  [u.formatSeconds(3600, '小时', '分钟', '秒', true, true, true), '1小时'],
  [u.formatSeconds(3725, ':', ':', '', false, false, false, true), '01:02:05'],
])('formats a duration as %s', (shown, expected) => expect(shown).toBe(expected));

test('formats dates in the local time zone', () => {
  const date = new Date(2024, 2, 5, 9, 7, 2);
  const ms = date.getTime();
  expect([u.timestamp2Date(ms), u.timestamp2Date(ms, '', true)]).toEqual(['2024.03.05', '2024年03月05日']);
  expect(u.timestamp2All(ms)).toBe('2024-03-05 9:07:02');
  expect(u.formatTimeToDayOrTime(ms, 'DAY', '月', '日')).toBe('03月05日');
  expect(u.standardFormatDate(date, 'yy-M-dd hh:mm:ss q')).toBe('24-3-05 09:07:02 1');
  expect(u.calculateDaysToExpiration(0, 2 * DAY * 1000 - 1)).toBe(1);
});

test("reads the parameters of the page's URL", () => {
  vi.stubGlobal('location', { search: '?uid=7&name=%u5c0f%20a&flag&uid=8' });
  expect([u.getUrlParam('uid'), u.getUrlParam('id')]).toEqual(['7', null]);
  expect(u.getUrlAllParam()).toEqual({ uid: '8', name: '小 a', flag: '' });
  expect(u.parseUrlParam('a=1&a=2').a).toBe('1');
  vi.unstubAllGlobals();
});

test('copies records by the rules of each copy function', () => {
  const [dst, src] = [
    { a: 1, b: 2 },
    { a: null, b: 3, c: 4 },
  ];
  u.copyProp(src, dst);
  expect(dst).toEqual({ a: 1, b: 3 });
  u.copyProp(src, dst, 'force');
  expect(dst).toEqual({ a: null, b: 3 });
  u.copyProp(src, dst, 'join');
  expect(dst).toEqual(src);
  expect([u.safeNumber({ a: { b: '5' } }, 'a', 'b'), u.safeNumber({ a: 'x' }, 'a')]).toEqual([5, 0]);
  expect(u.exist({ a: 0 }, 'a')).toBe(true);
});
