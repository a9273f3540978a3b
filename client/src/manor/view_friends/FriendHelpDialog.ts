import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ITEMS_SHORT, WAREHOUSE_FULL } from '../core/friend/ManorFriend.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForRoom } from '../core/warehouse/askForRoom.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { enable, friendModel, showRewards, succeeded } from './friendRows.ts';

interface Good {
  id: number;
  cnt: number;
}

const PICTURE_SIZE = 96;

/** Gives a friend the requested item or a coupon. */
export class FriendHelpDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_friends.view.friendHelpDialog.FriendHelpDialog;

  declare extra: { id: number; items: Good };
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_help!: Node;
  @bind(Label) lbl_count!: Label;
  @bindAll(Node, 'nd_choices') choices!: Node[];
  private items: readonly Good[] = [];
  private curId = 0;

  private get request(): { id: number; items: Good } {
    return this.extra;
  }

  override onInit(): void {
    this.items = [this.request.items, { id: WarehouseID.ProductCreditCoupon, cnt: 1 }];
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_help, () => this.give(), this);
    this.choices.forEach((choice, index) => NodeTool.onTouchEndWithAudio(choice, () => this.choose(index), this));
    this.choose(0);
    this.echo(() => this.refreshUI());
  }

  private choose(index: number): void {
    this.curId = index;
    this.choices.forEach((choice, at) => NodeTool.setActivity(choice.getChildByName('nd_chosen'), at === index));
  }

  private has(id: number): number {
    return farm.player?.warehouse.get(id).count ?? 0;
  }

  private refreshUI(): void {
    const { helpCnt, helpMaxCnt } = friendModel();
    this.lbl_count.string = `今日次数：${helpMaxCnt - helpCnt}/${helpMaxCnt}`;
    enable(this.btn_help, helpCnt < helpMaxCnt);
    this.choices.forEach((choice, index) => {
      const { id, cnt } = this.items[index]!;
      NodeTool.setLabel(choice.getChildByName('lbl_name'), warehouseConfigTable.get(id)?.name ?? '');
      NodeTool.setLabel(choice.getChildByName('lbl_num'), `${this.has(id)}/${cnt}`);
      showGood(choice.getChildByName('sp_icon')!, { id }, this.retainer, PICTURE_SIZE);
    });
  }

  private async give(): Promise<void> {
    const good = this.items[this.curId]!;
    if (this.has(good.id) < good.cnt) {
      this.getMore(good);
      return;
    }
    const given = await friendModel().commandHelp(this.request.id, good.id);
    if (!given.ok && given.code === ITEMS_SHORT) this.getMore(good);
    else if (!given.ok && given.code === WAREHOUSE_FULL) askForRoom();
    else if (succeeded(given)) showRewards(given.value);
    // The request is gone: answered now, or meanwhile by another friend.
    if (friendModel().helpInfoMap.has(this.request.id)) return;
    events.emit('MANOR_FRIEND_UPDATE_DYNAMIC_LIST');
    this.ui_director?.close(this);
  }

  private getMore(good: Good): void {
    const complete = (): void => {
      if (this.isValid) this.refreshUI();
    };
    askForGoods([good], { target: this, complete });
  }
}

skipManager.registerForUILayer(SkipID.FriendHelpDialog, FriendHelpDialog);
