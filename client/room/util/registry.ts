// Registers the rules for other bundles, which reach them by name. The rules themselves don't need it, since the server uses
// them too.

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
