import { bind, bindAll, EditBox, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { ask } from '#client/src/net/ask.ts';
import type { WebPayload, WebReply } from '#protocol/webApi.ts';

declare global {
  interface ApcMembers {
    GameReportDialog: typeof GameReportDialog;
  }
}

const LONGEST_NAME = 7;
const ROUTE = { m: 'mobileuser', a: 'accusation' };

/** Reports another player. */
export class GameReportDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].gameReport.prefab.gameReportDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_report!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_head!: Node;
  @bindAll(Toggle) nd_reasons!: Toggle[];
  @bind(EditBox) edit_text!: EditBox;
  private reasons: WebPayload<'accusation init'>['options'] = [];
  private selected = 0;

  override onInit(): void {
    this.touchMask = false;
    const { name, headUrl } = this.extra as { name: string; headUrl: string };
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_report, () => this.report(), this);
    this.lbl_name.string = simpleLongString(name, LONGEST_NAME, LONGEST_NAME);
    void showFace(this.sp_head, this.retainer, headUrl);
    this.btn_report.active = false;
    for (const { node } of this.nd_reasons) node.active = false;
    void this.load();
  }

  private async load(): Promise<void> {
    const reply = TovrakHttp.send('ma', ROUTE, { param: ['init'] }) as Promise<WebReply<'accusation init'>>;
    const options = (await ask(this, reply))?.options;
    if (!options) return;
    this.reasons = options;
    this.btn_report.active = true;
    this.nd_reasons.forEach(({ node }, at) => {
      node.active = options[at] !== undefined;
      NodeTool.setLabel(node.getChildByName('label'), options[at]?.tips ?? '');
    });
  }

  onReason(_toggle: Toggle, data: string): void {
    this.selected = Number(data);
  }

  private async report(): Promise<void> {
    const { uid } = this.extra as { uid: number };
    const param = ['report', uid, this.reasons[this.selected]!.type, this.edit_text.string];
    const report = () => TovrakHttp.send('ma', ROUTE, { param }) as Promise<WebReply<'accusation report'>>;
    if (!(await ask(this, report))) return;
    toast.show('举报成功');
    this.edit_text.string = '';
  }
}

apc.defineVar('GameReportDialog', GameReportDialog);
