// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { AudioClip, SpriteFrame } from '#engine';
import type { HttpReply } from './framework/net/http/HttpConfig.ts';
import type { AssetRoute } from './framework/res/res-route.ts';
import type { Retainer } from './framework/retainer/retainer.ts';
import type { LayerClass } from './framework/ui/UILayer.ts';
import type { Message } from './protocol/messages.ts';

interface TipsOptions {
  txt: string;
  needSureClose?: boolean;
  sureCb?: () => void;
  btnData?: { sureActive?: number; canelActive?: number; sureBtnX?: number; sureBtnText?: string };
}

declare global {
  interface ApcMembers {
    manor?: { audio: { getSound(id: number): AssetRoute<AudioClip> } };
    ManorAudioID?: { ManorMusic: number };
    modFun?: {
      playClickAudio(): void;
      backToLoginScene(callback?: () => void): void;
      appLoginTimeOut(status: number): void;
    };
    ModLoadAsset?: { loadGather(kind: number, url: string, retainer: Retainer): Promise<SpriteFrame | null> };
    tipsUI?: { show(options: TipsOptions): void };
    nobleControl?: { setNobleConf(levels: Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf']): void };

    // The start-up registers these before anybody asks for them.
    loginData: {
      phpDataCrl: { parseSystemData(reply: HttpReply): void; parseUserData(reply: HttpReply): void };
    };
    rData: {
      gametype: number;
      isFastGame: boolean;
      cheerData: Message<'common', 'S2C_QUERY_ROOM_ACTIVITY_INFO'> | null;
    };

    ActivityDialog?: LayerClass;
    DailyGiftDialog?: LayerClass;
    NoviceGiftPackagesDialog?: LayerClass;
    PreferentialDialog?: LayerClass;
    ReturnGiftDialog?: LayerClass;
    VizManorFirstChargeDialog?: LayerClass;
  }
}
