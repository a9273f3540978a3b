// Writes compressed copies of scripts and data beside the built files; the server sends them instead.

import fs from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const brotli = promisify(brotliCompress);
const zip = promisify(gzip);
const TEXT = /\.(js|css|html|json|txt)$/;

async function compress(file: string): Promise<void> {
  const data = await fs.readFile(file);
  if (data.length < 1000) return;
  // The highest quality takes ten times as long for two percent.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_SIZE_HINT]: data.length };
  await Promise.all([
    brotli(data, { params }).then((small) => fs.writeFile(`${file}.br`, small)),
    zip(data).then((small) => fs.writeFile(`${file}.gz`, small)),
  ]);
}

export const compressed = (): Plugin => {
  let folder = '';
  return {
    name: 'compressed',
    apply: (config, { command, mode }) => command === 'build' && mode === 'production' && !config.build?.ssr,
    configResolved(config) {
      folder = path.resolve(config.root, config.build.outDir);
    },
    async closeBundle() {
      const files = (await fs.readdir(folder, { recursive: true })).filter((file) => TEXT.test(file));
      await Promise.all(files.map((file) => compress(path.join(folder, file))));
    },
  };
};
