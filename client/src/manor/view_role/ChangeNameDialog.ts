import { bind, EditBox, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { Watch, watchVideo } from '../../common/watchVideo.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { isOddName } from '../core/player/farmName.ts';
import { WarmTipsDialog } from './WarmTipsDialog.ts';

declare global {
  interface ApcMembers {
    ChangeNameDialog?: typeof ChangeNameDialog;
  }
}

interface Opening {
  /** Changes the name of the account instead of the farm. */
  changeRootName?: boolean;
  /** Called after the farm has been renamed. */
  cb?: () => void;
}

const SCENE = '模拟经营看视频改名称';
const BY_VIDEO = 2;

/** Renames the farm: the first time for a video, later for gold bars. */
export class ChangeNameDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.changeName_dialog.ChangeNameDialog;

  declare extra: Opening | null;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_write!: Label;
  @bind(EditBox) eb_input!: EditBox;
  @bind(Node) btn_free!: Node;
  @bind(Node) btn_watch!: Node;
  @bind(Label) lbl_free!: Label;
  @bind(Node) btn_diamond!: Node;
  @bind(Node) btn_pay!: Node;
  @bind(Node) btn_close!: Node;
  private isAlreadyClick = false;
  /** The player has watched a video, but the name was refused. The next try needs no other video. */
  private isWatched = false;

  private get opening(): Opening {
    return (this.extra ?? {}) as Opening;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_watch, () => this.onClickFree(), this);
    onTap(this.btn_pay, this.onClickDiamond, this);
    const isAccount = this.opening.changeRootName === true;
    this.btn_diamond.active = !isAccount;
    this.lbl_title.string = isAccount ? '账号名称' : '庄园名称';
    this.lbl_write.string = isAccount ? '修改账号名称' : '修改庄园名称';
    NodeTool.setLabel(this.btn_diamond.getChildByName('lbl_diamond'), this.price.cnt);
    this.echo(() => {
      const left = farm.player?.freeRenameCount ?? 0;
      this.btn_free.active = left > 0;
      this.lbl_free.string = `剩余次数:${left}/${miscellaneousConfigTable.getData()?.freeRenamecnt ?? 0}`;
    });
  }

  private get price(): { id: number; cnt: number } {
    const [id = 0, cnt = 0] = miscellaneousConfigTable.getData()?.renameNeedItem[0] ?? [];
    return { id, cnt };
  }

  /** Returns the entered name if it is valid; otherwise tells the player why not. */
  private checkName(): string | undefined {
    const name = this.eb_input.string;
    if (name === '') toast.show('未输入要修改的庄园名称');
    else if (isOddName(name)) toast.show('庄园名存在非法字符');
    else return name;
    return undefined;
  }

  private async onClickFree(): Promise<void> {
    BiReportMgr.reportVideo(SCENE, Watch.Tapped);
    if (this.isAlreadyClick || this.checkName() === undefined) return;
    this.isAlreadyClick = true;
    if (!this.isWatched) await this.earn();
    const name = this.isValid && this.isWatched ? this.checkName() : undefined;
    if (name !== undefined && (await farm.manor!.changePlayerInfo(BY_VIDEO, name)).ok) {
      toast.show('玩家改名成功');
      this.opening.cb?.();
      if (this.isValid) this.onClickClose();
    }
    this.isAlreadyClick = false;
  }

  private async earn(): Promise<void> {
    const watching = watchVideo();
    BiReportMgr.reportVideo(SCENE, Watch.Asked);
    this.isWatched = (await watching) !== null;
    if (this.isWatched) BiReportMgr.reportVideo(SCENE, Watch.Completed);
  }

  private async onClickDiamond(): Promise<void> {
    const name = this.checkName();
    const cb = (): void => {
      this.opening.cb?.();
      ui.closeAs(ChangeNameDialog);
    };
    if (name !== undefined) await WarmTipsDialog.showUI({ prop: this.price, name, cb });
  }
}

apc.defineVar('ChangeNameDialog', ChangeNameDialog);
