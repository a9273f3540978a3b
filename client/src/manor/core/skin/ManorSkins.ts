// The skins of the farmer, the house and the animals: worn, owned and for sale.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message } from '#protocol/messages.ts';
import { appearanceConfigTable } from '../../../generated/AppearanceConfigTable/AppearanceConfigTable.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { claim, type Granted, read, type Refusals } from '../../../net/ask.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { ANIMALS } from '../animal/animations.ts';
import { manorShop } from '../shop/ManorShop.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { ManorSkin, SkinState } from './ManorSkin.ts';

type Family = 'manage_hall_cmd';
type Info = NonNullable<Message<Family, 'S2C_RET_SKIN_INFO'>['skinInfo']>;
type Worn = Info['inUseSkins'][number];
type Offer = Info['showSkinInfo'][number];

const ROLE = 1;
const DRESS = 2;
/** Default clothes: male, female. */
const NORMAL = [21101, 21201] as const;
const IN_A_SCREEN = 1;
const CLOSED = '功能未开启';
const SET_REFUSALS: Refusals = { 1: '皮肤Id错误', 2: '皮肤未解锁' };
/** Error code: the player can't pay for the skin. */
export const GOODS_SHORT = 4;
const BUY_REFUSALS: Refusals = {
  [-1]: CLOSED,
  1: '参数错误',
  2: '配置错误',
  3: '解锁条件不满足',
  [GOODS_SHORT]: '物品不足',
};
/** Skin names in the animals' skeletons, starting with the default. */
const ANIMAL_SKINS = ['default', 'skin01_summer', 'skin02_chinese'];

const WORDS = { silence: '网络请求超时,请重试', failure: '请求错误' };

export class ManorSkins extends XObject {
  readonly cfgSkins = new Map([...appearanceConfigTable.datas].map(([id, row]) => [id, new ManorSkin(row)]));
  /** Skins that are currently for sale. */
  buyArr: readonly number[] = [];
  canBuySkins: readonly Offer[] = [];

  /** Only for the player's own skins: listens for changes. */
  init(): void {
    hearPushes(this, {
      manage_hall_cmd: {
        S2C_PUSH_UPDATE_SKIN: ({ skinInfo }) => this.refreshInUseSkinInfo(skinInfo),
        S2C_UNLOCK_SKIN: ({ unlockedSkin }) => unlockedSkin && this.refreshUnlockedSkin(unlockedSkin),
      },
    });
  }

  // ---- requests

  async commandSkinInfo(sType: number): Promise<Granted> {
    const names = ['C2S_GET_SKIN_INFO', 'S2C_RET_SKIN_INFO'] as const;
    const reply = await read('manage_hall_cmd', names, { sType }, { [-1]: CLOSED }, WORDS);
    if (!reply.ok) return reply;
    const { skinInfo } = reply.value;
    if (!skinInfo) return ok();
    this.buyArr = skinInfo.canBuySkins;
    this.canBuySkins = skinInfo.showSkinInfo;
    this.initInUseSkins(skinInfo.inUseSkins);
    this.initCanBuySkins(skinInfo.showSkinInfo);
    this.initUnlockSkins(skinInfo.unlockedSkins);
    return ok();
  }

  /** The push handler has already applied the new skin when this resolves. */
  async commandSetSkin(skinId: number): Promise<Granted> {
    const names = ['C2S_SET_SKIN', 'S2C_SET_SKIN'] as const;
    const set = await claim('manage_hall_cmd', names, { skinId }, SET_REFUSALS, WORDS);
    return set.ok ? ok() : set;
  }

  async commandBuy(aType: number, skinId: number): Promise<Granted> {
    const names = ['C2S_UNLOCK_SKIN', 'S2C_UNLOCK_SKIN'] as const;
    const bought = await claim('manage_hall_cmd', names, { aType, skinId }, BUY_REFUSALS, WORDS);
    return bought.ok ? ok() : bought;
  }

