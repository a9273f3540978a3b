// The linter's side of the house rules, also in the editor: code imports only what its room may use.
import path from 'node:path';
import { runnerImport } from 'vite';

const options = { configFile: false, logLevel: 'error' };
const { module } = await runnerImport(path.join(import.meta.dirname, 'layers.ts'), options);
const { mayUse, placeOf } = module;
const root = path.resolve(import.meta.dirname, '..');

/** Where an import leads, or null for a package. */
function targetOf(file, source) {
  if (source === '#engine') return path.join(root, 'client/engine/index.ts');
  if (source.startsWith('#')) return path.join(root, source.slice(1));
  return source.startsWith('.') ? path.resolve(path.dirname(file), source) : null;
}

const isTypeOnly = ({ importKind, exportKind, specifiers }) =>
  importKind === 'type' ||
  exportKind === 'type' ||
  (specifiers?.length > 0 && specifiers.every((one) => one.importKind === 'type'));

const borders = {
  create(context) {
    if (/\.test\.tsx?$|(testing|fuzz)\.ts$/.test(context.filename)) return {};
    const user = placeOf(context.filename);
    const check = (node) => {
      const target = node.source && !isTypeOnly(node) && targetOf(context.filename, node.source.value);
      if (!target) return;
      const used = placeOf(target);
      if (!mayUse(user, used)) context.report({ node, message: `"${user}" must not use "${used}"` });
    };
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};

export default { meta: { name: 'house' }, rules: { borders } };
