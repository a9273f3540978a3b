// Runs a TypeScript tool: node tools/run.js tools/NAME.ts ARGUMENTS

import path from 'node:path';
import { runnerImport } from 'vite';

const options = { configFile: false, logLevel: 'error' };
const load = async (name) => (await runnerImport(path.resolve(name), options)).module;

const [, , file, ...words] = process.argv;
const { protocol } = await load('tools/protocol.ts');
process.argv = [process.argv[0], file, ...words];
await runnerImport(path.resolve(file), { ...options, plugins: [protocol()] });
