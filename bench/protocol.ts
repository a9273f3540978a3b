// Measures the messages: loading their schema, and encoding and decoding them against the bare runtime.

import { runBuilt } from './built.ts';

const { stdout } = await runBuilt('protocol-load', 'pipe');
const figures = JSON.parse(stdout.trim().split('\n').at(-1)!) as Record<string, number>;
for (const [name, value] of Object.entries(figures)) console.log(`${name}: ${value.toFixed(2)}`);
