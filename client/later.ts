// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { AudioClip, SpriteFrame } from '#engine';
import type { AssetRoute } from './framework/res/res-route.ts';
import type { Retainer } from './framework/retainer/retainer.ts';
import type { LayerClass } from './framework/ui/UILayer.ts';

declare global {
  interface ApcMembers {
    /** What the framework reads of the build and the host. */
    game?: { SCENE: number; PFID: number; ISAPP: number; SERVERTYPE: number };
    /** What the framework reads of the device. */
    sys?: {
      Width: number;
      Height: number;
      safeArea: { left: number; right: number; top: number; bottom: number };
      sceenType: number;
    };
    manor?: { audio: { getSound(id: number): AssetRoute<AudioClip> } };
    ManorAudioID?: { ManorMusic: number };
    modFun?: { playClickAudio(): void };
    ModLoadAsset?: { loadGather(kind: number, url: string, retainer: Retainer): Promise<SpriteFrame | null> };
    user?: { titleSeason: number };

    ActivityDialog?: LayerClass;
    DailyGiftDialog?: LayerClass;
    NoviceGiftPackagesDialog?: LayerClass;
    PreferentialDialog?: LayerClass;
    ReturnGiftDialog?: LayerClass;
    VizManorFirstChargeDialog?: LayerClass;
  }
}
