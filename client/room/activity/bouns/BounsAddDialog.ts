import { bind, Label, type Node, Node as NodeType } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { forgetEarnedBeans, noteEarnedBeans } from '#client/src/common/earnedBeans.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    BounsAddDialog: typeof BounsAddDialog;
  }
}

/** Each resolves to something truthy when the bonus was granted. */
interface Claims {
  /** Takes the plain bonus. */
  orgFun: () => unknown;
  /** Takes the multiplied bonus. */
  doubleFun?: () => unknown;
}

const SCENE = '领取成功';

/** Offers to multiply a bonus by sharing it with a group. */
export class BounsAddDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].bounsDialog.prefab.bounsAddDialog;

  declare extra: Claims;

  @bind(Label) txt_rewardNum!: Label;
  @bind(Label) txt_write!: Label;
  @bind(Label, 'label') txt_btntxt!: Label;
  @bind(NodeType) btn_share!: Node;
  @bind(NodeType) btn_close!: Node;

  rewardIsGetting = false;

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_share, this.share, this);
    onTap(this.btn_close, () => this.leave(), this);
    const { reward } = rData.bounsReward;
    const times = rData.bounsReward.takeTimes();
    this.txt_rewardNum.string = calcValueZh((reward.maxReward || reward.rewardTipsNum) * times);
    this.txt_write.string = `分享到群领${times}倍`;
    this.txt_btntxt.string = `领 ${times} 倍豆`;
    noteEarnedBeans(rData.gametype);
    BiReportMgr.reportShare(SCENE, 1);
  }

  private share(): void {
    BiReportMgr.reportShare(SCENE, 2, '', ReportMode.next);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({
      key: 'noLoss',
      gamePattern: rData.gamePattern,
    });
    ShareExtensions.share({ title, imageUrl }, (isDone) => void this.onShared(isDone));
    BiReportMgr.reportShare(SCENE, 3);
  }

  private async onShared(isDone: boolean): Promise<void> {
    if (!isDone || this.rewardIsGetting) return;
    BiReportMgr.reportShare(SCENE, 4);
    await this.claim(this.extra.doubleFun);
  }

  /** A granted claim closes this dialog. After a lost connection, the lobby claims the beans again. */
  private async claim(take: Claims['doubleFun']): Promise<void> {
    this.rewardIsGetting = true;
    if (await take?.()) forgetEarnedBeans();
    this.rewardIsGetting = false;
  }

  /** Closing takes the plain bonus if a share has not brought the multiplied one. */
  private async leave(): Promise<void> {
    if (this.rewardIsGetting) return;
    await this.claim(this.extra.orgFun);
    if (this.isValid) this.onClickClose();
  }

  override onClose(): void {
    flyCoin2.showFly(CoinType.Coin);
  }
}

apc.defineVar('BounsAddDialog', BounsAddDialog);
