import { bind, Label, Node, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { secondTimestamp2TimeDHM } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { RealTimeMgr } from '#client/src/common/realTimeMgr/RealTimeMgr.ts';
import { watchVideo } from '#client/src/common/watchVideo.ts';
import type { PurseRow } from './DailyGiveAwayDialog.ts';

const COPPER = 1;
const READY = 1;
const DAILY_VIDEO = 1;

/** One money bag, with the time or the number of steps until it opens. */
export class DailyGiveAwayPurseItem extends XComponent {
  @bind(Node) nd_highLight!: Node;
  @bind(ProgressBar) comp_progress!: ProgressBar;
  @bind(Label) lbl_pgNum!: Label;
  @bind(Node) nd_otherProgress!: Node;
  @bind(Node) pg_area!: Node;
  /** How the bag can be opened. The disabled button shows it as a toast, too. */
  @bind(Label) lbl_way!: Label;
  @bind(Node) btn_wait!: Node;
  @bind(Node) btn_getReward!: Node;
  @bind(Node) btn_tvGetReward!: Node;
  @bind(Label) lbl_tvEndTime!: Label;
  _itemDataCache: PurseRow | null = null;

  override onLoad(): void {
    onTap(this.btn_wait, () => toast.show(this.lbl_way.string), this);
    onTap(this.btn_getReward, () => this._itemDataCache?.clickCb(false), this);
    onTap(this.btn_tvGetReward, () => this.playVideo(), this);
  }

  initRender(row: PurseRow): void {
    this._itemDataCache = row;
    this.retainer.unschedule(this.countWait);
    this.retainer.unschedule(this.countVideo);
    const bag = row.initData;
    if (!bag) return;
    const isCopper = bag.type === COPPER;
    this.comp_progress.node.active = isCopper;
    this.nd_otherProgress.active = !isCopper;
    if (isCopper) {
      if (this.countWait()) this.retainer.schedule(this.countWait, 1);
    } else {
      this.pg_area.children.forEach((step, index) => (step.active = index < bag.count));
      this.showReady(bag.state === READY);
    }
    if (this.countVideo()) this.retainer.schedule(this.countVideo, 1);
  }

  /** Updates the countdown of the copper bag. False when it has ended. */
  private readonly countWait = (): boolean => {
    const bag = this._itemDataCache!.initData!;
    const full = bag.endTime - bag.startTime;
    const left = bag.endTime - RealTimeMgr.ins.clientTime;
    const isWaiting = left > 0;
    this.lbl_pgNum.string = isWaiting ? secondTimestamp2TimeDHM(left) : '';
    this.comp_progress.progress = isWaiting ? (full - left) / full : 1;
    if (!isWaiting) {
      this.retainer.unschedule(this.countWait);
      bag.state ||= READY;
    }
    this.showReady(!isWaiting);
    return isWaiting;
  };

  private showReady(isReady: boolean): void {
    this.nd_highLight.active = isReady;
    this.btn_getReward.active = this._itemDataCache!.initData!.state === READY;
    this.placeVideoButton();
  }

  /** Updates the time in which a video opens the bag. False when it has ended. */
  private readonly countVideo = (): boolean => {
    const left = this._itemDataCache!.initData!.videoTime - RealTimeMgr.ins.clientTime;
    const isOpen = left > 0;
    if (!isOpen) this.retainer.unschedule(this.countVideo);
    this.lbl_tvEndTime.string = isOpen ? secondTimestamp2TimeDHM(left) : '';
    this.btn_tvGetReward.active = isOpen;
    this.placeVideoButton();
    return isOpen;
  };

  /** Places the video button beside the claim button, or in its place. */
  private placeVideoButton(): void {
    const { btn_getReward, btn_tvGetReward } = this;
    btn_tvGetReward.x = btn_getReward.x - (btn_getReward.active ? BESIDE : 0);
    this.lbl_tvEndTime.node.x = btn_tvGetReward.x;
  }

  private async playVideo(): Promise<void> {
    const way = await watchVideo();
    if (way === null) return;
    void dotDateTaskDo(way, DAILY_VIDEO);
    this._itemDataCache?.clickCb(true);
  }
}

const BESIDE = 184;
