import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { Scene } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';

declare global {
  interface Doors {
    FreeVipActDialog?: typeof freeVipActDialog;
  }
}

const REPORT = '免费vip';

/** Three days of membership for a video. */
export class freeVipActDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].freeVip.prefab.freeVipDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_freeGet!: Node;
  @bind(List) scrollView!: List;
  dialogDt: WebPayload<'inspectVip init'>['reward'] | null = null;
  private lines: string[] = [];

  override onInit(): void {
    this.btn_freeGet.active = false;
    this.scrollView.numItems = 0;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_freeGet, this.watchVideo, this);
  }

  override onOpen(): void {
    if (game.SCENE === Scene.Room) DotFunction.dotRoomAllTvExpo();
    void this.load();
  }

  private async load(): Promise<void> {
    const reply = await readWeb(this, () => httpSend.initFreeVip());
    if (!reply) return;
    const { tips, inspect } = (this.dialogDt = reply.reward);
    this.lines = tips.filter(Boolean);
    this.scrollView.numItems = this.lines.length;
    this.btn_freeGet.active = inspect === 1 && !SwitchControl.isNewApp;
    if (this.btn_freeGet.active) BiReportMgr.reportVideo(REPORT, 1);
  }

  onLine(row: Node, index: number): void {
    NodeTool.setRichText(row.getChildByName('text'), this.lines[index]!);
  }

  private watchVideo(): void {
    BiReportMgr.reportVideo(REPORT, 2, '', ReportMode.next);
    const onFinish = (isWatched: boolean, way: number): void => {
      if (isWatched) void this.claim(way);
    };
    AdExtensions.showVideo('normal', { listener: { onFinish } });
    BiReportMgr.reportVideo(REPORT, 3);
  }

  private async claim(way: number): Promise<void> {
    BiReportMgr.reportVideo(REPORT, 4);
    void dotDateTaskDo(way, DotDateTask.millionBean);
    const reply = await ask(this, () => httpSend.freeVip());
    if (!reply) return;
    this.onClickClose();
    tipsUI.show({
      txt: '领取成功，请点击头像领取权益奖励',
      needSureClose: true,
      btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'freeVip' },
    });
    SwitchControl.freeVipSwitch = 0;
    user.uvip = Math.max(0, user.uvip);
    user.redPointStatus.vipReward = 0;
    events.emit('UPDATE_VIP_INFO');
  }
}

apc.defineVar('FreeVipActDialog', freeVipActDialog);
