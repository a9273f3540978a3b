import { bind, Label, type Node, Node as NodeType } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { getNameById } from '#client/src/common/mod/functions/rewards.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import type { ScoreOffer } from './ScoreExchangeArea.ts';

const WIDTH = 70;

/** An item that can be bought with the event's score. */
export class ScoreExchItem extends ListItem {
  @bind(NodeType) node_icon!: Node;
  @bind(Button) btn_get!: Button;
  @bind(NodeType) node_comp!: Node;
  @bind(Label) lab_score_num!: Label;
  @bind(Label) lab_prop_num!: Label;
  data: ScoreOffer | null = null;
  curScore = 0;

  override onLoad(): void {
    onTap(this.btn_get.node, this.onGet, this);
  }

  initData(score: number, offer: ScoreOffer): void {
    this.curScore = score;
    this.data = offer;
    this.lab_score_num.string = calcValueZh(offer.needScore);
    this.lab_prop_num.string = `${getNameById(offer.type)}x${calcValueZh(offer.count)}`;
    this.btn_get.disable = score < offer.needScore;
    void this.drawIcon(offer);
  }

  private async drawIcon(offer: ScoreOffer): Promise<void> {
    const picture = await ModLoadAsset.getImgSpriteById(offer.type, this.retainer);
    if (!picture || !this.isValid || this.data !== offer) return;
    NodeTool.setSpriteFrame(this.node_icon, picture);
    this.node_icon.scale = WIDTH / this.node_icon.width;
  }

  private onGet(): void {
    const { data, curScore } = this;
    if (!data || curScore < data.needScore) return;
    const { id, needScore, type, count } = data;
    const dialog = R['activity-assets'].propDialog.prefab.PropExchDialog;
    void ui.waitsOpen(dialog, { curScore, id, needScore, type, count });
  }
}
