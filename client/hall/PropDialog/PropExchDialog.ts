import { bind, Label } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { getNameById } from '#client/src/common/mod/functions/rewards.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { PropCountDialog } from './PropCountDialog.ts';

interface ScoreOffer {
  /** The player's score. */
  curScore: number;
  id: number;
  needScore: number;
  /** The item, and how many of it one exchange gives. */
  type: number;
  count: number;
}

/** Exchanges an activity's score for props. The page that opened it handles the reply. */
export class PropExchDialog extends PropCountDialog {
  static override PrefabRoute = R['activity-assets'].propDialog.prefab.PropExchDialog;

  @bind(Label) lbl_price!: Label;

  private get offer(): ScoreOffer {
    return this.extra;
  }

  override onInit(): void {
    const { curScore, needScore, type } = this.offer;
    this.most = Math.max(1, Math.floor(curScore / needScore));
    super.onInit();
    showGood(this.sp_icon, { id: type }, this.retainer, 130);
  }

  protected override fill(): void {
    const { type, count, needScore } = this.offer;
    this.lbl_count.string = `数量 ${this.count}/${this.most}`;
    this.lbl_name.string = `${getNameById(type)}x${calcValueZh(count * this.count)}`;
    this.lbl_price.string = String(needScore * this.count);
  }

  protected override async confirm(): Promise<void> {
    await ask(this, () => socketSend.getScoreExchange(this.offer.id, this.count), {}, { failure: '' });
    if (this.isValid) this.onClickClose();
  }
}
