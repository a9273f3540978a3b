// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { SpriteFrame } from '#engine';
import type { Retainer } from './framework/retainer/retainer.ts';
import type { LayerClass, UILayer } from './framework/ui/UILayer.ts';

declare global {
  interface ApcMembers {
    // The farm's own
    manorPass?: { getPassMainInfo(): Promise<{ homeInfo: { passType: number } | null } | undefined> };
    manorAddSpeedHelper?: { init(): void };
    ManorAddSpeedProduceDialog?: LayerClass;
    /** Choosing ground and roads to paint. */
    ManorTerrainSelectView?: LayerClass<UILayer & { switchTo(extra: object): void }>;

    NoviceGuideDialog?: LayerClass;
    /** The farm's member privileges. */
    manorPrivilegeHelper?: {
      getPrivilegeInfoFormPid(
        id: number,
      ):
        | { privilegeType: number; effectName: string; effectDec: string; effectValue: number; effectIcon: string }
        | undefined;
      getChangeNumFormPidNew(kind: number, value: number): string;
      getAllNobleLvPrivileToContactNew(level: number, kind: number): { CurData?: { addVal: number } };
      getChangeNumFormPid(id: number, value: number): string;
      loadPrivilegeIcon(icon: string, retainer: Retainer): Promise<SpriteFrame | null>;
    };
    ManorPassHelper?: { getActIsOpen(): boolean };
    MeetGiftDialog?: LayerClass & { getMeetReward(launch: object): void };

    // The card room's own
    RoomBuyPropDialog?: LayerClass;
    SuperValueGiftDialog?: LayerClass;

    FunPackDialog?: LayerClass;
    KsongQuitDialog?: LayerClass;
    KsongQuitDialog2?: LayerClass;
    PreferentialDialog?: LayerClass;
    VizManorFirstChargeDialog?: LayerClass;
    AccreditDialog?: LayerClass;
    AuthRewardDialog?: LayerClass;
    FlashSaleDialog?: LayerClass;
    ManorPromotionTitleDialog?: LayerClass;
    upPointsDialog?: LayerClass;
    RoomPropDetailDialog?: LayerClass;
    SevenDayDialog?: LayerClass;
  }
}
