// Shows how many props the player has for the next hand.

import { bind, Label, Node } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import type { PropCounter } from '#client/core/data/table/props.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { rData } from '../../tableinfo/RData.ts';

/** From this time on, a card shows its time left. */
const MIN_TIME_SECONDS = 60;

/** Shows the time left of a running card, otherwise the number. */
function fill(label: Label, { endtime }: PropCounter, count: number): void {
  const left = endtime - serverSeconds();
  if (endtime && left >= MIN_TIME_SECONDS) redDotCfg.setTimeLabel(left, label);
  else label.string = String(count);
}

/** @outside */
export class ResultPanelRedDotControl extends XComponent {
  @bind(Node) nd_passRedPoint!: Node;
  @bind(Label) lbl_passRedPoint!: Label;
  @bind(Node) nd_check!: Node;
  @bind(Node) nd_get!: Node;
  @bind(Label) lbl_lookPoker!: Label;
  @bind(Label) lbl_remberCount!: Label;

  override onLoad(): void {
    super.onLoad();
    this.echo(() => {
      const { count_firstlook: look, count_cardRecord: counter } = rData.propInfo;
      fill(this.lbl_lookPoker, look, look.value);
      fill(this.lbl_remberCount, counter, counter.value);
    });
    this.echo(() => {
      const { code, count } = redDotCfg.HallTaskTips[1];
      this.nd_passRedPoint.active = this.nd_get.active = code > 0;
      this.nd_check.active = code <= 0;
      this.lbl_passRedPoint.string = String(count);
    });
  }
}

/** @outside */
export class ResultPanelTopRedDot extends XComponent {
  @bind(Label) lbl_rememberCount!: Label;
  @bind(Label) lbl_lookPoker!: Label;
  @bind(Label) lbl_superMultiple!: Label;
  @bind(Label) lbl_double!: Label;

  override onLoad(): void {
    super.onLoad();
    this.echo(() => {
      const { count_cardRecord, count_firstlook, count_supermulitiple, count_propdouble } = rData.propInfo;
      fill(this.lbl_rememberCount, count_cardRecord, count_cardRecord.value);
      fill(this.lbl_lookPoker, count_firstlook, count_firstlook.value);
      fill(this.lbl_superMultiple, count_supermulitiple, count_supermulitiple.count);
      fill(this.lbl_double, count_propdouble, 0);
    });
  }
}
