import { bind, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { DressUpConfig } from '#client/hall/dressUp/DressUpConfig.ts';
import { WarehouseID } from '#protocol/items.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { simpleLongString } from '../../common/mod/functions/amounts.ts';
import { showFace, showPicture } from '../../common/visual/showPicture.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import type { ManorPlayer } from '../core/player/ManorPlayer.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ManorPromotionTitleDialog } from '../view_promotionTitle/ManorPromotionTitleDialog.ts';
import { ChangeNameDialog } from './ChangeNameDialog.ts';
import { HeadReplaceDialog } from './HeadReplaceDialog.ts';

type Statistic = ManorPlayer['playerCountInfo'][number];

const LONGEST_NAME = 6;
/** Experience of a level without a table row. */
const LAST_LEVEL_EXPERIENCE = 10_000;
const PICTURE_SIZE = 50;

const click = (): void => playClickAudio();

/** The farmer's profile and statistics. */
export class ManorRoleInfoPage extends XComponent {
  @bind(Node) sp_avatar!: Node;
  @bind(Node) nd_border!: Node;
  @bind(Node) btn_replace!: Node;
  @bind(Label) lbl_nickName!: Label;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_manorName!: Label;
  @bind(Label) lbl_manorLv!: Label;
  /** Shows what the next level unlocks. */
  @bind(Node) btn_level!: Node;
  @bind(Label) lbl_manorExp!: Label;
  @bind(ProgressBar) pb_manorExp!: ProgressBar;
  @bind(Node) nd_title!: Node;
  @bind(Node) btn_changeManor!: Node;
  @bind(Node) nd_tips!: Node;
  @bind(Node) nd_exp!: Node;
  @bind(List) comp_dataList!: List;
  @bind(Label) lbl_playerUid!: Label;
  private isDrawn = false;

  override onLoad(): void {
    onTap(this.btn_changeManor, this.onClickChangName, this);
    onTap(this.btn_replace, () => this.onClickReplace(), this);
    onTap(this.btn_level, () => skipManager.skip(SkipID.LevelDialog), this);
    onTap(this.nd_exp, () => (this.nd_tips.active = true), this);
    NodeTool.onTouchEnd(this.nd_tips, () => (this.nd_tips.active = false), this);
    onTap(this.nd_title, this._onClickTitle, this);
    this.retainer.on('UPDATE_USER_FACE', this.renderUser, this);
  }

  /** Called each time the page is shown. */
  init(): void {
    if (!farm.player) return;
    void this.count(farm.player);
    this.nd_tips.active = false;
    this.lbl_playerUid.string = String(user.uid);
    this.renderUser();
    if (!this.isDrawn) this.echo(() => this.showFarmer());
    this.isDrawn = true;
  }

  private async count(farmer: ManorPlayer): Promise<void> {
    const asked = await farmer.commandRoleInfo();
    farmer.warehouse.refreshBean(WarehouseID.ManorExp);
    if (asked.ok && this.isValid) this.comp_dataList.numItems = farmer.playerCountInfo.length;
  }

  private showFarmer(): void {
    const { name, lv, manorName, roleTitle } = farm.player!;
    this.lbl_nickName.string = simpleLongString(name, LONGEST_NAME, LONGEST_NAME, false);
    this.lbl_manorLv.string = String(lv);
    this.lbl_manorName.string = manorName;
    NodeTool.setActivity(this.nd_title.getChildByName('red_point'), roleTitle.titleAllPoint);
    this.setTitle(roleTitle.getNowPromotionName());
    this.setPercent();
  }

  private renderUser(): void {
    const { uface, borderId } = user;
    DressUpConfig.loadDress(this.nd_border, GoodKind.Border, borderId, this.retainer);
    void showFace(this.sp_avatar, this.retainer, uface);
  }

  private setPercent(): void {
    const { lv, exp } = farm.player!;
    const need = manorLevelConfigTable.get(lv)?.needExp ?? LAST_LEVEL_EXPERIENCE;
    const have = exp - manorLevelConfigTable.getToltalExp(lv - 1);
    this.pb_manorExp.progress = have / need;
    this.lbl_manorExp.string = `${have}/${need}`;
  }

  private setTitle(name: string): void {
    this.lbl_title.string = name || '暂无身份';
    if (name) Gray.unset(this.lbl_title);
    else Gray.set(this.lbl_title);
  }

  onRenderList(row: Node, index: number): void {
    const entry = farm.player!.playerCountInfo[index];
    if (entry) row.getComponent(ManorRoleInfoDataListItem)!.init(entry);
  }

  private onClickChangName(): void {
    click();
    void ui.waitsOpen(ChangeNameDialog, { changeRootName: false });
  }

  private async onClickReplace(): Promise<void> {
    click();
    const asked = await farm.player!.commandHeadInfo();
    if (!asked.ok) toast.show(String(asked.err));
    else if (this.isValid) await ui.waitsOpen(HeadReplaceDialog, asked.value);
  }

  private _onClickTitle(): void {
    click();
    void ui.waitsOpen(ManorPromotionTitleDialog, { isNested: true });
  }
}

/** Text and icon by type of statistic. */
const STATISTICS: Readonly<Record<number, readonly [text: string, icon: number]>> = {
  9: ['完成订单数量', 1014],
  21: ['生产物品数量', 1026],
  17: ['好友赠礼次数', 1009],
  23: ['帮助好友次数', 1025],
};

/** A statistic: an action and how often the player has done it. */
export class ManorRoleInfoDataListItem extends ListItem {
  @bind(Node) nd_icon!: Node;
  @bind(Label) lbl_write!: Label;
  @bind(Label) lbl_num!: Label;

  init({ cType, count }: Statistic): void {
    const [text, icon] = STATISTICS[cType] ?? ['', null];
    this.lbl_write.string = text;
    this.lbl_num.string = String(count);
    void showPicture(this.nd_icon, icon ? loadPrivilegeIcon(this.retainer, icon) : Promise.resolve(null), PICTURE_SIZE);
  }
}
