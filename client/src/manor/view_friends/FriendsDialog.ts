import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '../../common/newDay.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { FriendCommonScript } from './FriendCommonScript.ts';
import { friendModel } from './friendRows.ts';

declare global {
  interface Doors {
    FriendsDialog?: typeof FriendsDialog;
  }
}

const NEWS = 2;

/**
 * The friends dialog with pages for friends, new friends and news. Callers load the friends before they open it, see
 * `openFriends`.
 */
export class FriendsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_friends.view.FriendsDialog.FriendsDialog;
  /** Index of the first page. */
  declare extra: number | null;
  @bind(Node) btn_close!: Node;
  @bindAll(Node, 'tabs') tabs!: Node[];
  @bindAll(FriendCommonScript, 'uiPanel') panels!: FriendCommonScript[];
  @val firstPanel = 0;
  lastPanel = -1;
  /** True while the page for new friends has a request in progress. */
  RepeatRequest = false;
  firstRequestRecommend = true;

  override onInit(): void {
    this.firstPanel = this.extra ?? 0;
    onTap(this.btn_close, this.leave, this);
    this.tabs.forEach((tab, index) => onTap(tab, () => this.tapTab(index), this));
    onNewDay(this, () => friendModel().loadFriends());
    this.retainer.on('S2C_USERINFO', () => void this.catchUp(), this);
  }

  /** Loads what friends did while the connection was down. */
  private async catchUp(): Promise<void> {
    if ((await friendModel().commandFriend()).ok && this.isValid) friendModel().updateRedPoint();
  }

  override onOpen(): void {
    friendModel().updateRedPoint();
    this.echo(() => this.refresh());
  }

  override onClose(): void {
    friendModel().updateRedPoint();
    friendModel().clearSpecialData();
  }

  private leave(): void {
    this.onClickClose();
  }

  /** Reads the friends inside an effect, so that the visible page is drawn again when they change. */
  private refresh(): void {
    if (!this.isValid) return;
    const friend = friendModel();
    friend.applyRed = friend.requestInfos.size > 0 ? 1 : 0;
    const hasNews = friend.dynamicRed === 1 || friend.helpCanGetRed === 1;
    const dots = [friend.friendRed === 1 || friend.getAllFriendGift(), friend.applyRed === 1, hasNews];
    this.tabs.forEach((tab, index) => NodeTool.setActivity(tab.getChildByName('nd_redPoint'), dots[index]!));
    const asksForHelp = !hasNews && this.firstPanel !== NEWS && friend.newHelpInfoRed === 1;
    NodeTool.setActivity(this.tabs[NEWS]?.getChildByName('nd_help'), asksForHelp);
    this.showUI(this.firstPanel);
  }

  showUI(tab: number): void {
    this.tabs.forEach((one, index) => NodeTool.setActivity(one.getChildByName('btn_select'), index === tab));
    this._initPanel(tab);
  }

  private tapTab(tab: number): void {
    if (!this.RepeatRequest) this.switchTab(tab);
  }

  switchTab(tab: number, force = false): void {
    if (tab === this.lastPanel && !force) return;
    const friend = friendModel();
    if (tab === NEWS && friend.newHelpInfoRed === 1) friend.newHelpInfoRed = 0;
    this.showUI(tab);
  }

  private _initPanel(tab: number): void {
    this.firstPanel = tab;
    if (tab === this.lastPanel) {
      this.panels[tab]?.renderUI();
      return;
    }
    this.panels[this.lastPanel]?.hideUI();
    this.lastPanel = tab;
    this.panels[tab]?.showUI();
  }
}

apc.defineVar('FriendsDialog', FriendsDialog);
skipManager.registerForUILayer(SkipID.FriendsDialog, FriendsDialog);
