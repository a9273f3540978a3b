import { bind, Label, Node, ProgressBar, Sprite, SpriteFrame, type TouchEvent } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { cutStr } from '#client/framework/shared/utils/texts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { loadHeadImg } from '#client/src/common/mod/functions/screens.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { CoinType, type FlyCoinKey } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { manorLevelConfigTable } from '#client/src/generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { isRed, RedDotId } from '#client/src/manor/core/RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '#client/src/manor/core/skip/SkipManager.ts';
import { showMoreExperience } from '#client/src/manor/core/task/moreExperience.ts';
import { WarehouseID } from '#protocol/items.ts';
import { GoodKind, Scene } from '#protocol/numbers.ts';
import { DressUpConfig } from '../dressUp/DressUpConfig.ts';
import { mayShowProfile } from '../main/profilePermission.ts';
import { drawTitle } from '../main/titleBadge.ts';
import { TitleRulesDialog } from '../titleRules/TitleRulesDialog.ts';
import { showDot } from './HallTopActivity.ts';

declare global {
  interface HubEvents {
    /** The host has shared the player's name and face. */
    AccreditInfoSuc: [];
    UPDATE_USER_FACE: [isNew?: boolean];
  }
}

/** Longer names would be too small to read. Chinese characters count as 2. */
const NAME_WIDTH = 14;
/** Frames that already show the membership, so its badge is hidden. */
const MEMBER_BORDERS = [100, 101];
/** Experience for levels that the table doesn't have. */
const ENDLESS = 100_000;

/** The player card. */
export class UserInfo extends XComponent {
  @bind(Label) user_name!: Label;
  @bind(Sprite) user_avatar!: Sprite;
  @bind(Node) border!: Node;
  @bind(Node) vip_gold!: Node;
  @bind(Node) vip_diamond!: Node;
  @bind(Node) vip_free!: Node;
  @bind(Node) node_level!: Node;
  @bind(Node) nd_manorTitle!: Node;
  @bind(Node) manorLv!: Node;
  @bind(Node) but_upgrade!: Node;
  @bind(Node) nd_noble!: Node;
  @bind(Node) avatar_node!: Node;
  @bind(ProgressBar) manor_lv!: ProgressBar;
  /** The target of flying experience stars. */
  @bind(Node) nd_exp!: Node;
  /** The title that is shown. */
  titleLevel = 0;
  ischeckAuth = false;
  private flyKey: FlyCoinKey | null = null;

  override onLoad(): void {
    this.watchFarm();
    this.echo(() => {
      const { nobleRed, nobleDailyRed } = user.redPointStatus;
      showDot(this.nd_noble, nobleRed === 1 || nobleDailyRed === 1);
    });
    this.echo(() => NodeTool.setLabel(this.nd_noble.getChildByName('lbl_lv'), nobleControl.nobleLv ?? 0));
    const { retainer } = this;
    retainer.on('AccreditInfoSuc', this.refresh, this);
    retainer.on('S2C_CHANGE_SKIN', this.refreshBorder, this);
    retainer.on('FLESH_TITLE', this.refreshTitle, this);
    retainer.on('NAME_COLOR', this.refreshNameColor, this);
    retainer.on('UPDATE_VIP_INFO', this.refreshVip, this);
    retainer.on('UPDATE_USER_FACE', this.refreshFace, this);
    retainer.on('S2C_CHANGE_NAME', this.refreshName, this);
    this.bindTaps();
    const isFarm = game.SCENE === Scene.Farm;
    this.nd_manorTitle.active = this.manorLv.active = isFarm;
    this.node_level.active = !isFarm;
    if (isFarm) this.flyKey = flyCoin2.initInfoMap(CoinType.ManorExperience, this.nd_exp);
  }

  override onDestroy(): void {
    if (this.flyKey) flyCoin2.clearInfoMap(this.flyKey, CoinType.ManorExperience, this.nd_exp);
    super.onDestroy();
  }

  override start(): void {
    this.refresh();
    this.nd_noble.active = !SwitchControl.isReviewed;
  }

