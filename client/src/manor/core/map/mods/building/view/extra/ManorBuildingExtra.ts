import { ManorMapComponent } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** What a building shows besides itself in one of its states. Made when the first building of a view needs it. */
export abstract class ManorBuildingExtra extends ManorMapComponent {
  protected view!: ManorBuildingViewBase;

  show(view: ManorBuildingViewBase): void {
    this.view = view;
    this.onShow();
  }

  protected abstract onShow(): void;
  abstract hide(): void;
}
