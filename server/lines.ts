// The lines of the accounts file: [checksum,time,⇥player,"section",⇥content,⇥player,"section",⇥content]
// JSON text has no tabs of its own. So the parts of a line are found without reading what stands in them, and a start
// with very many accounts takes no longer than the disk.

import { crc32 } from 'node:zlib';

export interface Change {
  uid: number;
  section: string;
  /** The section's whole new content. */
  text: string;
}
/** A change in the bytes of its line. */
interface Part {
  uid: number;
  section: string;
  from: number;
  to: number;
}

const [TAB, COMMA] = [9, 44];

export function lineOf(time: number, changes: readonly Change[]): string {
  const parts = changes.map(({ uid, section, text }) => `,\t${uid},${JSON.stringify(section)},\t${text}`);
  const body = `${time}${parts.join('')}]`;
  return `[${crc32(body)},${body}`;
}

/** The line with a right checksum, also if somebody's hand or an earlier version wrote it. Null when it is damaged. */
export function soundLine(line: Buffer): Buffer | null {
  const comma = line.indexOf(COMMA);
  if (comma > 0 && crc32(line.subarray(comma + 1)) === Number(line.toString('latin1', 1, comma))) return line;
  try {
    return Buffer.from(rewritten(JSON.parse(line.toString())));
  } catch {
    return null;
  }
}

function rewritten(content: unknown[]): string {
  const isOld = Array.isArray(content[0]);
  const words = isOld ? content.flat() : content.slice(2);
  const changes = Array.from({ length: words.length / 3 }, (_, i): Change => {
    const [uid, section, data] = words.slice(3 * i);
    if (!Number.isSafeInteger(uid) || typeof section !== 'string') throw new Error('no change');
    return { uid: uid as number, section, text: JSON.stringify(data) };
  });
  return lineOf(isOld ? 0 : Number(content[1]), changes);
}

export const timeOf = (line: Buffer): number => {
  const from = line.indexOf(COMMA) + 1;
  return Number.parseInt(line.toString('latin1', from, from + 16), 10);
};

export function* partsOf(line: Buffer): Generator<Part> {
  for (let start = line.indexOf(TAB); start >= 0;) {
    const from = line.indexOf(TAB, start + 1) + 1;
    const end = line.indexOf(TAB, from);
    // 100001,"purse",
    const head = line.toString('latin1', start + 1, from - 3);
    const comma = head.indexOf(',');
    const to = (end < 0 ? line.length : end) - 1;
    yield { uid: Number(head.slice(0, comma)), section: head.slice(comma + 2), from, to };
    start = end;
  }
}
