import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import type { BalloonTip } from '../../../../build_balloon_tooltips/BuildBalloonTooltips.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** The lucky house, with a clover above it while the player has enough of them for a draw. */
@manorClass({
  type: BuildingID.LuckyHouse,
  template: R['manor-corePre'].map.mods.building.view.luckRoom.LuckRoomView,
})
export class LuckRoomView extends ManorBuildingViewBase {
  private _ballonTips: BalloonTip | undefined;

  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => {
      const { warehouse, lucky } = apc.manorPlayer!;
      const { id, cnt } = lucky.ticket;
      const isOpen = this.item?.state === ManorMapItemState.Idle && this.root.isSelfMap;
      if (warehouse.get(id).count >= cnt && isOpen) this._isProducedShow(id);
      else this._isProducedHide();
    });
  }

  override onRecycle(): void {
    super.onRecycle();
    this._isProducedHide();
  }

  _isProducedShow(ticket: number): void {
    this._ballonTips ??= apc.buildBalloonTooltips?.showTip([ticket], this.node, { x: 0, y: 100 });
  }

  _isProducedHide(): void {
    if (this._ballonTips) apc.buildBalloonTooltips?.hideTip(this._ballonTips.num);
    this._ballonTips = undefined;
  }
}
