import { bind, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

declare global {
  interface ApcMembers {
    PatchSignDialog: typeof PatchSignDialog;
  }
}

const SCENE = '补签领取';

export interface PatchSign {
  /** Texts for the dialog and for the button with coupons. */
  reward: string;
  red: string;
  /** Factor of the reward after a video. */
  suppleBouns: number;
  /** Number of the picture, from 1. */
  rtp: number;
  callback1?: () => void;
  callback2?: () => void;
}

/** Makes up a missed sign-in, for coupons or a video. The caller handles the result. */
export class PatchSignDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].dailySign.prefab.patchSignDialog;

  declare extra: PatchSign;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_coupon!: Node;
  @bind(Node) btn_video!: Node;
  @bind(Label) lbl_tips!: Label;
  @bind(Label) lbl_reward!: Label;
  @bind(Node) sp_reward!: Node;
  pictures: SpriteFrame[] = [];

  private get sign(): PatchSign {
    return this.extra;
  }

  override onInit(): void {
    const { reward, red, suppleBouns, rtp } = this.sign;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_coupon, this.takeForCoupons, this);
    onTap(this.btn_video, this.takeForVideo, this);
    if (SwitchControl.hideAllAdvert) {
      this.lbl_tips.string = '补签获取奖励';
      this.btn_coupon.x = 0;
      this.btn_video.active = false;
    }
    this.lbl_reward.string = reward;
    NodeTool.setLabelForChild(this.btn_coupon, red);
    NodeTool.setLabelForChild(this.btn_video, `${suppleBouns}倍领取`);
    NodeTool.setSpriteFrame(this.sp_reward, this.pictures[rtp - 1] ?? null);
    this.sp_reward.setSize(rtp === 1 ? 142 : 130, 141);
    DotFunction.tvToShareExposure();
    if (this.btn_video.active) BiReportMgr.reportVideo(SCENE, 1);
  }

  private report(what: string): void {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_free_coin, tipStr: ['每日签到', what] });
  }

  private takeForCoupons(): void {
    this.report('补签福卷');
    this.sign.callback1?.();
  }

  private takeForVideo(): void {
    BiReportMgr.reportVideo(SCENE, 2, '', ReportMode.next);
    this.report('补签2倍领取');
    const { callback2 } = this.sign;
    if (!callback2) return;
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    const onFinish = (ok: boolean): void => {
      if (ok) callback2();
    };
    AdExtensions.showVideo('normal', { listener: { onFinish }, shareData: { title, imageUrl } });
    BiReportMgr.reportVideo(SCENE, 3);
  }
}

apc.defineVar('PatchSignDialog', PatchSignDialog);
