import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import type { Mill } from '../../../../../factory/production.ts';
import type { BalloonTip } from '../../../../build_balloon_tooltips/BuildBalloonTooltips.ts';
import { ManorMapRenderable } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

const MOST = 3;

/** A factory, with what it has made above its roof. */
export class FactoryBuildingView extends ManorBuildingViewBase {
  private tip: BalloonTip | undefined;

  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => this.showGoods());
  }

  override onRecycle(): void {
    super.onRecycle();
    this.hideTip();
  }

  protected get mill(): Mill | undefined {
    const { mMin: posX = 0, nMin: posY = 0 } = this.item?.isoRect ?? {};
    return this.root.isSelfMap ? apc.manorFeedMill?.get({ posX, posY }) : undefined;
  }

  private showGoods(): void {
    const goods = [...new Set(this.mill?.store.map(({ product }) => product))].slice(0, MOST);
    if (goods.length === 0) this.hideTip();
    else if (this.tip) apc.buildBalloonTooltips?.updateTip(this.tip.num, goods);
    else this.tip = apc.buildBalloonTooltips?.showTip(goods, this.node, { x: 0, y: this.top * 0.8 });
  }

  private hideTip(): void {
    if (this.tip) apc.buildBalloonTooltips?.hideTip(this.tip.num);
    this.tip = undefined;
  }
}

const { SugarFactory, DairyFactory, Bakery, TextileMill, ClothingFactory } = BuildingID;
for (const type of [SugarFactory, DairyFactory, Bakery, TextileMill, ClothingFactory])
  ManorMapRenderable.registerItem(type, R['manor-corePre'].map.mods.building.view.factory.FactoryBuildingView);
