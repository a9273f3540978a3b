import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** The lucky house. A clover above it shows that the player has enough for a draw. */
@manorClass({
  type: BuildingID.LuckyHouse,
  template: R['manor-corePre'].map.mods.building.view.luckRoom.LuckRoomView,
})
export class LuckRoomView extends ManorBuildingViewBase {
  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => {
      const { warehouse, lucky } = farm.player!;
      const { id, cnt } = lucky.ticket;
      this.showBalloon(warehouse.get(id).count >= cnt ? [id] : []);
    });
  }

  override open(): Promise<unknown> {
    return skipManager.skip(SkipID.ManorLuckyRoomDialog);
  }
}
