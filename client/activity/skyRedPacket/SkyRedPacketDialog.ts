import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo, skyRedPacketToPHP } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { showRewards } from '../shared/showRewards.ts';

declare global {
  interface Doors {
    SkyRedPacketDialog?: typeof SkyRedPacketDialog;
  }
  interface HubEvents {
    SKYREDPACKET_FLASHHALL: [isOffered: boolean];
  }
}

const SCENE = '天降红包';
const Status = { locked: 0, open: 1, opened: 2 } as const;

/** A red packet of beans, opened through a shared link. */
export class SkyRedPacketDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].skyRedPacketDialog.prefab.skyRedPacketDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_share!: Node;
  @bind(Node) btn_open!: Node;
  @bind(Node) noOpenArea!: Node;
  @bind(Node) openArea!: Node;
  @bind(Node) tipsBubble!: Node;
  @bind(Label) writeCommon!: Label;
  dialogDt: WebPayload<'shareRedPacket init'> | null = null;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_share, this.share, this);
    onTap(this.btn_open, () => this.open(), this);
    this.retainer.on('SKYREDPACKET_FLASH', () => void this.load(), this);
    this.tipsBubble.active = this.openArea.active = false;
    BiReportMgr.reportShare(SCENE, 1);
    void this.load();
  }

  private async load(): Promise<void> {
    const packet = await readWeb(this, () => httpSend.skyRedPacketInit());
    if (!packet) return;
    this.dialogDt = packet;
    const isOpen = packet.status === Status.open;
    this.openArea.active = isOpen;
    this.noOpenArea.active = !isOpen;
    const [least, most] = packet.bet;
    this.writeCommon.string = isOpen ? '打开红包立即获得游戏豆' : `内含 ${least} ~ ${most} 豆`;
    SwitchControl.skyShareRed = packet.status;
  }

  private share(): void {
    BiReportMgr.reportShare(SCENE, 2, '', ReportMode.next);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'skinRed' });
    const time = String(serverSeconds());
    const query = `&tag=skyRedPacket&time=${time}`;
    ShareExtensions.share({ title, imageUrl, query }, (ok, way) => void this.onShared(ok, way, time));
    BiReportMgr.reportShare(SCENE, 3);
  }

  private async onShared(ok: boolean, way: number, time: string): Promise<void> {
    if (ok) {
      BiReportMgr.reportShare(SCENE, 4);
      void dotDateTaskDo(way, DotDateTask.daileinvitationfriend);
    }
    if (ok && game.PFID === ChannelType.Ksong) {
      await skyRedPacketToPHP(time);
      await this.load();
    } else if (this.isValid && this.dialogDt?.status === Status.locked) this.tipsBubble.active = true;
  }

  private async open(): Promise<void> {
    const reward = await ask(this, () => httpSend.skyRedPacketReward(), {}, { late: true });
    if (!reward) return;
    events.emit('SKYREDPACKET_FLASHHALL', false);
    SwitchControl.skyShareRed = Status.opened;
    showRewards(SCENE, [{ id: WarehouseID.Bean, num: reward.chip }]);
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('SkyRedPacketDialog', SkyRedPacketDialog);
