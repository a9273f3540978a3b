// Long runs that look for what short tests miss.

import { runBuilt } from './built.ts';
import './soak-players.ts';
import './soak-rules.ts';
import './soak-hands.ts';
import './soak-taps.ts';

process.exitCode = (await runBuilt('soak-frames')).status ?? 1;