  private bindTaps(): void {
    const opens = (node: Node, open: () => Promise<unknown>): void => onTap(node, () => open(), this);
    onTap(this.avatar_node, () => this.openPersonalCentre(), this);
    opens(this.node_level, () => ui.waitsOpen(TitleRulesDialog, { openNum: 0 }));
    opens(this.nd_noble, () => ui.waitsOpen(apc.NobleDialog));
    opens(this.nd_manorTitle, () => ui.waitsOpen(apc.ManorPromotionTitleDialog));
    opens(this.manorLv, () => skipManager.skip(SkipID.ManorRoleDialog));
    const upgrade = (event: TouchEvent): Promise<unknown> => {
      event.stopPropagation();
      return showMoreExperience();
    };
    onTap(this.but_upgrade, upgrade, this);
  }

  refresh(): void {
    this.refreshName();
    void this.refreshFace();
    void this.refreshTitle();
    this.refreshBorder();
    this.refreshNameColor();
  }

  private refreshName(): void {
    this.user_name.string = cutStr(user.uname, NAME_WIDTH);
  }

  private refreshNameColor(): void {
    this.user_name.node.color = ModData.getColor(user.uid!).color;
  }

  private async refreshFace(isNew = false): Promise<void> {
    const face = user.uface;
    const { value: texture } = await loadHeadImg(this.retainer, face, isNew);
    if (texture && this.isValid && face === user.uface) this.user_avatar.spriteFrame = new SpriteFrame(texture);
  }

  private refreshBorder(): void {
    DressUpConfig.loadDress(this.border, GoodKind.Border, user.borderId, this.retainer);
    this.refreshVip();
  }

  private refreshVip(): void {
    const { uvipp, borderId } = user;
    const shown = MEMBER_BORDERS.includes(borderId) ? null : uvipp;
    this.vip_free.active = shown === 0;
    this.vip_gold.active = shown === 1;
    this.vip_diamond.active = shown === 2;
  }

  private async refreshTitle(): Promise<void> {
    const level = user.titleLevel;
    if (level === this.titleLevel) return;
    this.titleLevel = level;
    if (level > 0) await drawTitle(this, this.node_level, 'levelName', level);
  }

  // ---- the farm

  private watchFarm(): void {
    farm.player?.warehouse.refreshBean(WarehouseID.ManorExp);
    this.echo(() => {
      const { lv = 1, exp = 0 } = farm.player ?? {};
      NodeTool.setLabel(this.manorLv.getChildByName('lv'), `LV${lv}`);
      const before = manorLevelConfigTable.get(lv - 1)?.totalExp ?? 0;
      // The level may rise before the last star has landed.
      const have = Math.max(0, exp - before);
      this.manor_lv.progress = have / needOf(lv);
      NodeTool.setLabel(this.manor_lv.node.getChildByName('lbl_exp'), `${have}/${needOf(lv)}`);
    });
    this.echo(() => {
      const id = farm.player?.roleTitle.curPromotionID ?? 0;
      this.nd_manorTitle.active = game.SCENE === Scene.Farm && id !== 0;
      if (id > 0) void this.drawFarmTitle(id);
    });
    this.echo(() => {
      const hasNews = isRed(RedDotId.Achievement) || isRed(RedDotId.Title) || isRed(RedDotId.Harvest);
      showDot(this.node, hasNews || farm.player?.manorHarvestInfo?.firstFree === 1);
    });
  }

  private async drawFarmTitle(id: number): Promise<void> {
    const { roleTitle } = farm.player!;
    const data = roleTitle.getDataFromLevel(id);
    if (!data) return;
    for (const [name, icon] of [
      ['bg_titleNode', data.titleBg],
      ['bg_titletxt', data.titleIcon],
    ] as const) {
      const picture = await roleTitle.getIdentityIcon(this, icon);
      if (!this.isValid) return;
      if (picture?.ok !== false)
        NodeTool.setSpriteFrame(this.nd_manorTitle.getChildByName(name), picture?.value ?? null);
    }
  }

  // ---- the personal centre

  async openPersonalCentre(): Promise<void> {
    if (this.ischeckAuth) return;
    this.ischeckAuth = true;
    const mayOpen = await mayShowProfile();
    this.ischeckAuth = false;
    if (mayOpen) void ui.waitsOpen(apc.PersonalNewDialog, { uid: user.uid, index: PageIndexType.UserInfo });
  }
}

const needOf = (level: number): number => manorLevelConfigTable.get(level)?.needExp ?? ENDLESS;
