import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeDHM } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { FriendHelpRecord, FriendNewsRecord } from '../core/friend/ManorFriend.ts';
import { FriendCommonScript } from './FriendCommonScript.ts';
import { FriendHelpItem } from './FriendHelpItem.ts';
import { enable, friendModel } from './friendRows.ts';
import { FriendsDymicItem } from './FriendsDymicItem.ts';

declare global {
  interface HubEvents {
    /** A request for help between friends has changed. */
    MANOR_FRIEND_UPDATE_DYNAMIC_LIST: [];
  }
}

const HELP = 0;
const NEWS = 1;
const KEPT = 50;

const isMine = ({ helpedUserInfo }: FriendHelpRecord): boolean => helpedUserInfo?.uid === user.uid;
const isGiven = ({ beHelpedTime }: FriendHelpRecord): boolean => Number(beHelpedTime) > 0;

/** Requests for help and news from friends. */
export class DynamicPanel extends FriendCommonScript {
  @bindAll(Node, 'tabs') tabs!: Node[];
  @bind(Node) nd_get!: Node;
  @bind(Node) nd_new!: Node;
  @bind(Node, 'nd_redPoint') nd_news!: Node;
  @bind(Node) nd_help!: Node;
  @bind(List) list_help!: List;
  @bind(Label) lbl_helps!: Label;
  @bind(Node) btn_request!: Node;
  @bind(Node) nd_time!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Node) nd_dynamic!: Node;
  @bind(List) list_dynamic!: List;
  @bind(Label) lbl_limit!: Label;
  @bind(Node) nd_no!: Node;
  @bind(Label, 'nd_no/label') lbl_no!: Label;
  private _helpData: FriendHelpRecord[] = [];
  private _messageDatas: FriendNewsRecord[] = [];
  private _secondIndex = HELP;
  private _isCanRequest = true;
  private _updatting = false;
  /** Server time in seconds from which the player can ask for help again. */
  private nextTime = 0;

  override onLoad(): void {
    this.tabs.forEach((tab, index) => onTap(tab, () => this.tapTab(index), this));
    onTap(this.btn_request, this.request, this);
    this.list_help.node.on('scroll-to-bottom', () => void this.loadPage(), this);
    this.retainer.on('MANOR_FRIEND_UPDATE_DYNAMIC_LIST', this.renderUI, this);
  }

  /** The player has seen the requests, so clear their red point. */
  override onDisable(): void {
    if (this._secondIndex === HELP && farm.player) friendModel().newHelpInfoRed = 0;
  }

  override renderUI(): void {
    const friend = friendModel();
    this._helpData = this.inOrder([...friend.helpInfoMap.values()]);
    this._messageDatas = friend.limitDynamicData(KEPT);
    this.nd_get.active = friend.helpCanGetRed === 1;
    this.nd_new.active = friend.helpCanGetRed !== 1 && friend.newHelpInfoRed === 1;
    this.nd_news.active = friend.dynamicRed === 1;
    this.select(this._secondIndex);
  }

  /** Rewards to claim first, then the latest requests. */
  private inOrder(requests: FriendHelpRecord[]): FriendHelpRecord[] {
    const isReady = (request: FriendHelpRecord): number => (isMine(request) && isGiven(request) ? 1 : 0);
    return requests.sort((a, b) => isReady(b) - isReady(a) || Number(b.helpedTime) - Number(a.helpedTime));
  }

  private tapTab(index: number): void {
    if (index === this._secondIndex) return;
    friendModel().newHelpInfoRed = 0;
    this.select(index);
  }

  private select(index: number): void {
    this._secondIndex = index;
    this.tabs.forEach((tab, at) => NodeTool.setActivity(tab.getChildByName('select_bg'), at === index));
    this.nd_help.active = index === HELP;
    this.nd_dynamic.active = index === NEWS;
    if (index === HELP) this.showHelp();
    else this.showNews();
  }

  private showEmpty(isEmpty: boolean, text: string): void {
    this.nd_no.active = isEmpty;
    this.lbl_no.string = text;
  }

  private showHelp(): void {
    const { helpCnt, helpMaxCnt, nextTimeSeekHelpTime } = friendModel();
    this.showEmpty(this._helpData.length === 0, '暂无好友求助');
    this.lbl_helps.string = `${helpCnt}/${helpMaxCnt}`;
    this.setTimeClock(nextTimeSeekHelpTime);
    this.list_help.numItems = this._helpData.length;
  }

  private showNews(): void {
    this.showEmpty(this._messageDatas.length === 0, '暂无好友动态');
    this.lbl_limit.string = String(KEPT);
    this.list_dynamic.numItems = this._messageDatas.length;
    friendModel().dynamicRed = 0;
  }

  onHelpListRender(row: Node, index: number): void {
    row.getComponent(FriendHelpItem)!.setUI(this._helpData[index]!);
  }
  onDynamicListRender(row: Node, index: number): void {
    row.getComponent(FriendsDymicItem)!.initData(this._messageDatas[index]!);
  }

  // ---- asking for help

  setTimeClock(nextTime: number): void {
    this.nextTime = nextTime;
    this.unschedule(this.tick);
    this.tick();
    if (!this._isCanRequest) this.schedule(this.tick, 1);
  }

  private readonly tick = (): void => {
    const left = this.nextTime - (farm.manor?.serverTime ?? 0);
    this._isCanRequest = left <= 0;
    this.nd_time.active = left > 0;
    this.lbl_time.string = left > 0 ? secondTimestamp2TimeDHM(left) : '';
    enable(this.btn_request, this._isCanRequest);
    if (this._isCanRequest) this.unschedule(this.tick);
  };

  private request(): void {
    if (!this._isCanRequest) return;
    const { ManorShopSearchView } = R['manor-otherPre'].view_shop.view.ManorShopSearchView;
    void ui.waitsOpen(ManorShopSearchView, { searchType: 0, dialogType: 'friendHelp' });
  }

  private async loadPage(): Promise<void> {
    if (this._updatting) return;
    this._updatting = true;
    const friend = friendModel();
    const loaded = await friend.commandFriendSeek(Math.max(0, friend.seekNowPage) + 1);
    this._updatting = false;
    if (!loaded.ok || !this.isValid) return;
    this._helpData = this.inOrder([...friend.helpInfoMap.values()]);
    this.list_help.numItems = this._helpData.length;
  }
}
