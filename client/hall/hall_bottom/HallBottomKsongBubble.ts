import { bind, Label } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { mathSurplusFlower } from '#client/src/common/mod/functions/flowers.ts';

/** Shows how many flowers the player can still win today. */
export class HallBottomKsongBubble extends XComponent {
  @bind(Label, 'lbl_count') lbl_flowerCount!: Label;

  init(): void {
    this.echo(() => void this.refresh());
  }

  private async refresh(): Promise<void> {
    const count = await mathSurplusFlower({ exitSale: true });
    if (!this.isValid) return;
    this.node.active = count > 0;
    if (count > 0) this.lbl_flowerCount.string = String(count);
  }
}