  /** Opens the screen where the player can get a skin. */
  async commandJump(skinId: number): Promise<Granted> {
    const skin = this.get(skinId);
    if (!skin) return err(`SkinID异常:${skinId}`);
    const { skipType, skip } = skin;
    if (skipType !== IN_A_SCREEN || skip < 0) return ok();
    if (skip === SkipID.SevenDayDialog && !farm.manor?.featureMgr.isFeatureOpen(FeatureOpenID.SevenDay).ok)
      return err(CLOSED);
    if (skip === SkipID.ManorShopDialog) return manorShop.visit();
    if (skip === SkipID.ManorFirstChargeDialog) void ui.waitsOpen(apc.VizManorFirstChargeDialog);
    else if (skip === SkipID.ManorPromotionTitleDialog) void ui.waitsOpen(apc.ManorPromotionTitleDialog);
    else await skipManager.skip(skip);
    return ok();
  }

  // ---- server records

  private each<T extends { skinId: number }>(list: readonly T[], take: (skin: ManorSkin, entry: T) => void): void {
    for (const entry of list) {
      const skin = this.get(entry.skinId);
      if (skin) take(skin, entry);
    }
  }

  /** Takes over the worn skins, one of each kind. */
  initInUseSkins(list: readonly Worn[]): void {
    this.each(list, (skin, { endTime }) => {
      const before = this.worn(skin.type, skin.subType);
      if (before && before !== skin) before.state = SkinState.Unlocked;
      skin.endTime = Number(endTime) || -1;
      skin.state = SkinState.Use;
    });
  }

  initCanBuySkins(list: readonly Offer[]): void {
    this.each(list, (skin, { buyState, value }) => {
      skin.buyState = buyState;
      skin.buyPrice = value;
      skin.state = SkinState.UnLock;
    });
  }

  initUnlockSkins(list: readonly Worn[]): void {
    this.each(list, (skin, { endTime }) => {
      if (skin.state === SkinState.Use) return;
      skin.endTime = Number(endTime);
      skin.state = SkinState.Unlocked;
    });
  }

  refreshUnlockedSkin(info: Worn): void {
    this.each([info], (skin, { endTime }) => {
      skin.endTime = Number(endTime);
      if (skin.state === SkinState.UnLock) skin.state = SkinState.Unlocked;
    });
  }

  /** Replaces the worn skin of the same kind. */
  refreshInUseSkinInfo(info: Partial<Worn> | null | undefined): void {
    const skin = this.get(info?.skinId ?? 0);
    const before = skin && this.worn(skin.type, skin.subType);
    if (!before) return;
    before.state = SkinState.Unlocked;
    skin.endTime = Number(info!.endTime ?? 0);
    skin.state = SkinState.Use;
  }

  // ---- lookup

  get(id: number): ManorSkin | undefined {
    return this.cfgSkins.get(id);
  }

  getSkinsByType(type: number, subType: number): ManorSkin[] {
    return [...this.cfgSkins.values()].filter((skin) => skin.type === type && skin.subType === subType);
  }

  /** Only skins for the player's gender. */
  getSkinsByRole(subType: number): ManorSkin[] {
    const gender = (farm.player?.gender ?? 0) + 1;
    return this.getSkinsByType(ROLE, subType).filter((skin) => skin.gender === gender);
  }

  getDressUpSkinsByType(subType: number): ManorSkin[] {
    return this.getSkinsByType(DRESS, subType);
  }

  private worn(type: number, subType: number): ManorSkin | undefined {
    return this.getSkinsByType(type, subType).find(({ state }) => state === SkinState.Use);
  }

  getUsingDress(subType: number): ManorSkin | undefined {
    return this.worn(DRESS, subType);
  }

  /** The farmer's current clothes. */
  getUsingRole(): ManorSkin | undefined {
    return this.worn(ROLE, ROLE);
  }

  getNormalSkin(gender = farm.player?.gender ?? 0): number {
    return NORMAL[gender === 0 ? 0 : 1];
  }

  getCanBuySkins(skinId: number): Offer | undefined {
    return this.canBuySkins.find((offer) => offer.skinId === skinId);
  }

  getAnimalSpineSkinName(skinId: number): string | undefined {
    const skin = this.get(skinId);
    return skin && skin.subType > 4 ? ANIMAL_SKINS[skin.productionId - 1] : undefined;
  }

  /** Name of the current skin for the animals of a building. */
  animalSkinOf(building: number): string {
    const worn = this.getUsingDress(ANIMALS[building]?.dress ?? 0);
    return (worn && this.getAnimalSpineSkinName(worn.id)) ?? 'default';
  }
}
