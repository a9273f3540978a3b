import { bind, Node, SpriteFrame, type Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

declare global {
  interface Doors {
    CommunicationGroupDialog?: typeof CommunicationGroupDialog;
  }
}

const PICTURE = 260;

/** Leads to the players' chat group. */
export class CommunicationGroupDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].communicationGroupDialog.prefab.communicationGroupDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_img!: Node;

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_close, this.onClickClose, this);
    void Dot.pickDot(DotData.dotName.qun_open);
    const { sourceUrl, id } = ModData.communicationDt;
    if (sourceUrl) void this.showCode(sourceUrl);
    void httpSend.groupShown(Number(id));
  }

  override onClose(): void {
    void Dot.pickDot(DotData.dotName.qun_close);
  }

  private async showCode(url: string): Promise<void> {
    const { value: texture } = await this.retainer.loadRemote<Texture>({ url, ext: '.png' });
    if (texture && this.isValid) void showPicture(this.nd_img, Promise.resolve(new SpriteFrame(texture)), PICTURE);
  }
}

apc.defineVar('CommunicationGroupDialog', CommunicationGroupDialog);
