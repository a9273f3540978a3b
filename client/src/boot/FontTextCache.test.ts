import { expect, test, vi } from 'vitest';
import { readLetters, readMeasures, writeLetters, writeMeasures } from './FontTextCache.ts';
import { record } from './FontTextRecorder.ts';

const FONT = "'Noto Sans SC',sans-serif";

test('reads the measured widths and drawn letters of an earlier run', () => {
  const widths = [
    { font: FONT, bold: false, char: 'a', width: 0.5 },
    { font: FONT, bold: true, char: '，', width: 1 },
  ];
  const measures = writeMeasures(widths);
  expect(measures).toEqual({ [`100px ${FONT}🎮a`]: 50, [`bold 100px ${FONT}🎮，`]: 100 });
  expect(readMeasures(measures)).toEqual(widths);
  expect(
    readMeasures({ '60px Arial🎮i': 15, '60px Arial🎮two': 90, 'no font': 3, '60px Arial🎮x': null as never }),
  ).toEqual([{ font: 'Arial', bold: false, char: 'i', width: 0.25 }]);

  const letters = [
    { char: 'a', font: FONT, bold: false, fontSize: 30, edge: 0 },
    { char: '豆', font: FONT, bold: true, fontSize: 24, edge: 2 },
  ];
  const records = writeLetters(letters, measures);
  expect(records).toMatchObject([
    { hash: `|30${FONT}ffffffff`, measure: 15, fontDesc: `30px ${FONT}`, isOutlined: false },
    { hash: `|bold 24${FONT}ffffffff2ffffffff`, measure: 24, margin: 2, isOutlined: true },
  ]);
  expect(readLetters(records)).toEqual(letters);
});

test('records only new letters, and ignores damaged records', () => {
  const kept = new Map([['letterCache', '{"no":"list"}'], ['measureCache', '{']]); // prettier-ignore
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
  });
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const letter = (char: string) => writeLetters([{ char, font: FONT, bold: false, fontSize: 30, edge: 0 }], {});
  record({ measures: { a: 1 }, letters: letter('a') });
  expect(warn).toHaveBeenCalledWith('[boot]', '获取本地缓存失败 measureCache:', expect.any(SyntaxError));
  record({ measures: { a: 2, b: 3 }, letters: [...letter('a'), ...letter('b')] });
  expect(JSON.parse(kept.get('measureCache')!)).toEqual({ a: 1, b: 3 });
  expect(JSON.parse(kept.get('letterCache')!)).toEqual([...letter('a'), ...letter('b')]);
});
