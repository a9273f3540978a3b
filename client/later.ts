// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { LayerClass, UILayer } from './framework/ui/UILayer.ts';

declare global {
  interface ApcMembers {
    // The farm's own
    /** Choosing ground and roads to paint. */
    ManorTerrainSelectView?: LayerClass<UILayer & { switchTo(extra: object): void }>;

    // The card room's own
    SuperValueGiftDialog?: LayerClass;

    AccreditDialog?: LayerClass;
    AuthRewardDialog?: LayerClass;
    ManorPromotionTitleDialog?: LayerClass;
  }
}
