import { bind, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';

const { bg_lobby, bg_lobby_wide, bg_lobby_high } = R['hall-coreAssets'].texture;
const PICTURES = { [RatioType.x16_9]: bg_lobby, [RatioType.x18_9]: bg_lobby_wide, [RatioType.Pad]: bg_lobby_high };

/** The landscape for the shape of the current window. */
export const landscapeNow = () => PICTURES[view.ratio_type];

/** The landscape behind the lobby. There is a picture for each window shape. */
export class HallBackdrop extends XComponent {
  @bind(Sprite, 'nd_landscape') landscape!: Sprite;

  override onLoad(): void {
    this.retainer.on(view.adapter.event.ON_RESIZED, () => void this.refresh(), this);
    this.cover();
  }

  /** Loads the picture, with retries. */
  async refresh(): Promise<void> {
    // Scales the old picture until the new one has loaded.
    this.cover();
    const route = landscapeNow();
    const { value: picture } = await this.retainer.load(route);
    if (!this.isValid || route !== landscapeNow()) return;
    if (picture) this.landscape.spriteFrame = picture;
    this.cover();
  }

  private cover(): void {
    const { spriteFrame: picture, node } = this.landscape;
    if (!picture) return;
    const { width, height } = view.win_size;
    const scale = Math.max(width / picture.width, height / picture.height);
    node.setSize(picture.width * scale, picture.height * scale);
  }
}
