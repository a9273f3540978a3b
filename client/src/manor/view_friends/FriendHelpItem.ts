import { bind, Label, Node, ProgressBar } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { fillChildren } from '../../common/visual/childRows.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { type FriendHelpRecord, WAREHOUSE_FULL } from '../core/friend/ManorFriend.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForRoom } from '../core/warehouse/askForRoom.ts';
import { FarmerFace } from './FarmerFace.ts';
import { agoText, enable, friendModel, showRewards, succeeded } from './friendRows.ts';

const PICTURES = { item: 56, reward: 34 } as const;
/** With more rewards than this, the list scrolls. */
const SIDE_BY_SIDE = 3;

type Reward = readonly [id: number, count: number];

/** A request for help from a friend or from the player. */
export class FriendHelpItem extends XComponent {
  @bind(Node) nd_own!: Node;
  @bind(FarmerFace) face!: FarmerFace;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) sp_item!: Node;
  @bind(ProgressBar) bar!: ProgressBar;
  @bind(Label) lbl_progress!: Label;
  @bind(Node) nd_reward!: Node;
  @bind(Node) nd_cells!: Node;
  @bind(List) list!: List;
  @bind(Node) btn_help!: Node;
  @bind(Node) btn_get!: Node;
  private record!: FriendHelpRecord;
  private rewards: readonly Reward[] = [];

  override onLoad(): void {
    onTap(this.btn_help, this.help, this);
    onTap(this.btn_get, () => this.take(), this);
  }

  setUI(record: FriendHelpRecord): void {
    this.record = record;
    const { itemId, cnt, helpedUserInfo, helpedTime, beHelpedTime } = record;
    const isMine = helpedUserInfo?.uid === user.uid;
    const isGiven = Number(beHelpedTime) > 0;
    this.nd_own.active = isMine;
    this.lbl_name.string = isMine ? '你' : (helpedUserInfo?.manorName ?? '');
    this.face.show({ head: helpedUserInfo?.head ?? '' });
    this.lbl_time.string = Number(helpedTime) > 0 ? agoText(helpedTime) : '';
    showGood(this.sp_item, { id: itemId }, this.retainer, PICTURES.item);
    explainOnTap(this.node, { id: itemId }, 'sp_item');
    this.bar.progress = isGiven ? 1 : 0;
    this.lbl_progress.string = `${isGiven ? cnt : 0}/${cnt}`;
    this.btn_get.active = isMine;
    this.btn_help.active = !isMine;
    enable(this.btn_get, isGiven);
    enable(this.btn_help, this.mayHelp);
    this.showRewards(isMine ? [] : (warehouseConfigTable.get(itemId)?.contributeReward ?? []));
  }

  private get mayHelp(): boolean {
    const { helpCnt, helpMaxCnt } = friendModel();
    return helpCnt < helpMaxCnt;
  }

  private showRewards(rewards: readonly Reward[]): void {
    this.rewards = rewards;
    this.nd_reward.active = rewards.length > 0;
    const scrolls = rewards.length > SIDE_BY_SIDE;
    this.nd_cells.active = !scrolls;
    this.list.node.active = scrolls;
    this.list.numItems = scrolls ? rewards.length : 0;
    fillChildren(this.nd_cells, scrolls ? [] : rewards, (cell, _, index) => this.onListRender(cell, index));
  }

  onListRender(cell: Node, index: number): void {
    const [id, cnt] = this.rewards[index]!;
    showGood(cell, { id, cnt }, this.retainer, PICTURES.reward);
    explainOnTap(cell, { id });
  }

  private help(): void {
    const { id, itemId, cnt } = this.record;
    if (this.mayHelp) void skipManager.skip(SkipID.FriendHelpDialog, { id, items: { id: itemId, cnt: Number(cnt) } });
  }

  private async take(): Promise<void> {
    const { id, itemId, beHelpedTime } = this.record;
    if (!(Number(beHelpedTime) > 0)) return;
    const taken = await friendModel().commandGetReward(id, itemId);
    if (!taken.ok && taken.code === WAREHOUSE_FULL) askForRoom();
    else if (succeeded(taken)) {
      showRewards(taken.value);
      events.emit('MANOR_FRIEND_UPDATE_DYNAMIC_LIST');
    }
  }
}
