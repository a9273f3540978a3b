// Farm screens never open each other: they jump by number, and the tables name their targets by the same numbers.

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

/** Kinds of items that have a screen of their own: what is read, and what is worn. */
export enum SkipSkinUiID {
  Book = 1,
  RoleSkin = 2,
  AppearanceSkin = 3,
}

/** Gets what the jump brings along. */
type Opener = (...extra: unknown[]) => unknown;

/** The screens come with the farm's second script bundle, which the lobby does not load. */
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

  /** Resolves when the screen can open, if there is one. */
  async bring(id: SkipID): Promise<void> {
    if (!this.skipMap.has(id)) await res.loadBundle(SCREENS);
  }

  /** The result of what opens: for a screen the screen itself, or nothing when it may not open now. */
  async skip<T = UILayer | null>(id: SkipID, extra?: unknown): Promise<Result<T>> {
    await this.bring(id);
    const open = this.skipMap.get(id);
    if (open) return (await open(extra)) as Result<T>;
    log.warn(`no screen answers to ${SkipID[id]}`);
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
