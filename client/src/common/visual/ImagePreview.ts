import { bind, Sprite, SpriteFrame, type Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { view } from '#client/framework/view/View.ts';

/** Maximum size of the picture, relative to the window. */
const MAX_SIZE = 0.9;

/** Shows the picture of the URL in `extra`. A tap beside it closes it. */
export class ImagePreview extends UIDialog {
  static override PrefabRoute = R['activity-assets'].onLineServiceDialog.ImagePreview;

  declare extra: string;

  @bind(Sprite) sp_image!: Sprite;

  override onOpen(): void {
    if (this.extra) void this.load(this.extra);
  }

  private async load(url: string): Promise<void> {
    const { value } = await this.retainer.loadRemote<Texture>({ url, ext: '.png' }, { retry: 2 });
    if (!value || !this.isValid) return;
    const { width, height } = view.canvas_size_in_game;
    this.sp_image.spriteFrame = new SpriteFrame(value);
    this.sp_image.node.scale = Math.min(1, (MAX_SIZE * width) / value.width, (MAX_SIZE * height) / value.height);
  }
}
