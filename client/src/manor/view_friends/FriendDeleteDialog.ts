import { bind, escapeMarkup, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { FriendDescItem } from './FriendDescItem.ts';
import { friendModel, succeeded } from './friendRows.ts';

declare global {
  interface ApcMembers {
    FriendDeleteDialog?: typeof FriendDeleteDialog;
  }
}

interface Question {
  title: string;
  /** If missing, the dialog lists the friend limit of each level. */
  uid?: number;
  username?: string;
}

const NAME = '#29A670';
const TEXT = '#7A564E';
const coloured = (text: string, colour: string): string => `<color=${colour}>${text}</color>`;

export class FriendDeleteDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_friends.view.FriendDeleteDialog.FriendDeleteDialog;

  declare extra: Question;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Node) nd_delete!: Node;
  @bind(Node) rich_desc!: Node;
  @bind(Node) btn_delete!: Node;
  @bind(Node) nd_limits!: Node;
  @bind(List) list!: List;
  private limits: readonly { level: number; num: number }[] = [];

  override onInit(): void {
    const { title, uid, username = '' } = this.extra;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_delete, () => this.delete(), this);
    this.lbl_title.string = title;
    this.nd_delete.active = uid !== undefined;
    this.nd_limits.active = uid === undefined;
    const name = coloured(escapeMarkup(username), NAME);
    NodeTool.setRichText(this.rich_desc, coloured('你确定要将 ', TEXT) + name + coloured(' 从好友列表里删除?', TEXT));
  }

  override onOpen(): void {
    if (this.extra.uid !== undefined) return;
    this.limits = manorLevelConfigTable.getFriendLimitInfos();
    this.list.numItems = this.limits.length;
  }

  onFriendNumListRender(row: Node, index: number): void {
    row.getComponent(FriendDescItem)!.initData(this.limits[index]!, index);
  }

  private async delete(): Promise<void> {
    const uid = this.extra.uid!;
    succeeded(await friendModel().commandDelete(uid));
    if (!friendModel().checkISFriend(uid)) this.onClickClose();
  }
}

apc.defineVar('FriendDeleteDialog', FriendDeleteDialog);
