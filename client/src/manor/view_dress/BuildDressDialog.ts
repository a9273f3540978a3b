import { bind, Label, Node, Skeleton, SkeletonData, Sprite, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { WarehouseID } from '#protocol/items.ts';
import { cloudMgr } from '../../common/cloundSetting/CloudSettingMgr.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { appearanceConfigTable } from '../../generated/AppearanceConfigTable/AppearanceConfigTable.ts';
import type { Granted } from '../../net/ask.ts';
import { act, ANIMALS } from '../core/animal/animations.ts';
import { AnimalState } from '../core/animal/ManorFarm.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { type ManorSkin, SkinState } from '../core/skin/ManorSkin.ts';
import { GOODS_SHORT } from '../core/skin/ManorSkins.ts';
import { SkipID, skipManager, SkipSkinUiID } from '../core/skip/SkipManager.ts';
import { FarmDialog } from '../view_farm/FarmDialog.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';

/** What can have skins, numbered as in the table of skins. */
export enum BuildDressType {
  Compound = 4,
  Dairy,
  Chicken,
  Sheep,
}

const DRESS = 2;
const BOUGHT = 2;
const LIMITED = 4;
const CELL = 92;
const TAB_SIZE = 66;
const PREVIEW_SIZE = 330;

/** Building id of these animals; undefined for the house. */
const farmOf = (type: number): number | undefined =>
  Object.keys(ANIMALS)
    .map(Number)
    .find((building) => ANIMALS[building]!.dress === type);

/** Skins for the player's house and for the animals. */
export class BuildDressDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_dress.view.BuildDressDialog.BuildDressDialog;

  declare extra: { selectId?: number } | null;
  @bind(Node) btn_close!: Node;
  @bind(List) dressTypeList!: List;
  @bind(List) dressList!: List;
  @bind(Node) btn_dress!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label, 'nd_beautiful/label') lbl_beauty!: Label;
  /** Preview of a house. */
  @bind(Node) nd_icon!: Node;
  /** Preview of an animal. */
  @bind(Skeleton) sp_icon!: Skeleton;
  /** Backgrounds of a normal and of the selected cell. */
  backgrounds: SpriteFrame[] = [];

  override needTween = false;
  private types: number[] = [];
  private shown: ManorSkin[] = [];
  private type: number = BuildDressType.Compound;
  private chosen!: ManorSkin;
  private wanted: number | undefined;

  private get skins() {
    return farm.player!.skin;
  }

  override async onAsync(): Promise<void> {
    await this.skins.commandSkinInfo(DRESS);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_dress, () => this.act(), this);
    this.types = [...appearanceConfigTable.getAllSubTypeByType(DRESS)];
    this.wanted = this.extra?.selectId;
    this.type = this.skins.get(this.wanted ?? 0)?.subType ?? BuildDressType.Compound;
    this.echo(() => (this.lbl_beauty.string = String(farm.player!.beautiful)));
    this._refreshUI();
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    farm.map?.view?.input?.cancelSelectObj();
  }

  /** Keeps the skin selected after the purchase, so that the player can use it. */
  private refreshChosen(): void {
    this.wanted = this.chosen.id;
    this._refreshUI();
  }

  _refreshUI(): void {
    const { dress } = cloudMgr.setting;
    // Opening the page clears the mark for new skins.
    if (dress[this.type]) {
      dress[this.type] = false;
      void cloudMgr.updateCloud('dress', dress);
    }
    this.dressTypeList.numItems = this.types.length;
    this.switchType();
  }

  // ---- types

  onTypeRender(tab: Node, index: number): void {
    const type = this.types[index]!;
    tab.getComponent(Sprite)!.spriteFrame = this.backgrounds[type === this.type ? 1 : 0]!;
    tab.getChildByName('red_point')!.active = cloudMgr.setting.dress[type] === true;
    const [plain] = this.skins.getDressUpSkinsByType(type);
    void showPicture(tab.getChildByName('sp_icon')!, this.pictureOf(plain!), TAB_SIZE);
    onTap(tab, () => {
      this.type = type;
      this._refreshUI();
    });
  }

  /** Order: in use, owned, others. Skins from events are listed only if they are owned or currently available. */
  switchType(): void {
    const all = this.skins.getDressUpSkinsByType(this.type).sort((a, b) => a.state - b.state);
    this.chosen = all.find(({ id }) => id === this.wanted) ?? all[0]!;
    this.wanted = undefined;
    this.shown = all.filter(
      ({ accesstype, state, id }) =>
        accesstype !== LIMITED || state !== SkinState.UnLock || this.skins.getCanBuySkins(id) !== undefined,
    );
    this.choose(this.chosen);
  }

  // ---- skins

  private pictureOf({ id, subType }: ManorSkin): Promise<SpriteFrame | null> {
    if (subType !== (BuildDressType.Compound as number)) return ModLoadAsset.loadRes(id, this.retainer);
    return ModLoadAsset.loadBuildingsImg(this.retainer, id, 'dress').then(({ value }) => value ?? null);
  }

  private choose(skin: ManorSkin): void {
    this.chosen = skin;
    this.dressList.numItems = this.shown.length;
    this.lbl_name.string = skin.name;
    this.refreshBtnShow();
    void this.changeIconShow();
  }

  private isOnOffer({ id, accesstype }: ManorSkin): boolean {
    return accesstype === BOUGHT || this.skins.getCanBuySkins(id)?.buyState === true;
  }

  onDressRender(cell: Node, index: number): void {
    const skin = this.shown[index]!;
    const part = (name: string): Node => cell.getChildByName(name)!;
    const { state, endTime, aestheticValue, accesstype } = skin;
    const [isWorn, isMissing] = [state === SkinState.Use, state === SkinState.UnLock];
    const hasPrice = isMissing && accesstype !== BOUGHT && this.isOnOffer(skin);
    cell.getComponent(Sprite)!.spriteFrame = this.backgrounds[skin === this.chosen ? 1 : 0]!;
    NodeTool.setLabel(part('name'), skin.name);
    void showPicture(part('building_img'), this.pictureOf(skin), CELL);
    part('nd_beautiful').active = aestheticValue > 0;
    NodeTool.setLabelForChild(part('nd_beautiful'), `+${aestheticValue}`);
    part('nd_use').active = isWorn;
    part('nd_time').active = isWorn && endTime > 0;
    NodeTool.setLabelForChild(part('nd_time'), secondeTime2DHMS(endTime));
    part('nd_lock').active = isMissing;
    part('nd_get').active = hasPrice;
    NodeTool.setLabelForChild(part('nd_get'), skin.consume[0]?.[1] ?? '');
    part('nd_desc').active = isMissing && !hasPrice && skin.skipType > 0;
    // Break the line before the title's name.
    NodeTool.setLabelForChild(part('nd_desc'), skin.accessDec.replace('晋升至', '$&\n'));
    onTap(cell, () => this.choose(skin));
  }

  /** Shows the house, or the animal while it eats. */
  async changeIconShow(): Promise<void> {
    const { chosen, type } = this;
    const barn = farmOf(type);
    this.nd_icon.active = barn === undefined;
    this.sp_icon.node.active = barn !== undefined;
    if (barn === undefined) {
      void showPicture(this.nd_icon, this.pictureOf(chosen), PREVIEW_SIZE);
      return;
    }
    const { figure, acts } = ANIMALS[barn]!;
    const { value } = await this.retainer.load(R['manor-res'].intoRes(SkeletonData, figure));
    if (!value || !this.isValid || this.chosen !== chosen) return;
    this.sp_icon.data = value;
    this.sp_icon.skin = this.skins.getAnimalSpineSkinName(chosen.id) ?? 'default';
    act(this.sp_icon, { loop: acts[AnimalState.EAT].loop });
  }

  // ---- action button

  refreshBtnShow(): void {
    const { state } = this.chosen;
    this.btn_dress.active = state !== SkinState.Use;
    const text = state === SkinState.Unlocked ? '装扮' : this.isOnOffer(this.chosen) ? '购买' : '获取';
    NodeTool.setLabelForChild(this.btn_dress, text);
  }

  private async act(): Promise<void> {
    const { chosen, skins } = this;
    const isOwned = chosen.state === SkinState.Unlocked;
    const mustGo = !isOwned && !this.isOnOffer(chosen);
    const done: Granted = await (isOwned
      ? skins.commandSetSkin(chosen.id)
      : mustGo
        ? skins.commandJump(chosen.id)
        : skins.commandBuy(chosen.type, chosen.id));
    if (!done.ok && done.code === GOODS_SHORT)
      InsufficientCashDialog.showUI(WarehouseID.Gold, () => ui.closeAs(FarmDialog));
    else if (!done.ok) toast.show(done.err);
    else if (!this.isValid) return;
    else if (mustGo) this.onClickClose();
    else this.refreshChosen();
  }
}

skipManager.registerForUILayer(SkipID.BuildDressDialog, BuildDressDialog);
skipManager.registerForSkinsUi(SkipSkinUiID.AppearanceSkin, SkipID.BuildDressDialog);
