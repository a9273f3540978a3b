import { spawnSync } from 'node:child_process';
import path from 'node:path';
import { build } from 'vite';
import { protocol } from '../tools/protocol.ts';

/** Builds a file of this folder and runs it in a process of its own. */
export async function runBuilt(name: string, output: 'inherit' | 'pipe' = 'inherit') {
  return spawnSync(process.execPath, [await buildFile(name)], {
    encoding: 'utf8',
    stdio: ['ignore', output, 'inherit'],
  });
}

/** Returns the path of the built file. */
export async function buildFile(name: string): Promise<string> {
  const outDir = path.resolve('.cache/bench', name);
  await build({
    configFile: false,
    logLevel: 'error',
    plugins: [protocol()],
    build: { ssr: `bench/${name}.ts`, outDir, emptyOutDir: true, target: 'es2022' },
    oxc: { jsx: { runtime: 'automatic', importSource: '#engine', development: false } },
  });
  return path.join(outDir, `${name}.js`);
}
