import { bind, instantiate, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { explainOnTap, type Good, showGood } from '#client/src/common/showGood.ts';
import {
  closeWithMonth,
  hasVideosLeft,
  makeUpByVideo,
  makeUpForDiamonds,
  type MissedDay,
  type Outcome,
} from './makeUp.ts';

interface FillData extends MissedDay {
  /** Today's date. */
  dayData: [month: number, day: number, year: number];
  cost: number;
  reward: Good[];
  /** The sign-in dialog's own list, which changes with each sign-in that is made up. */
  supplementInfo: number[];
  fillSignCb(): void;
  fillSignFreeCb(): void;
}

/** Makes up a missed day. */
export class SignInFillDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].signinDialog.prefab.signInFillDialog;

  declare extra: FillData;

  @bind(Label) lbl_date!: Label;
  @bind(Label) lbl_cost!: Label;
  @bind(Node) btn_pay!: Node;
  @bind(Node) btn_free!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) lay_reward!: Node;
  @bind(Node) item!: Node;
  data!: FillData;
  isAlreadyClick = false;

  override onInit(): void {
    this.data = this.extra;
    const { data } = this;
    const pay = (): Promise<Outcome> => makeUpForDiamonds(data, data.cost, () => this.onClickClose());
    const watch = (): Promise<Outcome> => makeUpByVideo(data, data.supplementInfo);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_pay, () => this.makeUp(pay, data.fillSignCb), this);
    onTap(this.btn_free, () => this.makeUp(watch, data.fillSignFreeCb), this);
    this.item.removeFromParent();
    closeWithMonth(this);
    this.initUI();
  }

  private initUI(): void {
    const { day, dayData, cost, reward, supplementInfo } = this.data;
    this.lbl_date.string = `${dayData[0]}月${day}日`;
    this.lbl_cost.string = String(cost);
    this.btn_free.active = hasVideosLeft(supplementInfo);
    if (!this.btn_free.active) this.btn_pay.x = 0;
    for (const good of reward) {
      const cell = instantiate(this.item);
      this.lay_reward.addChild(cell);
      showGood(cell, good, this.retainer);
      explainOnTap(cell, good);
    }
  }

  private async makeUp(way: () => Promise<Outcome>, onDone: () => void): Promise<void> {
    if (this.isAlreadyClick) return;
    this.isAlreadyClick = true;
    const outcome = await way();
    this.isAlreadyClick = false;
    if (outcome === 'done') onDone();
    if (outcome !== 'failed' && this.isValid) this.onClickClose();
  }

  override onRelease(): void {
    if (this.item.isValid) this.item.destroy();
    super.onRelease();
  }
}
