import { bind, Node } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

const BUBBLE_SECONDS = 3;

/** Button to the win-bean jars. It hides while an activity for new or returning players takes its place. */
export class RoomWinDouCrl extends XComponent {
  @bind(Node) red_point!: Node;
  @bind(Node) bubble!: Node;
  private hasBubble = false;

  override onLoad(): void {
    this.bubble.active = false;
    this.retainer.on('S2C_ENTER_MATCH', () => void this.check(), this);
    this.retainer.on('WIN_DOU_LEFT_TIME', this.onTimeLeft, this);
    onTap(this.node, () => this.open(), this);
    this.echo(() => (this.red_point.active = user.redPointStatus.winDou >= 1));
  }

  async check(): Promise<boolean> {
    const now = serverSeconds();
    const { returnGift, newPlayerAct, isReviewed, winDouOpen } = SwitchControl;
    const isReturning = returnGift === 1 && user.returnGiftTime > now;
    const isNew = Boolean(newPlayerAct) && user.newPlayerActEndTime > now;
    this.node.active = !isReturning && !isNew && !isReviewed && winDouOpen;
    return winDouOpen;
  }

  private onTimeLeft(seconds: number): void {
    if (seconds !== 0 || this.hasBubble) return;
    this.hasBubble = this.bubble.active = true;
    this.retainer.scheduleOnce(() => {
      this.hasBubble = this.bubble.active = false;
    }, BUBBLE_SECONDS);
  }

  private async open(): Promise<void> {
    const data = await ask(this, socketSend.getWinDouData(), {}, { failure: '活动已结束' });
    if (!data) return;
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_click, tipStr: ['赢豆罐'] });
    void ui.waitsOpen(apc.WinDouDialog, data);
  }
}
