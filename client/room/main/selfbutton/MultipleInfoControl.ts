import { bind, Label, Node, stopTweens, tween } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';

/** Leaves room for the button in the corner of the blood game. */
const BELOW_PAYMENTS = 130;

const factor = (value: number): string => (value > 1 ? `x${value}` : '---');

/** Shows the parts of the hand's multiple. A tap anywhere closes it. */
export class MultipleInfoControl extends XComponent {
  @bind(Label) base_label!: Label;
  @bind(Label) open_label!: Label;
  @bind(Label) grabdz_label!: Label;
  @bind(Label) bottompoker_label!: Label;
  @bind(Label) bomb_label!: Label;
  @bind(Label) spring_label!: Label;
  @bind(Label) common_label!: Label;
  @bind(Label) landlord_label!: Label;
  @bind(Label) farmer_label!: Label;
  @bind(Label) sum_label!: Label;
  @bind(Label) lbl_sumTitle!: Label;
  @bind(Node) clickArea!: Node;

  override onLoad(): void {
    super.onLoad();
    const { widget } = this.clickArea;
    if (widget) widget.target = NodeTool.getCanvas();
    NodeTool.onTouchEnd(this.clickArea, this.clickAreaEvent, this);
  }

  initLabel(): void {
    const { Info } = rData.multipleInfo;
    const parts = [Info.openMultiple, Info.jdzMultiple, Info.bottomMultiple, Info.bombMultiple, Info.springMultiple];
    const labels = [this.open_label, this.grabdz_label, this.bottompoker_label, this.bomb_label, this.spring_label];
    this.base_label.string = `x${Info.baseMultiple}`;
    for (const [i, label] of labels.entries()) label.string = factor(parts[i]!);
    const common = parts.reduce((product, part) => product * part, Info.baseMultiple);
    this.common_label.string = String(common);
    const { hasLandlord, paysDuringHand } = rData.cardGame;
    for (const { node } of [this.landlord_label, this.farmer_label]) node.parent!.active = hasLandlord;
    const { widget } = this.node;
    if (widget && paysDuringHand) {
      widget.top = BELOW_PAYMENTS;
      widget.updateAlignment();
    }
    this.landlord_label.string = String(Info.dzMultiple);
    const farmers = [...Info.pMultiple].sort((a, b) => b - a);
    this.farmer_label.string = farmers.length > 1 ? `(${farmers.join('+')})` : farmers.join('');
    const farmersSum = farmers.reduce((sum, one) => sum + one, 0);
    const isLandlordKnown = TabelState.getMainStatus() >= GameState.ShowBottomPoker;
    const sum = isLandlordKnown ? common * Info.dzMultiple * farmersSum : common;
    // A friend room may have a limit, which the multiple on the table includes.
    const counted = isFriendGame(rData.gamePattern) ? Math.min(sum, rData.score.getMutiple()) : sum;
    this.sum_label.string = String(counted);
    this.lbl_sumTitle.string = counted < sum ? '总倍数(封顶)' : '总倍数';
  }

  clickAreaEvent(): void {
    const { node } = this;
    stopTweens(node);
    tween(node)
      .to(0.1, { scale: 0 })
      .call(() => (node.active = false))
      .start();
  }
}
