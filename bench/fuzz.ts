// Random tests that run longer than those of `npm test`.

import { runBuilt } from './built.ts';
import './fuzz-players.ts';
import './fuzz-rules.ts';
import './fuzz-hands.ts';
import './fuzz-taps.ts';

process.exitCode = (await runBuilt('fuzz-frames')).status ?? 1;
