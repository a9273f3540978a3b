import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Changeable<Row> = { -readonly [Column in keyof Row]: Row[Column] };

const pathOf = (file: string): string =>
  path.resolve(import.meta.dirname, `../../assets/gameJson-assets/configs/${file}.json`);

export const readRows = <File extends keyof ConfigRows>(file: File): Changeable<ConfigRows[File]>[] =>
  JSON.parse(readFileSync(pathOf(file), 'utf8'));

const cell = (value: unknown): string => {
  const text = JSON.stringify(value);
  return Array.isArray(value) ? text.replaceAll(',', ', ') : text;
};
const line = (row: object): string =>
  `  { ${Object.entries(row)
    .map(([column, value]) => `"${column}": ${cell(value)}`)
    .join(', ')} }`;

/** One row per line, for readable diffs. */
export const textOf = (rows: readonly object[]): string => `[\n${rows.map(line).join(',\n')}\n]\n`;

export const writeText = (file: string, text: string): void => writeFileSync(pathOf(file), `${text}\n`);

export const writeRows = <File extends keyof ConfigRows>(file: File, rows: readonly ConfigRows[File][]): void =>
  writeFileSync(pathOf(file), textOf(rows));
