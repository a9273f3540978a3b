// Runs a TypeScript tool: node tools/run.js tools/NAME.ts, then the tool's own words.
import path from 'node:path';
import { runnerImport } from 'vite';

const [, , file, ...words] = process.argv;
process.argv = [process.argv[0], file, ...words];
await runnerImport(path.resolve(file), { configFile: false, logLevel: 'error' });
