import { bind, Label, Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { timestamp2Date, timestamp2TimeHM } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { compareSDKVersion } from '#client/src/framework/sdk/base/utils/sdk-utils.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

declare global {
  interface ApcMembers {
    ChannelsLiveDialog: typeof ChannelsLiveDialog;
  }
}

interface LiveInfo {
  /** 2: live now. */
  status: number;
  feedId: string;
  nonceId: string;
}
interface LiveNotice {
  /** Seconds since 1970. */
  startTime: number;
  reservable: boolean;
  noticeId: string;
}
/** The methods of hosts with video channels. */
interface LiveHost {
  getChannelsLiveInfo(account: string): Promise<LiveInfo | null | undefined>;
  getChannelsLiveNoticeInfo(account: string): Promise<LiveNotice | null | undefined>;
  openChannelsLive(account: string, feedId: string, nonceId: string): void;
  reserveChannelsLive(noticeId: string): void;
}

enum Known {
  Nothing,
  Live,
  Notice,
  Booked,
}

const LIVE_NOW = 2;
const MIN_INTERVAL_MS = 3000;
const LEAST = { live: '2.15.0', booking: '2.19.0' } as const;
const TOO_OLD = '当前微信版本过低，请升级最新微信版本使用此功能';
const FAILED = '直播数据拉取失败，请重新切换页面重试';

const liveHost = (): LiveHost | null => {
  const host = func.ins as unknown as Partial<LiveHost>;
  return host.getChannelsLiveInfo ? (host as LiveHost) : null;
};

const startOf = ({ startTime }: LiveNotice): string =>
  `${timestamp2Date(startTime * 1000, '/')} ${timestamp2TimeHM(startTime * 1000)}`;

/** Leads to the live stream of the game's channel, or books the next one. */
export class ChannelsLiveDialog extends XComponent {
  @bind(Node) liveBg!: Node;
  @bind(Node) btn_live!: Node;
  @bind(Label) startTime_label!: Label;
  @bind(Label) failTips_label!: Label;
  _liveCb: (() => void) | null = null;
  _lastCallTime = 0;
  _lastState = Known.Nothing;
  _liveId = '';
  _feedId = '';
  _nonceId = '';
  _noticeId = '';

  override onLoad(): void {
    this._liveId = game.TestLiveId;
    onTap(this.btn_live, () => this._liveCb?.(), this);
    this.btn_live.active = false;
  }

  onOpen(): void {
    if (this._lastState === Known.Nothing) {
      this.btn_live.active = false;
      this.startTime_label.string = '';
    }
    this.failTips_label.string = '';
    if (serverNow() - this._lastCallTime >= MIN_INTERVAL_MS) void this.fetch();
  }

  private async fetch(): Promise<void> {
    if (!this.isNewEnough(LEAST.live)) {
      this.failTips_label.string = TOO_OLD;
      return;
    }
    const host = liveHost();
    const info = await host?.getChannelsLiveInfo(this._liveId);
    if (!this.isValid) return;
    if (!host || !info) {
      this.fail();
      return;
    }
    this._lastCallTime = serverNow();
    this._lastState = Known.Live;
    if (info.status === LIVE_NOW) this.offerStream(info);
    else await this.askForNotice(host);
  }

  private fail(): void {
    this._lastCallTime = 0;
    this._lastState = Known.Nothing;
    this.failTips_label.string = FAILED;
  }

  private offerStream({ feedId, nonceId }: LiveInfo): void {
    [this._feedId, this._nonceId] = [feedId, nonceId];
    this.startTime_label.string = '';
    this.offer('前往直播', () => {
      if (this.tellIfOld(LEAST.live)) liveHost()?.openChannelsLive(this._liveId, this._feedId, this._nonceId);
    });
  }

  private async askForNotice(host: LiveHost): Promise<void> {
    const notice = await host.getChannelsLiveNoticeInfo(this._liveId);
    if (!this.isValid) return;
    this._lastState = Known.Notice;
    this.startTime_label.string = `开播时间: ${notice ? startOf(notice) : '敬请期待'}`;
    this.btn_live.active = false;
    if (!notice?.reservable) return;
    this._noticeId = notice.noticeId;
    this.offer('预约直播', () => {
      if (!this.tellIfOld(LEAST.booking)) return;
      this._lastState = Known.Booked;
      liveHost()?.reserveChannelsLive(this._noticeId);
    });
  }

  private offer(caption: string, action: () => void): void {
    this._liveCb = action;
    NodeTool.setLabelForChild(this.btn_live, caption);
    this.btn_live.active = true;
  }

  private isNewEnough(least: string): boolean {
    return compareSDKVersion(sys.SDKVersion, least);
  }

  private tellIfOld(least: string): boolean {
    const isNew = this.isNewEnough(least);
    if (!isNew) toast.show(TOO_OLD);
    return isNew;
  }
}

apc.defineVar('ChannelsLiveDialog', ChannelsLiveDialog);
