import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeDHM } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { manorShop } from '../core/shop/ManorShop.ts';
import type { ManorWare } from '../core/warehouse/ManorWare.ts';
import { FriendsDialog } from '../view_friends/FriendsDialog.ts';
import { ManorShopSelectionView } from './ManorShopSelectionView.ts';

/** Index of the page in the friends dialog. */
const NEW_FRIENDS = 1;
const PICTURES = { cell: 74, chosen: 130 } as const;

interface Purpose {
  searchType: number;
  dialogType?: 'shop' | 'friendHelp';
}

/** Chooses the item that the merchant searches for, or that the player asks friends for. */
export class ManorShopSearchView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_shop.view.ManorShopSearchView.ManorShopSearchView;

  declare extra: Purpose;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_search!: Node;
  @bind(Node) btn_help!: Node;
  @bind(Node) nd_time!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_item!: Node;
  @bind(List) list!: List;
  private wares: readonly ManorWare[] = [];
  private chosen = 0;
  private isSearching = false;
  /** False until the player can ask friends again. */
  private isCanRequest = true;

  private get purpose(): Purpose {
    return this.extra;
  }
  private get isForFriends(): boolean {
    return this.purpose.dialogType === 'friendHelp';
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_search, () => this.once(() => this.search()), this);
    onTap(this.btn_help, () => this.once(() => this.askFriends()), this);
    this.btn_search.active = !this.isForFriends;
    this.btn_help.active = this.isForFriends;
    this.nd_time.active = false;
    if (!this.isForFriends) {
      this.echo(() => {
        if (manorShop.hireInfo?.items.length) void this.showFound();
      });
      return;
    }
    this.lbl_title.string = '选择物品';
    this.schedule(this.tick, 1);
    this.echo(this.tick);
  }
  override onOpen(): void {
    this.onType(null, '0');
  }

  onType(_toggle: unknown, type: string): void {
    const { warehouse } = farm.player!;
    this.wares = type === '0' ? warehouse.getAllConfigData() : warehouse.getWareDataByStorageType(Number(type));
    this.choose(this.wares[0]?.id ?? 0);
  }

  onItemRender(cell: Node, index: number): void {
    const { id, count } = this.wares[index]!;
    NodeTool.setLabel(cell.getChildByName('lbl_num'), count);
    cell.getChildByName('nd_chosen')!.active = id === this.chosen;
    showGood(cell.getChildByName('sp_icon')!, { id }, this.retainer, PICTURES.cell);
    onTap(cell, () => this.choose(id));
  }

  private choose(id: number): void {
    this.chosen = id;
    const { name = '', resortNum = 0 } = warehouseConfigTable.get(id) ?? {};
    this.lbl_name.string = this.isForFriends && id !== 0 ? `${name}x${resortNum}` : name;
    showGood(this.sp_item, { id }, this.retainer, PICTURES.chosen);
    this.list.numItems = this.wares.length;
  }

  private async once(ask: () => Promise<void>): Promise<void> {
    if (this.isSearching || this.chosen === 0) return;
    this.isSearching = true;
    await ask();
    this.isSearching = false;
  }

  private async search(): Promise<void> {
    await manorShop.finishShopItem(this.purpose.searchType, this.chosen);
  }

  /** Opens when the merchant's offers arrive: with the reply, or after a reconnect if it was lost. */
  private async showFound(): Promise<void> {
    await ui.waitsOpen(ManorShopSelectionView, { searchType: this.purpose.searchType, itemId: this.chosen });
    ui.close(this);
  }

  // ---- requests to friends

  private readonly tick = (): void => {
    const left = farm.player!.friend.nextTimeSeekHelpTime - farm.manor!.serverTime;
    this.isCanRequest = left <= 0;
    this.nd_time.active = left > 0;
    this.lbl_time.string = left > 0 ? secondTimestamp2TimeDHM(left) : '';
    this.btn_help.getComponent(Button)!.disable = left > 0;
  };

  private async askFriends(): Promise<void> {
    const { friend } = farm.player!;
    if (!this.isCanRequest) return;
    if (friend.friendInfos.size === 0) {
      this.findFriends();
      return;
    }
    const asked = await friend.commandAskForHelp(user.uid ?? 0, this.chosen);
    toast.show(asked.ok ? '求助成功' : asked.err);
    if (!asked.ok) return;
    ui.close(this);
    events.emit('MANOR_FRIEND_UPDATE_DYNAMIC_LIST');
  }

  private findFriends(): void {
    toast.show('暂无好友,无法求助');
    ui.get(FriendsDialog)?.showUI(NEW_FRIENDS);
    ui.close(this);
  }
}
