// Finds exported code that nothing in the project uses. Code that is kept for hosts is marked with @outside.

import fs from 'node:fs';
import path from 'node:path';
import { type ESTree, parseSync } from 'vite';
import { root } from './cache.ts';
import { filesBelow } from './sources.ts';

const ROOMS = ['engine', 'protocol', 'client', 'assets', 'art', 'server', 'tools', 'bench', 'e2e'];
const MARK = '@outside';
const WORD = /[A-Za-z_$][\w$]*/g;

export interface Member {
  file: string;
  line: number;
  name: string;
}
interface Declaration extends Member {
  /** Other modules may call it, and it isn't marked. */
  isOpen: boolean;
}

type Named = { type: string; name?: string };
const nameOf = (node: Named | null | undefined): string | undefined =>
  node?.type === 'Identifier' ? node.name : undefined;
const isFunction = (node: { type: string } | null | undefined): boolean =>
  node?.type === 'ArrowFunctionExpression' || node?.type === 'FunctionExpression';
const plain = (node: ESTree.Expression): ESTree.Expression =>
  node.type === 'TSAsExpression' || node.type === 'TSSatisfiesExpression' ? plain(node.expression) : node;

class Source {
  readonly declarations: Declaration[] = [];
  readonly words: string[];
  private readonly comments: readonly { start: number; end: number }[];

  constructor(
    private readonly file: string,
    private readonly text: string,
  ) {
    const { program, comments } = parseSync(file, text);
    this.comments = comments;
    let code = '';
    let at = 0;
    for (const { start, end } of comments) {
      code += text.slice(at, start);
      at = end;
    }
    this.words = (code + text.slice(at)).match(WORD) ?? [];
    for (const statement of program.body) this.readStatement(statement);
  }

  private isMarked({ start }: { start: number }): boolean {
    const comment = this.comments.findLast(({ end }) => end <= start);
    if (!comment || this.text.slice(comment.end, start).trim() !== '') return false;
    return this.text.slice(comment.start, comment.end).includes(MARK);
  }

  private add(name: string | undefined, node: { start: number }, isOpen: boolean): void {
    if (!name) return;
    const line = this.text.slice(0, node.start).split('\n').length;
    this.declarations.push({ file: this.file, line, name, isOpen: isOpen && !this.isMarked(node) });
  }

  private readStatement(statement: ESTree.Statement | ESTree.Directive): void {
    const isExport = statement.type === 'ExportNamedDeclaration';
    const node = isExport ? statement.declaration : statement;
    const isMarked = this.isMarked(statement);
    if (node?.type === 'ClassDeclaration') {
      this.add(nameOf(node.id), statement, isExport);
      this.readClass(node, isMarked);
    } else if (node?.type === 'FunctionDeclaration' || node?.type === 'TSEnumDeclaration') {
      if (isExport) this.add(nameOf(node.id), statement, true);
    } else if (node?.type === 'VariableDeclaration' && isExport) {
      for (const { id, init } of node.declarations) {
        this.add(nameOf(id as Named), statement, true);
        const value = init && plain(init);
        if (value?.type === 'ObjectExpression') this.readObject(value, isMarked);
      }
    }
  }

  private readClass({ body }: ESTree.Class, isMarked: boolean): void {
    for (const member of body.body) {
      if (member.type !== 'MethodDefinition' && member.type !== 'PropertyDefinition') continue;
      if (member.computed || (member.type === 'MethodDefinition' && member.kind === 'constructor')) continue;
      const isCalled = member.type === 'MethodDefinition' || isFunction(member.value);
      const isOpen = isCalled && !isMarked && !member.override && member.accessibility !== 'private';
      this.add(nameOf(member.key as Named), member, isOpen);
    }
  }

  private readObject({ properties }: ESTree.ObjectExpression, isMarked: boolean): void {
    for (const member of properties) {
      if (member.type !== 'Property' || member.computed || member.shorthand || !isFunction(member.value)) continue;
      this.add(nameOf(member.key as Named), member, !isMarked);
    }
  }
}

/** Lists names that occur only in their declaration. In `testing.ts` files, uses in tests count too. */
export function withoutCaller(): Member[] {
  const files = ROOMS.flatMap((room) => filesBelow(room).map((file) => `${room}/${file}`));
  const read = (file: string): string => fs.readFileSync(path.join(root, file), 'utf8');
  const sources = files
    .filter((file) => /(?<!\.test|\.d)\.tsx?$/.test(file))
    .map((file) => new Source(file, read(file)));
  const tested = new Set(
    files.filter((file) => file.endsWith('.test.ts')).flatMap((file) => read(file).match(WORD) ?? []),
  );
  const uses = new Map<string, number>();
  for (const word of sources.flatMap(({ words }) => words)) uses.set(word, (uses.get(word) ?? 0) + 1);
  const declarations = sources.flatMap((source) => source.declarations);
  for (const { name } of declarations) uses.set(name, uses.get(name)! - 1);
  const kept = new Set(
    Array.from(read('client/outside.ts').matchAll(/'\.\/(.+)'/g), ([, file]) => path.join('client', file!)),
  );
  return declarations
    .filter(({ file, name, isOpen }) => isOpen && uses.get(name) === 0 && file.startsWith('client/') && !kept.has(file))
    .filter(({ file, name }) => !(file.endsWith('/testing.ts') && tested.has(name)))
    .map(({ file, line, name }) => ({ file, line, name }));
}
