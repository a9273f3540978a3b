import { R } from '#client/core/common/reference/R.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorFeedMill } from '../../../../../factory/ManorFeedMill.ts';
import type { Mill } from '../../../../../factory/production.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { ManorMapRenderable } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

const MOST = 3;
const { FeedFactory, SugarFactory, DairyFactory, Bakery, TextileMill, ClothingFactory } = BuildingID;
const DIALOGS: Partial<Record<number, SkipID>> = {
  [FeedFactory]: SkipID.FeedMillDialog,
  [SugarFactory]: SkipID.SugarMillDialog,
  [DairyFactory]: SkipID.MilkMillDialog,
  [Bakery]: SkipID.BakeryMillDialog,
  [TextileMill]: SkipID.TextileMillDialog,
  [ClothingFactory]: SkipID.ClothingMillDialog,
};

/** A factory. A balloon above its roof shows finished products. */
export class FactoryBuildingView extends ManorBuildingViewBase {
  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => {
      const goods = new Set(this.mill?.store.map(({ product }) => product));
      this.showBalloon([...goods].slice(0, MOST));
    });
  }

  override async open(): Promise<unknown> {
    const { type = 0, isoRect: pos } = this.item ?? {};
    return skipManager.skip(DIALOGS[type]!, { pos });
  }

  protected get mill(): Mill | undefined {
    const { mMin: posX = 0, nMin: posY = 0 } = this.item?.isoRect ?? {};
    return this.root.isSelfMap ? manorFeedMill.get({ posX, posY }) : undefined;
  }
}

for (const type of [SugarFactory, DairyFactory, Bakery, TextileMill, ClothingFactory])
  ManorMapRenderable.registerItem(type, R['manor-corePre'].map.mods.building.view.factory.FactoryBuildingView);
