// Where the accounts are kept: a file of lines, one for each confirmed change.

import fs from 'node:fs';
import path from 'node:path';
import { setTimeout as rest } from 'node:timers/promises';
import { promisify } from 'node:util';

/** Where a line stands. */
export interface Place {
  readonly at: number;
  readonly length: number;
}

/** The new places after `renew`. */
export interface Move {
  /** Of the new lines, in order. */
  places: readonly Place[];
  /** What stood from here on now stands `by` further on. */
  from: number;
  by: number;
}

export interface Journal {
  /** Opens the journal and hands over each line, the oldest first. The bytes are gone after the call. */
  read(each: (line: Buffer, place: Place) => void): void;
  lineAt(place: Place): Buffer;
  /** Throws when the line could not be kept; then nothing of it is. */
  append(line: string): Place;
  /**
   * Puts these lines in place of all that stand there now, and tells where they are. It takes its time, and what is
   * appended meanwhile follows them. After an error everything is as it was.
   */
  renew(lines: Iterable<string>, onMoved: (move: Move) => void): Promise<void>;
  /** Puts a copy aside before damaged lines are lost. */
  saveCopy(): void;
  close(): void;
}

/** Keeps the lines for as long as the object lives, so a test can restart its server on them. */
export class MemoryJournal implements Journal {
  lines: string[] = [];

  read(each: (line: Buffer, place: Place) => void): void {
    this.lines.forEach((line, at) => each(Buffer.from(line), { at, length: 1 }));
  }

  lineAt({ at }: Place): Buffer {
    return Buffer.from(this.lines[at]!);
  }

  append(line: string): Place {
    return { at: this.lines.push(line) - 1, length: 1 };
  }

  async renew(lines: Iterable<string>, onMoved: (move: Move) => void): Promise<void> {
    const from = this.lines.length;
    this.lines = [...lines];
    onMoved({ places: this.lines.map((_, at) => ({ at, length: 1 })), from, by: this.lines.length - from });
  }

  saveCopy(): void {}

  close(): void {}
}

const open = promisify(fs.open);
const read = promisify(fs.read);
const write = promisify(fs.write);
const sync = promisify(fs.fsync);
const BREAK = 10;
const CHUNK = 4 * 1024 * 1024;
/** Milliseconds for which others wait while the file is written anew, and that they have between two of them. */
const [SLICE, PAUSE] = [1, 4];
/** Bytes that are copied in one go at the end of it, when nobody writes much meanwhile. */
const REST = 64 * 1024;
const PRIVATE = 0o600;

/** Node's own way to make all folders at once never ends where none can be made, such as in /proc. */
function makeFolder(folder: string): void {
  if (fs.existsSync(folder)) return;
  makeFolder(path.dirname(folder));
  fs.mkdirSync(folder);
}

export class FileJournal implements Journal {
  private file = -1;
  private size = 0;

  constructor(private readonly name: string) {}

  /** What takes the file's place when it is complete. */
  private get draft(): string {
    return `${this.name}.new`;
  }

  read(each: (line: Buffer, place: Place) => void): void {
    makeFolder(path.dirname(this.name));
    fs.rmSync(this.draft, { force: true });
    this.file = fs.openSync(this.name, fs.constants.O_RDWR | fs.constants.O_CREAT, PRIVATE);
    this.size = 0;
    let buffer = Buffer.allocUnsafe(CHUNK);
    let filled = 0;
    for (;;) {
      const got = fs.readSync(this.file, buffer, filled, buffer.length - filled, this.size + filled);
      if (got === 0) break;
      filled += got;
      let from = 0;
      for (let end = buffer.indexOf(BREAK); end >= 0 && end < filled; end = buffer.indexOf(BREAK, from)) {
        each(buffer.subarray(from, end), { at: this.size + from, length: end - from });
        from = end + 1;
      }
      buffer.copyWithin(0, from, filled);
      this.size += from;
      filled -= from;
      if (filled === buffer.length) buffer = Buffer.concat([buffer], 2 * filled);
    }
    // What follows the last line break was being written when the server died: nobody was told of it.
    if (filled > 0) fs.ftruncateSync(this.file, this.size);
  }

