// Development only: records the text cache in the browser and offers it as files to download.

import { logger } from '#engine/log.ts';
import type { LetterRecord, Measures } from './FontTextCache.ts';

const log = logger('boot');

const MEASURES = 'measureCache';
const LETTERS = 'letterCache';
/** Delay of the first recording, and intervals of recording and counting. */
const START_DELAY_MS = 1000;
const RECORD_MS = 3000;
const COUNT_MS = 5000;

const PANEL_STYLE =
  'position:fixed;top:10px;right:10px;z-index:9;padding:8px;background:#000a;color:#fff;font:12px sans-serif';

type Found = () => { measures: Measures; letters: LetterRecord[] };

function read(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? '{}');
  } catch (error) {
    log.warn(`获取本地缓存失败 ${key}:`, error);
    return {};
  }
}

function write(key: string, value: object): void {
  try {
    localStorage.setItem(key, JSON.stringify(value));
  } catch (error) {
    log.warn(`保存本地缓存失败 ${key}:`, error);
  }
}

const storedMeasures = (): Measures => (read(MEASURES) ?? {}) as Measures;
function storedLetters(): LetterRecord[] {
  const stored = read(LETTERS);
  return Array.isArray(stored) ? stored : [];
}

const idOf = ({ char, hash }: LetterRecord): string => `${char.codePointAt(0)}${hash}`;

/** Adds new entries; existing ones stay. */
export function record({ measures, letters }: ReturnType<Found>): void {
  const known = storedMeasures();
  if (Object.keys(measures).some((key) => !(key in known))) write(MEASURES, { ...measures, ...known });
  const byId = new Map(storedLetters().map((letter) => [idOf(letter), letter]));
  const fresh = letters.filter((letter) => !byId.has(idOf(letter)));
  if (fresh.length > 0) write(LETTERS, [...byId.values(), ...fresh]);
}

function download(name: string, data: object): void {
  try {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(new Blob([JSON.stringify(data, null, 2)], { type: 'application/json' }));
    link.download = name;
    link.click();
    URL.revokeObjectURL(link.href);
    log.info(`已下载缓存文件: ${name}`);
  } catch (error) {
    log.warn(`下载文件失败 ${name}:`, error);
  }
}

function offer(panel: HTMLElement, label: string, what: string, key: string, stored: () => object): void {
  const button = document.createElement('button');
  button.textContent = label;
  button.addEventListener('click', () => {
    const data = stored();
    const count = Object.keys(data).length;
    if (count === 0) {
      log.warn(`暂无${what}缓存数据可下载`);
      return;
    }
    download(`${key}.json`, data);
    log.info(`已下载${what}缓存数据，共 ${count} 条`);
  });
  panel.append(button);
}

function showPanel(): void {
  const panel = document.createElement('div');
  panel.style.cssText = PANEL_STYLE;
  const counts = document.createElement('div');
  const count = (): void => {
    counts.innerHTML = `测量: ${Object.keys(storedMeasures()).length} 条<br>字符: ${storedLetters().length} 条`;
  };
  count();
  panel.append(counts);
  offer(panel, '下载测量缓存', '测量', MEASURES, storedMeasures);
  offer(panel, '下载字符缓存', '字符', LETTERS, storedLetters);
  document.body.append(panel);
  setInterval(count, COUNT_MS);
  log.info('字体缓存下载按钮已创建');
}

export function recordTexts(found: Found): void {
  setTimeout(() => {
    showPanel();
    setInterval(() => record(found()), RECORD_MS);
  }, START_DELAY_MS);
}
