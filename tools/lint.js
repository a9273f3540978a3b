// The linter's side of the house rules, also in the editor: code imports only what its room may use.

import path from 'node:path';
import { runnerImport } from 'vite';

const options = { configFile: false, logLevel: 'error' };
const { module } = await runnerImport(path.join(import.meta.dirname, 'layers.ts'), options);
const { mayUse, placeOf } = module;
const root = path.resolve(import.meta.dirname, '..');

/** Where an import leads, or null for a package. */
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
    const user = placeOf(context.filename);
    const isServer = path.relative(root, context.filename).startsWith('server/');
    const check = (node) => {
      const target = node.source && targetOf(context.filename, node.source.value);
      if (!target) return;
      if (isServer && /^client\/(?!forServer\/)/.test(path.relative(root, target)))
        context.report({ node, message: 'the server imports from client/ through client/forServer alone' });
      const used = placeOf(target);
      if (!isTypeOnly(node) && !mayUse(user, used))
        context.report({ node, message: `"${user}" must not use "${used}" (tools/layers.ts)` });
    };
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};

/** What screens count or compare is the server's time: the device's date may be wrong, and changes. */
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
