// The farmer's clothes: preview, purchase, use, or a jump to where they are available.

import { bind, Label, Node, Sprite, SpriteFrame, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import type { ReactActionProxy } from '#client/framework/reactive/react-action-proxy.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { type ManorSkin, SkinState } from '../core/skin/ManorSkin.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';

declare global {
  interface ApcMembers {
    FashionPage?: typeof FashionPage;
  }
}

const ROLE = 1;
const BOUGHT = 2;
const NOWHERE = -1;
const NO_TEXT = '-1';
const LARGE = 330;
const SMALL = 112;

/** Used as a page of the farmer's dialog and inside `FashionDialog`. */
export class FashionPage extends XComponent {
  @bind(Node) role_Skin!: Node;
  @bind(List) sv_skins!: List;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(Node) btn_get!: Node;
  @bind(Node) nd_unGet!: Node;
  @bind(Node) btn_gold!: Node;
  @bind(Node) btn_wear!: Node;
  @bind(Node) btn_wearing!: Node;
  /** Backgrounds of a normal and of the selected cell. */
  backgrounds: SpriteFrame[] = [];
  /** Closes the surrounding dialog when the player jumps to another screen. */
  leave: (() => void) | null = null;

  skinList: ManorSkin[] = [];
  private chosen: ManorSkin | undefined;
  private wanted: number | undefined;
  private building: ReactActionProxy | undefined;
  private readonly taps = new TapGuard();

  private get skins() {
    return farm.player!.skin;
  }

  override onLoad(): void {
    super.onLoad();
    const act = (button: Node, work: (skin: ManorSkin) => Promise<Result<void, string> | undefined>): void =>
      onTap(button, (tap) => this.once(work, tap), this);
    act(this.btn_gold, (skin) => this.buy(skin));
    act(this.btn_wear, ({ id }) => this.skins.commandSetSkin(id));
    act(this.btn_get, (skin) => this.go(skin));
  }

  /** Called each time the page is shown. `skinId`: the skin to select first. */
  init(skinId?: number): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.wanted = skinId;
    void this.skins.commandSkinInfo(ROLE);
    // Runs again when the state of a skin changes.
    this.building?.stop();
    this.building = this.echo((action) => {
      this.skinList = this.skins.getSkinsByRole(ROLE).sort((a, b) => a.state - b.state);
      const worn = this.skinList.find(({ state }) => state === SkinState.Use);
      const first = this.skinList.find(({ id }) => id === this.wanted) ?? worn;
      if (!first) return;
      action.noTrack(() => this.select(first));
      this.sv_skins.scrollTo(this.skinList.indexOf(first));
    });
  }

  private select(skin: ManorSkin): void {
    this.chosen = skin;
    this.sv_skins.numItems = this.skinList.length;
    this.lbl_name.string = skin.name;
    const { state, accesstype, accessDec, consume, skip, id } = skin;
    const isMissing = state === SkinState.UnLock;
    const isForSale = isMissing && (accesstype === BOUGHT || this.skins.buyArr.includes(id));
    this.btn_gold.active = isForSale;
    this.btn_get.active = isMissing && !isForSale && skip !== NOWHERE;
    this.nd_unGet.active = isMissing && !isForSale && skip === NOWHERE;
    this.btn_wear.active = state === SkinState.Unlocked;
    this.btn_wearing.active = state === SkinState.Use;
    this.lbl_desc.string = isMissing && !isForSale && accessDec !== NO_TEXT ? accessDec : '';
    void showPicture(this.role_Skin, this.pictureOf(skin, 'big'), LARGE);
    const [currency, price] = consume[0] ?? [];
    if (!isForSale || currency === undefined) return;
    NodeTool.setLabelForChild(this.btn_gold, calcValueZh(price));
    showGood(this.btn_gold.getChildByName('icon_gold')!, { id: currency }, this.retainer, 34);
  }

  private async pictureOf({ id }: ManorSkin, size: 'big' | 'small'): Promise<SpriteFrame | null> {
    const route = R['manor-res'].intoRes(SpriteFrame, `skin/${size}`, `${id}`);
    return (await this.retainer.load(route, { retry: 5 })).value ?? null;
  }

  onSkinListRender(cell: Node, index: number): void {
    const skin = this.skinList[index]!;
    cell.getComponent(Sprite)!.spriteFrame = this.backgrounds[skin === this.chosen ? 1 : 0]!;
    NodeTool.setLabel(cell.getChildByName('lbl_name'), skin.name);
    cell.getChildByName('nd_wear')!.active = skin.state === SkinState.Use;
    cell.getChildByName('nd_mask')!.active = skin.state === SkinState.UnLock;
    void showPicture(cell.getChildByName('icon_skin')!, this.pictureOf(skin, 'small'), SMALL);
    onTap(cell, () => this.select(skin));
  }

  // ---- buttons

  private async once(
    work: (skin: ManorSkin) => Promise<Result<void, string> | undefined>,
    tap: TouchEvent,
  ): Promise<void> {
    const { chosen } = this;
    const done = chosen && (await this.taps.run(() => work(chosen), tap));
    if (done && !done.ok) toast.show(done.err);
  }

  private async buy({ id, consume }: ManorSkin): Promise<Result<void, string> | undefined> {
    const [currency = 0, price = 0] = consume[0] ?? [];
    if (farm.player!.warehouse.get(currency).count >= price) return this.skins.commandBuy(ROLE, id);
    InsufficientCashDialog.showUI(currency);
    return undefined;
  }

  private async go({ id }: ManorSkin): Promise<Result<void, string>> {
    const gone = await this.skins.commandJump(id);
    if (gone.ok && this.isValid) this.leave?.();
    return gone;
  }
}

apc.defineVar('FashionPage', FashionPage);
