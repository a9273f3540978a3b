// Measures the server with very many accounts.

import { runBuilt } from './built.ts';

const figures = (await runBuilt('accounts-load', 'pipe')).stdout;
for (const [name, value] of Object.entries<number>(JSON.parse(figures))) console.log(`${name}: ${value.toFixed(2)}`);
