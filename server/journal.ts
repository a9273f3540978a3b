// Where the accounts are kept: a file of lines, one for each confirmed change.
import fs from 'node:fs';
import path from 'node:path';

export interface Journal {
  read(): string[];
  /** Throws when the line could not be kept; then nothing of it is. */
  append(line: string): void;
  /** Puts these lines in place of all others. */
  rewrite(lines: string[]): void;
  /** Puts a copy aside before damaged lines are lost. */
  saveCopy(): void;
  close(): void;
}

/** Keeps the lines for as long as the object lives, so a test can restart its server on them. */
export class MemoryJournal implements Journal {
  lines: string[] = [];

  read(): string[] {
    return [...this.lines];
  }

  append(line: string): void {
    this.lines.push(line);
  }

  rewrite(lines: string[]): void {
    this.lines = lines;
  }

  saveCopy(): void {}

  close(): void {}
}

export class FileJournal implements Journal {
  private file = -1;
  private size = 0;

  constructor(private readonly name: string) {}

  read(): string[] {
    if (!fs.existsSync(this.name)) return [];
    const text = fs.readFileSync(this.name, 'utf8');
    // What follows the last line break was being written when the server died: nobody was told of it.
    return text
      .slice(0, text.lastIndexOf('\n') + 1)
      .split('\n')
      .slice(0, -1);
  }

  append(line: string): void {
    const bytes = Buffer.from(`${line}\n`);
    try {
      for (let done = 0; done < bytes.length;) {
        done += fs.writeSync(this.file, bytes, done, bytes.length - done, this.size + done);
      }
      this.size += bytes.length;
    } catch (error) {
      fs.ftruncateSync(this.file, this.size);
      throw error;
    }
  }

  rewrite(lines: string[]): void {
    this.close();
    const text = lines.map((line) => `${line}\n`).join('');
    fs.mkdirSync(path.dirname(this.name), { recursive: true });
    const next = fs.openSync(`${this.name}.new`, 'w', 0o600);
    fs.writeFileSync(next, text);
    fs.fsyncSync(next);
    fs.renameSync(`${this.name}.new`, this.name);
    this.file = next;
    this.size = Buffer.byteLength(text);
  }

  saveCopy(): void {
    fs.copyFileSync(this.name, `${this.name}.damaged-${Date.now()}`);
  }

  close(): void {
    if (this.file >= 0) fs.closeSync(this.file);
    this.file = -1;
  }
}
