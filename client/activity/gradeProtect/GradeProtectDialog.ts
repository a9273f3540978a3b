import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HandReward } from '#protocol/numbers.ts';

const SECONDS = 5;
const SCENE = '失败保护';
const BY_VIDEO = 1;
const DAILY_TASK = 17;

/** After a lost ranked hand, the player can keep the star with a video. The offer ends after five seconds. */
export class GradeProtectDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].gradeProtect.prefab.gradeProtectDialog;

  declare extra: { cb?(isProtected: boolean): void } | null;

  override touchMask = false;
  @bind(Node) close_btn!: Node;
  @bind(Label) time_label!: Label;
  @bind(ProgressBar) pg_component!: ProgressBar;
  @bind(Node) watchtv_btn!: Node;
  @bind(Node) go_on_node!: Node;
  private left = SECONDS;
  private endTime = 0;
  private isCounting = false;

  override onInit(): void {
    onTap(this.close_btn, this.letGo, this);
    onTap(this.go_on_node, this.letGo, this);
    onTap(this.watchtv_btn, () => this.protect(), this);
    reportOffer(SCENE);
  }

  override onOpen(): void {
    DotFunction.tvToShareExposure();
    this.count();
  }

  private count(): void {
    this.time_label.string = String(this.left);
    this.endTime = serverNow() + this.left * 1000;
    this.isCounting = true;
    this.retainer.schedule(this.tick, 1);
  }

  private stop(): void {
    this.isCounting = false;
    this.retainer.unschedule(this.tick);
  }

  private readonly tick = (): void => {
    this.left--;
    if (this.left > 0) this.time_label.string = String(this.left);
  };

  override update(): void {
    if (!this.isCounting) return;
    const left = this.endTime - serverNow();
    this.pg_component.progress = Math.max(0, left / (SECONDS * 1000));
    if (left <= 0) this.letGo();
  }

  private async protect(): Promise<void> {
    if (!this.isCounting) return;
    this.stop();
    const way = await watchFor(SCENE, DAILY_TASK);
    if (way === null) {
      if (this.isValid) this.count();
      return;
    }
    await socketSend.getAddReward(table.gametype, HandReward.LostStar, BY_VIDEO);
    if (this.isValid) this.onClickClose();
  }

  private letGo(): void {
    this.stop();
    this.extra?.cb?.(false);
    this.onClickClose();
  }
}
