// node tools/make.mjs KEY SOUNDKEY    a process of its own, because drawing takes all processors
import { fileURLToPath } from 'node:url';
import { runnerImport } from 'vite';

const file = fileURLToPath(new URL('make.ts', import.meta.url));
const { module } = await runnerImport(file, { configFile: false, logLevel: 'error' });
await module.make(...process.argv.slice(2));
