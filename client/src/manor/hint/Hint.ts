// A panel at the right edge shows the store while new goods fly into it.

import { bind, instantiate, Label, Node, ProgressBar, SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UILayer } from '#client/framework/ui/UILayer.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { CoinType } from '../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';

declare global {
  interface ApcMembers {
    Hint?: { show(goods: Goods): Promise<void> };
  }
}

export enum GoodsKind {
  PROP,
  /** A decoration or building that goes into the store. */
  BUILD,
}

export interface Goods {
  goodsId: number;
  /** Where the animation starts, in world coordinates. */
  goodsPos: Vec2;
  goodsNum: number;
  goodsKind?: GoodsKind;
}

const ABOVE_DIALOGS = 50;
const SLIDE_DISTANCE = 300;
const FLIGHT_SECONDS = 1;
const STAY_SECONDS = 0.2;

export class GoodsHint extends UILayer {
  static override PrefabRoute = R['manor-otherPre'].view_common.view.hint.GoodsHint;

  declare extra: Goods;

  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  /** Node at the right edge of the window. All positions are relative to it. */
  @bind(Node) edge!: Node;
  @bind(Node) panel!: Node;
  @bind(Node) nd_props!: Node;
  @bind(Node) nd_builds!: Node;
  @bind(Label) lbl_load!: Label;
  @bind(ProgressBar) bar_load!: ProgressBar;
  /** Template, copied for each item that flies. */
  @bind(Node) nd_goods!: Node;
  private flying = 0;
  /** The amount that the panel currently shows. */
  private shown = 0;

  override onInit(): void {
    const goods = this.extra;
    const isBuilding = goods.goodsKind === GoodsKind.BUILD;
    this.nd_props.active = !isBuilding;
    this.nd_builds.active = isBuilding;
    this.shown = this.stored(goods) - goods.goodsNum;
    this.write(goods);
    this.edge.widget!.updateAlignment();
    this.panel.x = SLIDE_DISTANCE;
    this.take(goods);
  }

  private stored({ goodsId, goodsKind }: Goods): number {
    if (goodsKind === GoodsKind.BUILD) return farm.map?.getItemsByType(goodsId, true).length ?? 0;
    return farm.player?.warehouse.usedCapacity ?? 0;
  }

  private write({ goodsKind }: Goods): void {
    const { maxCapacity = 1 } = farm.player?.warehouse ?? {};
    const isBuilding = goodsKind === GoodsKind.BUILD;
    this.lbl_load.string = isBuilding ? String(this.shown) : `${this.shown}/${maxCapacity}`;
    this.bar_load.progress = isBuilding ? 0 : this.shown / Math.max(1, maxCapacity);
  }

  take(goods: Goods): void {
    this.flying++;
    this.unschedule(this.leave);
    stopTweens(this.panel);
    tween(this.panel).to(0.5, { x: 0 }, { easing: 'sineOut' }).start();
    const node = instantiate(this.nd_goods);
    this.edge.addChild(node);
    node.active = true;
    NodeTool.setLabel(node.getChildByName('num'), `+${goods.goodsNum}`);
    void this.picture(goods).then((frame) => frame && NodeTool.setSpriteFrame(node.getChildByName('icon'), frame));
    const from = this.edge.toLocal(goods.goodsPos);
    const to = { x: -SLIDE_DISTANCE / 2, y: this.panel.y };
    node.setPosition(from.x, from.y);
    tween(node)
      .to(FLIGHT_SECONDS, { ...to, scale: 0.5 }, { easing: 'sineInOut' })
      .call(() => this.land(node, goods))
      .start();
  }

  private async picture({ goodsId, goodsKind }: Goods): Promise<SpriteFrame | null | undefined> {
    if (goodsKind === GoodsKind.BUILD)
      return (await ModLoadAsset.loadBuildingsImg(this.retainer, goodsId, 'goodsHint')).value;
    return (await this.retainer.load(R.common.intoRes(SpriteFrame, `public/items/${goodsId}`))).value;
  }

  private land(node: Node, goods: Goods): void {
    node.destroy();
    this.shown = Math.min(this.shown + goods.goodsNum, this.stored(goods));
    this.write(goods);
    if (--this.flying === 0) this.scheduleOnce(this.leave, STAY_SECONDS);
  }

  private readonly leave = (): void => {
    tween(this.panel)
      .to(0.5, { x: SLIDE_DISTANCE }, { easing: 'sineIn' })
      .call(() => this.flying === 0 && this.ui_director?.close(this))
      .start();
  };
}

let opening: Promise<unknown> | null = null;

export const Hint = {
  async show(goods: Goods): Promise<void> {
    // Wait until the panel is open. Several callers may wait here.
    while (opening) await opening;
    const open = ui.get(GoodsHint);
    if (open) {
      open.take(goods);
      return;
    }
    opening = ui.open(GoodsHint, goods);
    await opening;
    opening = null;
  },
};

/** Products fly into the store, and the experience that they give to the farmer's level. */
export function showHarvest(
  { harvest, manorExp }: { harvest: readonly (readonly number[])[]; manorExp: number },
  goodsPos: Vec2,
): void {
  const [goodsId = 0, goodsNum = 1] = harvest[0] ?? [];
  farm.manor?.audio.playManorAudio(ManorAudioID.PlantOver);
  void Hint.show({ goodsId, goodsNum, goodsPos });
  flyCoin2.showFly(CoinType.ManorExperience, true, goodsPos, manorExp);
}

apc.defineVar('Hint', Hint);
