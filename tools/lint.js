// Linter rules of this project: `borders` checks imports against `layers.ts`, `server-time` forbids the device's time in
// screens.

import path from 'node:path';
import { runnerImport } from 'vite';

const options = { configFile: false, logLevel: 'error' };
const { module } = await runnerImport(path.join(import.meta.dirname, 'layers.ts'), options);
const { mayUse, groupOf } = module;
const root = path.resolve(import.meta.dirname, '..');

/** The file that an import refers to, or null for a package. */
function targetOf(file, source) {
  if (source === '#engine') return path.join(root, 'engine/index.ts');
  if (source.startsWith('#')) return path.join(root, source.slice(1));
  return source.startsWith('.') ? path.resolve(path.dirname(file), source) : null;
}

const isForTests = (file) => /\.test\.tsx?$|(testing|fuzz)\.ts$/.test(file);

const isTypeOnly = ({ importKind, exportKind, specifiers }) =>
  importKind === 'type' ||
  exportKind === 'type' ||
  (specifiers?.length > 0 && specifiers.every((one) => one.importKind === 'type'));

const borders = {
  create(context) {
    if (isForTests(context.filename)) return {};
    const user = groupOf(context.filename);
    const isServer = path.relative(root, context.filename).startsWith('server/');
    const check = (node) => {
      const target = node.source && targetOf(context.filename, node.source.value);
      if (!target) return;
      if (isServer && /^client\/(?!forServer\/)/.test(path.relative(root, target)))
        context.report({ node, message: 'the server imports from client/ through client/forServer alone' });
      const used = groupOf(target);
      if (!isTypeOnly(node) && !mayUse(user, used))
        context.report({ node, message: `"${user}" must not use "${used}" (tools/layers.ts)` });
    };
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};

/** Screens must use the server's time, since the device's time may be wrong or change. */
const serverTime = {
  create(context) {
    const file = path.relative(root, context.filename);
    if (!/^client\/(room|activity|hall|shop|src\/manor)\//.test(file) || isForTests(file)) return {};
    const report = (node) => context.report({ node, message: 'use serverNow() of client/core/data/serverTime.ts' });
    return {
      MemberExpression(node) {
        if (node.object.name === 'Date' && node.property.name === 'now') report(node);
      },
      NewExpression(node) {
        if (node.callee.name === 'Date' && node.arguments.length === 0) report(node);
      },
    };
  },
};

export default { meta: { name: 'house' }, rules: { borders, 'server-time': serverTime } };
