import { bind, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onClickQuitGame } from '#client/src/common/mod/functions/leaving.ts';
import { isKSong } from '#client/src/common/mod/functions/screens.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { maySell } from '#client/src/common/selling.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { RoomWinDouCrl } from '../../../activity/roomWinDou/RoomWinDouCrl.ts';
import { rData } from '../../tableinfo/RData.ts';
import { RoomBtnMenu } from '../../ui/RoomBtnMenu.ts';
import { forShape, Shape } from '../../ui/shape.ts';
import { BeanOffers } from '../beanOffers.ts';
import { closeResult } from '../nextGame.ts';
import '../resultEvents.ts';

const WIDE_MARGIN = 60;

/** Bar along the upper edge of a result panel. */
export class ResultTopLayer extends XComponent {
  @bind(Node) btn_replay!: Node;
  @bind(Node) btn_safebox!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_menu!: Node;
  @bind(RoomBtnMenu) nd_menuLan!: RoomBtnMenu;
  @bind(Node, 'nd_tools/btn_pack') btn_pack!: Node;
  @bind(Node) btn_gameRecord!: Node;
  @bind(Node) btn_addBean!: Node;
  @bind(RoomWinDouCrl) btn_winBean!: RoomWinDouCrl;
  @bind(Node) btn_toKsong!: Node;

  private readonly offers = new BeanOffers();

  override onLoad(): void {
    super.onLoad();
    this.onTap(this.btn_replay, this.replay);
    this.onTap(this.btn_safebox, () => void ui.waitsOpen(apc.SafeBoxDialog));
    this.onTap(this.btn_close, this.closeResult);
    this.onTap(this.btn_menu, () => this.nd_menuLan.onControl());
    this.onTap(this.btn_pack, this.openPack);
    this.onTap(this.btn_gameRecord, this.openRecords);
    this.onTap(this.btn_addBean, () => this.offers.next());
    onTap(this.btn_toKsong, () => onClickQuitGame());
    this.nd_menuLan.setBtnQuitCb(() => this.closeResult());
    this.nd_menuLan.setPackCb(() => this.openPack());
    this.showDue();
  }

  private onTap(button: Node, action: () => void): void {
    onTap(button, () => action.call(this));
  }

  private showDue(): void {
    this.btn_safebox.active = this.btn_gameRecord.active = !SwitchControl.isReviewed;
    this.btn_addBean.active = maySell();
    void this.btn_winBean.check();
    this.btn_toKsong.active = isKSong();
    const isNews = Boolean(rData.resultScoreInfo.tipId) && user.resultRedState === 0;
    this.btn_pack.active = isNews;
    NodeTool.setActivity(this.btn_pack.getChildByName('red_point'), isNews);
  }

  override start(): void {
    this.fit();
  }

  private fit(): void {
    const { widget } = this.btn_menu.parent!;
    if (widget?.left === undefined) return;
    const { left } = widget;
    forShape(this, (shape) => {
      widget.left = left + (shape === Shape.long ? WIDE_MARGIN : 0);
      widget.updateAlignment();
    });
  }

  private replay(): void {
    this.report('点击房间-{ZWF}', '回放本局icon-对局');
    rData.beginReplay();
    events.emit('S2C_PLAYBACK_INFO');
  }

  private report(tips: string, what: string): void {
    BiReportMgr.replaceTipsReport({ rData: { name: '点击按钮', appendProperty: { tips } }, tipStr: [what] });
  }

  private openPack(): void {
    this.report('{ZWF}背包点击', '结算');
    bannerAd.ins.hideAllAd();
    NodeTool.setActivity(this.btn_pack.getChildByName('red_point'), false);
    user.resultRedState = 1;
    void ui.waitsOpen(apc.PackDialog, rData.resultScoreInfo.tipId);
  }

  private openRecords(): void {
    void ui.waitsOpen(apc.PersonalNewDialog, { uid: user.uid, index: PageIndexType.GamePlayRecord });
  }

  /** Leaves the player alone at the table. The stamina challenge has no such state and returns to the lobby. */
  private closeResult(): void {
    if (rData.isEyMode) void rData.quitRoomFormQuitType(0);
    else closeResult();
  }
}
