import { bind, Node, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import * as gridAds from '../main/gridAds.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { openInTurn, RoomBtnMenu } from './RoomBtnMenu.ts';
import { forShape, Shape, shiftForShape } from './shape.ts';

/** Upper left corner: the menu, or the exit of a friend room. */
export class ButtonBoxSet extends XComponent {
  @bind(Node) btn_menu!: Node;
  @bind(Node) btn_dissolve!: Node;
  @bind(RoomBtnMenu) nd_menu!: RoomBtnMenu;
  @bind(Node) prop_tips!: Node;
  @bind(Node) gridPos!: Node;

  override onLoad(): void {
    super.onLoad();
    const { retainer, nd_menu: menu } = this;
    const show = (isShown: boolean) => () => (this.node.active = isShown);
    const markBag = (): void => void menu.packTipsShow();
    const closeTips = (): void => this.closePropTips();
    retainer.on('S2C_START_GAME', this.updateDissolve, this);
    retainer.on('S2C_ENTER_ROOMCARD', this.updateDissolve, this);
    retainer.on('S2C_RECOVER_GAME', this.updateDissolve, this);
    retainer.on('FRIENDROOM_REFLASH_DATA', this.updateDissolve, this);
    retainer.on('S2C_ROOM_CANBUY_PROP_INFO', this.offerProp, this);
    retainer.on('S2C_ENTER_MATCH', markBag, this);
    retainer.on('S2C_PROP_USE_INFO', markBag, this);
    retainer.on('S2C_FIRST_OUTCARDS', closeTips, this);
    retainer.on('CLOSE_PROP_TIPS', closeTips, this);
    retainer.on('REP_HIDESOMETHING', show(false), this);
    retainer.on('REP_SHOWSOMETHING', show(true), this);
    onTap(this.btn_menu, this.onClickMenu, this);
    for (const button of this.btn_dissolve.children) onTap(button, this.onClickDissolve, this);
    onTap(this.prop_tips, closeTips, this);
    menu.setBtnQuitCb(() => this.quit());
    menu.setPackCb(() => this.openBag());
    this.prop_tips.active = false;
    this.prop_tips.scale = 0.1;
    gridAds.mark(this.gridPos);
  }

  override start(): void {
    const isFriend = isFriendGame(rData.gamePattern);
    this.btn_dissolve.active = isFriend;
    this.btn_menu.active = !isFriend;
    this.updateDissolve();
    this.adapt();
  }

  private adapt(): void {
    const { widget } = this.node;
    if (widget?.left === undefined) return;
    const { left } = widget;
    forShape(this, (shape) => {
      widget.left = left + (shape === Shape.long ? rData.roomBothSidesAdapta : 0);
      widget.updateAlignment();
    });
    const aside = rData.cardGame.paysDuringHand ? -150 : -20;
    shiftForShape(this, this.gridPos, (shape) => ({ x: shape === Shape.long ? aside : 0 }));
  }

  private onClickMenu(): void {
    this.nd_menu.onControl();
  }

  private quit(): void {
    if (rData.isCanQuit) void rData.quitRoomFormQuitType(0);
  }

  private openBag(): void {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.pack_click, tipStr: ['房间'] });
    rData.notePackSeen();
    void ui.waitsOpen(apc.PackDialog, this.nd_menu.packTipsShow());
  }

  /** Whether the room closes when this player leaves. After a series it stays open for the friends. */
  private get isHost(): boolean {
    return rData.ownerUid === user.uid && !rData.isStart && rData.gameSession.roomResult.length === 0;
  }

  /** During a series, and for the owner, the button dissolves the room. */
  private updateDissolve(): void {
    if (!isFriendGame(rData.gamePattern)) return;
    const isLeaving = !rData.isStart && !this.isHost;
    const [leave, dissolve] = this.btn_dissolve.children;
    NodeTool.setActivity(leave, isLeaving);
    NodeTool.setActivity(dissolve, !isLeaving);
  }

  /** Asks the owner first, since an accidental tap would send the friends home. */
  private onClickDissolve(): void {
    if (this.isHost && rData.friendsHere > 1) tipsUI.ask('房间里还有好友，确定解散房间吗？', () => this.dissolve());
    else this.dissolve();
  }

  private dissolve(): void {
    if (rData.isStart) void socketSend.voteCloseRoom(0);
    else void rData.quitRoomFormQuitType(0);
  }

  private offerProp(): void {
    const { roomBuyPropArr, roomBuyPropType: propType } = rData;
    if (roomBuyPropArr.length > 0 && propType) openInTurn(apc.RoomBuyPropDialog, { propType, isNoCount: false });
  }

  private closePropTips(): void {
    const { prop_tips: tips } = this;
    if (!tips.active) return;
    tween(tips)
      .to(0.3, { scale: 0.1 })
      .call(() => (tips.active = false))
      .start();
  }
}
