import { bind, Node, Sprite, SpriteFrame, type Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { isWechatFuncPal } from '#client/src/framework/sdk/base/utils/instances.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

/** Shows a payment code to save and scan, because the mini-game's host takes no payments on Apple devices. */
export class MiniGameIosPayDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].miniGameIosPayDialog;

  declare extra: { imgData: string };
  @bind(Sprite) sp_img!: Sprite;
  @bind(Node) btn_save!: Node;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    onTap(this.btn_save, this.onSave, this);
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    void this.showCode(this.extra.imgData);
  }

  private async showCode(png: string): Promise<void> {
    const { value } = await this.retainer.loadRemote<Texture>({ url: `data:image/png;base64,${png}`, ext: '.png' });
    if (value && this.isValid) this.sp_img.spriteFrame = new SpriteFrame(value);
  }

  /** Saves a screenshot with the code. */
  private onSave(): void {
    const host = func.ins;
    if (!isWechatFuncPal(host)) return;
    const { width, height } = host.getCanvas();
    const size = { x: 0, y: 0, width, height, destWidth: width, destHeight: height };
    const callback = ({ tempFilePath }: { tempFilePath?: string }): void => {
      if (tempFilePath) host.saveImageToPhotosAlbum(tempFilePath);
    };
    host.toTempFilePath({ ...size, fileType: 'jpg', quality: 1, callback });
  }
}
