// Opens farm screens by number, so that they need not import each other. The configuration tables use the same numbers as
// targets.

import { apc } from '#client/framework/apc.ts';
import { res } from '#client/framework/res/res-root.ts';
import { ok, type Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { logger } from '#engine/log.ts';

const log = logger('farm');

declare global {
  interface Doors {
    SkipID?: typeof SkipID;
    skipManager?: SkipManager;
  }
}

export enum SkipID {
  Test,
  LevelDialog,
  TaskDialog,
  PlantView,
  InsufficientCashDialog,
  CreateRoleDialog,
  ManorMapUI,
  WarehouseDialog,
  LandExpandDialog,
  ConversationsDialog,
  FarmDialog,
  KnowledgeLevelDialog,
  ExpAcquisitionDialog,
  CargoStoreDialog,
  FeedMillDialog,
  TitleUpgradeDialog,
  BuyAnimalDialog,
  EarningsDialog,
  ActivityDialog,
  ManorShopDialog,
  DaySignGiftPreview,
  ManorRechargeView,
  AchievementManorDialog,
  NoviceGuideDialog,
  ManorRankDialog,
  ManorMonthCardView,
  FriendsDialog,
  ManorMailDialog,
  ExtendDialog,
  ManorSettingDialog,
  StaffUpperLimitDialog,
  RoadDeleteDialog,
  TrimmingDeleteDialog,
  NoviceVideoGuideDialog,
  SevenDayDialog,
  SugarMillDialog,
  MilkMillDialog,
  BakeryMillDialog,
  FriendHelpDialog,
  ManorFirstChargeDialog,
  ManorLuckyRoomDialog,
  FashionDialog,
  ManorPassView,
  BuildDressDialog,
  ManorPromotionTitleDialog,
  CargoStoreDialog2,
  ManorRoleDialog,
  ManorDaySignDialog,
  PathWayDialog,
  TextileMillDialog,
  ClothingMillDialog,
}

/** Items with a screen of their own: books and skins. */
export enum SkipSkinUiID {
  Book = 1,
  RoleSkin = 2,
  AppearanceSkin = 3,
}

/** Receives the parameters of the jump. */
type Opener = (...extra: unknown[]) => unknown;

/** The farm's screens are in a second script bundle, which the lobby doesn't load. */
const SCREENS = { bundleName: 'manorOther-src' };

export class SkipManager {
  readonly skipMap = new Map<SkipID, Opener>();
  readonly _skipSkinsUiMap = new Map<SkipSkinUiID, SkipID>();

  register(id: SkipID, open: Opener): void {
    this.skipMap.set(id, open);
  }

  registerForUILayer(id: SkipID, type: LayerClass): void {
    this.register(id, this.createSkipUILayerMethod(type));
  }

  registerForSkinsUi(kind: SkipSkinUiID, id: SkipID): void {
    this._skipSkinsUiMap.set(kind, id);
  }

  /** Loads the bundle of the farm's screens if the screen isn't registered yet. */
  async bring(id: SkipID): Promise<void> {
    if (!this.skipMap.has(id)) await res.loadBundle(SCREENS);
  }

  /** Opens a screen. The result contains the screen, or null if it can't open now. */
  async skip<T = UILayer | null>(id: SkipID, extra?: unknown): Promise<Result<T>> {
    await this.bring(id);
    const open = this.skipMap.get(id);
    if (open) return (await open(extra)) as Result<T>;
    log.warn(`no screen is registered for ${SkipID[id]}`);
    toast.show('敬请期待');
    return ok(null as T);
  }

  async skipFormSkipSubType(kind: SkipSkinUiID, extra?: unknown): Promise<void> {
    const id = this._skipSkinsUiMap.get(kind);
    if (id === undefined && !res.bundles.has(SCREENS.bundleName)) {
      await res.loadBundle(SCREENS);
      if (this._skipSkinsUiMap.has(kind)) await this.skipFormSkipSubType(kind, extra);
    } else if (id !== undefined) await this.skip(id, extra);
  }

  createSkipUILayerMethod(type: LayerClass): Opener {
    return async (extra) => ok(await ui.waitsOpen(type, extra));
  }
}

export const skipManager = new SkipManager();
apc.defineVar('SkipID', SkipID);
apc.defineGetter('skipManager', () => skipManager);
