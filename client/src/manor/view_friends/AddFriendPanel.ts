import { bind, bindAll, EditBox, Label, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { chineseSplitFunction } from '#client/framework/shared/utils/texts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ApplyState } from '#protocol/numbers.ts';
import type { Granted } from '../../net/ask.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FriendCommonScript } from './FriendCommonScript.ts';
import { enable, friendModel, succeeded } from './friendRows.ts';
import { FriendsAddItem, FriendsApplyItem } from './FriendsAddItem.ts';
import { FriendsDialog } from './FriendsDialog.ts';

const ADD = 0;
const APPLICATIONS = 1;
const LONGEST = 12;
/** Error code: the player's own list is full. Other codes concern a single farmer. */
const FULL = 3;
const FORBIDDEN = /[@/?!&<>^$'",| ]/;

/** New friends: recommended players, and applications to answer. */
export class AddFriendPanel extends FriendCommonScript {
  @bindAll(Node, 'tabs') tabs!: Node[];
  @bind(Node) nd_redPoint!: Node;
  @bind(Node) nd_add!: Node;
  @bind(List) nd_list!: List;
  @bind(EditBox) edit_name!: EditBox;
  @bind(Node) btn_search!: Node;
  @bind(Node) btn_change!: Node;
  @bind(Node) btn_allApply!: Node;
  @bind(Node) nd_apply!: Node;
  @bind(List) list_apply!: List;
  @bind(Node) btn_allRefuse!: Node;
  @bind(Node) btn_allAgree!: Node;
  @bind(Node) nd_no!: Node;
  @bind(Label, 'nd_no/label') lbl_no!: Label;
  private recommended: FriendRecord[] = [];
  private applications: FriendRecord[] = [];
  private chosen = ADD;
  private isPaging = false;
  private isBusy = false;

  private get dialog() {
    return ui.get(FriendsDialog);
  }

  override onLoad(): void {
    this.tabs.forEach((tab, index) => onTap(tab, () => this.tapTab(index), this));
    onTap(this.btn_change, () => this.load(() => friendModel().commandChangeBatch()), this);
    onTap(this.btn_search, this.search, this);
    onTap(this.btn_allApply, () => this.forAll(this.unasked, (uid) => friendModel().commandSend(uid)), this);
    onTap(this.btn_allRefuse, () => this.forAll(this.applications, (uid) => friendModel().commandIgnore(uid)), this);
    onTap(this.btn_allAgree, () => this.forAll(this.applications, (uid) => friendModel().commandAgree(uid)), this);
    this.list_apply.node.on('scroll-to-bottom', () => void this.loadPage(), this);
    const { node } = this.edit_name;
    const cut = (): string => (this.edit_name.string = chineseSplitFunction(this.edit_name.string, LONGEST));
    node.on('editing-did-began', () => (this.edit_name.placeholder = ''), this);
    node.on('text-changed', cut, this);
    node.on('editing-did-ended', cut, this);
    node.on('editing-return', this.search, this);
    this.echo(() => (this.nd_redPoint.active = friendModel().applyRed === 1));
    this.echo(() => enable(this.btn_allApply, this.unasked.length > 0));
  }

  override renderUI(): void {
    this.takeApplications();
    this.select(this.chosen);
  }

  private takeApplications(): void {
    const friend = friendModel();
    const had = this.applications.length;
    this.applications = [...friend.requestInfos.values()].filter(({ uInfo }) => !friend.checkISFriend(uInfo?.uid ?? 0));
    // The page is answered completely, so load the next one.
    if (had > 0 && this.applications.length === 0) void this.loadPage();
  }

  private tapTab(index: number): void {
    if (this.dialog?.RepeatRequest || index === this.chosen) return;
    this.select(index);
  }

  private select(index: number): void {
    this.chosen = index;
    this.tabs.forEach((tab, at) => NodeTool.setActivity(tab.getChildByName('select_bg'), at === index));
    this.nd_add.active = index !== APPLICATIONS;
    this.nd_apply.active = index === APPLICATIONS;
    if (index === APPLICATIONS) this.showApplications();
    else void this.showRecommended();
  }

  private showEmpty(isEmpty: boolean, text: string): void {
    this.nd_no.active = isEmpty;
    this.lbl_no.string = text;
  }

  // ---- recommended players

  /** Loads the first recommendations when the tab is first shown. */
  private async showRecommended(): Promise<void> {
    const { dialog } = this;
    if (dialog?.firstRequestRecommend) {
      if (dialog.RepeatRequest) return;
      dialog.firstRequestRecommend = false;
      this.nd_no.active = this.nd_list.node.active = false;
      await this.load(() => friendModel().commandChangeBatch());
    } else this.fillRecommended();
  }

  private fillRecommended(): void {
    if (this.chosen !== ADD) return;
    this.recommended = [...friendModel().recommendMap.values()];
    this.nd_list.numItems = this.recommended.length;
    this.nd_list.node.active = this.recommended.length > 0;
    this.showEmpty(this.recommended.length === 0, '暂无更多可推荐的好友');
  }

  private get unasked(): FriendRecord[] {
    return [...friendModel().recommendMap.values()].filter(
      ({ applyState, uInfo }) => applyState === ApplyState.None && uInfo?.uid !== user.uid,
    );
  }

  /** Runs one request at a time and blocks the tabs meanwhile. */
  private async load(ask: () => Promise<{ ok: boolean; err?: unknown }>): Promise<void> {
    const { dialog } = this;
    if (!dialog || dialog.RepeatRequest) return;
    dialog.RepeatRequest = true;
    const answer = await ask();
    dialog.RepeatRequest = false;
    if (!this.isValid) return;
    succeeded(answer);
    this.fillRecommended();
  }

  private search(): void {
    playClickAudio();
    const { string: text } = this.edit_name;
    if (text === '') toast.show('未输入要查找庄园的名称');
    else if (FORBIDDEN.test(text)) toast.show('庄园名存在非法字符');
    else void this.load(() => friendModel().commandSearch(text));
  }

  onRecommendListRender(row: Node, index: number): void {
    row.getComponent(FriendsAddItem)!.initData(this.recommended[index]!);
  }

  // ---- applications

  private showApplications(): void {
    const count = this.applications.length;
    this.list_apply.node.active = count > 0;
    this.list_apply.numItems = count;
    this.showEmpty(count === 0, '暂无好友申请信息');
    for (const button of [this.btn_allRefuse, this.btn_allAgree]) enable(button, count > 0);
  }

  onApplyListRender(row: Node, index: number): void {
    row.getComponent(FriendsApplyItem)!.initData(this.applications[index]!);
  }

  private async loadPage(): Promise<void> {
    if (this.isPaging) return;
    this.isPaging = true;
    const friend = friendModel();
    const loaded = await friend.commandFriendAddApply(friend.nextApplyPage);
    this.isPaging = false;
    if (!this.isValid || !loaded.ok) return;
    friend.applyRed = friend.requestInfos.size > 0 ? 1 : 0;
    this.takeApplications();
    if (this.chosen === APPLICATIONS) this.showApplications();
  }

  // ---- buttons for the whole list

  private async forAll(
    records: readonly FriendRecord[],
    ask: (uid: number) => Promise<Granted<unknown>>,
  ): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    for (const uid of records.map(({ uInfo }) => uInfo?.uid ?? 0)) {
      const answer = await ask(uid);
      succeeded(answer);
      // Stop without a reply (connection lost) or if the player's own list is full.
      if (!answer.ok && (answer.code ?? FULL) === FULL) break;
    }
    this.isBusy = false;
    friendModel().applyRed = friendModel().requestInfos.size > 0 ? 1 : 0;
  }
}
