// The config tables, the same files that the client reads.

import type { ConfigRows } from '#client/forServer/tables.ts';

const FOLDER = '/assets/gameJson-assets/configs';
const files = import.meta.glob<readonly unknown[]>('/assets/gameJson-assets/configs/*.json', {
  eager: true,
  import: 'default',
});

export function rowsOf<File extends keyof ConfigRows>(file: File): readonly ConfigRows[File][] {
  return files[`${FOLDER}/${file}.json`] as readonly ConfigRows[File][];
}