  lineAt({ at, length }: Place): Buffer {
    const line = Buffer.allocUnsafe(length);
    for (let done = 0; done < length;) {
      const got = fs.readSync(this.file, line, done, length - done, at + done);
      if (got === 0) throw new Error(`${this.name} has become shorter`);
      done += got;
    }
    return line;
  }

  append(line: string): Place {
    const bytes = Buffer.from(`${line}\n`);
    const at = this.size;
    try {
      put(this.file, bytes, at);
    } catch (error) {
      fs.ftruncateSync(this.file, at);
      throw error;
    }
    this.size += bytes.length;
    return { at, length: bytes.length - 1 };
  }

  async renew(lines: Iterable<string>, onMoved: (move: Move) => void): Promise<void> {
    const old = this.file;
    const from = this.size;
    const draft = await open(this.draft, 'w+', PRIVATE);
    /** Once this journal is closed, another server may have the file. */
    const goOn = (): void => {
      if (this.file !== old) throw new Error('the journal was closed');
    };
    try {
      goOn();
      const places = await writeLines(draft, lines, goOn);
      const last = places.at(-1);
      const by = (last ? last.at + last.length + 1 : 0) - from;
      let copied = from;
      // While the disk keeps what was copied, more is appended: who changes something all the time must not put off the end.
      let most = REST / 2;
      do {
        most *= 2;
        for (const end = this.size; copied < end; goOn()) {
          const { buffer, bytesRead } = await read(
            old,
            Buffer.allocUnsafe(CHUNK),
            0,
            Math.min(CHUNK, end - copied),
            copied,
          );
          await putLater(draft, buffer.subarray(0, bytesRead), copied + by);
          copied += bytesRead;
        }
        await sync(draft);
        goOn();
      } while (this.size - copied > most);
      put(draft, this.lineAt({ at: copied, length: this.size - copied }), copied + by);
      this.replace(draft);
      this.size += by;
      onMoved({ places, from, by });
    } catch (error) {
      fs.closeSync(draft);
      if (this.file === old) fs.rmSync(this.draft, { force: true });
      throw error;
    }
  }

  private replace(draft: number): void {
    const old = this.file;
    // Windows replaces no file that is open.
    const isWindows = process.platform === 'win32';
    if (isWindows) fs.closeSync(old);
    try {
      fs.renameSync(this.draft, this.name);
    } catch (error) {
      if (isWindows) this.file = fs.openSync(this.name, 'r+');
      throw error;
    }
    this.file = draft;
    // A large file that nobody needs any more takes a while to go.
    if (!isWindows) fs.close(old);
  }

  saveCopy(): void {
    fs.copyFileSync(this.name, `${this.name}.damaged-${Date.now()}`);
  }

  close(): void {
    if (this.file >= 0) fs.closeSync(this.file);
    this.file = -1;
  }
}

function put(file: number, bytes: Buffer, at: number): void {
  for (let done = 0; done < bytes.length;) done += fs.writeSync(file, bytes, done, bytes.length - done, at + done);
}

async function putLater(file: number, bytes: Buffer, at: number): Promise<void> {
  for (let done = 0; done < bytes.length;) {
    done += (await write(file, bytes, done, bytes.length - done, at + done)).bytesWritten;
  }
}

/** Asks for a few lines at a time, and lets others work between them. */
async function writeLines(file: number, lines: Iterable<string>, goOn: () => void): Promise<Place[]> {
  const places: Place[] = [];
  let batch: string[] = [];
  let [start, at] = [0, 0];
  let begun = performance.now();
  const flush = async (): Promise<void> => {
    await putLater(file, Buffer.from(batch.join('')), start);
    await rest(PAUSE);
    goOn();
    batch = [];
    start = at;
    begun = performance.now();
  };
  for (const line of lines) {
    batch.push(line, '\n');
    const length = Buffer.byteLength(line);
    places.push({ at, length });
    at += length + 1;
    if (performance.now() - begun > SLICE) await flush();
  }
  await flush();
  return places;
}
