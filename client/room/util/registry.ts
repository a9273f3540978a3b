// What other bundles reach by name. The rules themselves know no registry: the server uses them too.

import { apc } from '#client/framework/apc.ts';
import { PokerAttributes } from '#client/room/main/poker/PokerAttributes.ts';
import { Pattern, PatternColor } from '#client/room/main/PokerEunm.ts';
import { VazMod } from './mon/VazMod.ts';

declare global {
  interface ApcMembers {
    VazMod: typeof VazMod;
    Pattern: typeof Pattern;
    PatternColor: typeof PatternColor;
  }
  interface Doors {
    PokerAttributes?: typeof PokerAttributes;
  }
}

apc.defineVar('VazMod', VazMod);
apc.defineVar('PokerAttributes', PokerAttributes);
apc.defineVar('Pattern', Pattern);
apc.defineVar('PatternColor', PatternColor);
