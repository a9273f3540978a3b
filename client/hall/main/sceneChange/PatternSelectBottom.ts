import { bind, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { opens } from '#client/src/common/opens.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { showDot } from '../../hall_top/HallTopActivity.ts';
import { FastStartBtn } from '../FastStartBtn.ts';
import { isFirstOfDay } from '../firstOfDay.ts';

/** Margin of the background at both sides of the row. */
const MARGIN = 34;
/** Distances from the window's edges to the row and to the quick-start button. */
const EDGES = { row: 34, start: 189 };
const WIDE_SHIFT = 50;

/** The bottom bar of the second page. */
export class PatternSelectBottom extends XComponent {
  @bind(FastStartBtn) comp_fastBtn!: FastStartBtn;
  @bind(Node) btn_vip!: Node;
  @bind(Node) btn_firstCharge!: Node;
  @bind(Node) btn_dailyGift!: Node;
  @bind(Node) btn_gameRecord!: Node;
  @bind(Node) btn_arrow!: Node;
  @bind(Node) nd_btnList!: Node;
  @bind(Node) nd_bg!: Node;
  @bind(Node) nd_row!: Node;
  @bind(Node) nd_start!: Node;
  theVipFirstRed = false;
  _showState = false;

  get showState(): boolean {
    return this._showState;
  }
  /** Opens or closes the row. */
  set showState(isShown: boolean) {
    this._showState = isShown;
    this.nd_btnList.active = isShown;
    this.btn_arrow.angle = isShown ? -180 : 0;
    this.fitBackground();
  }

  private fitBackground(): void {
    const unfolded = this.nd_btnList.parent!;
    for (const { layout } of [this.nd_btnList, unfolded]) layout?.updateLayout();
    this.nd_bg.width = unfolded.width + MARGIN;
  }

  override onLoad(): void {
    opens(this.btn_firstCharge, () => apc.VizManorFirstChargeDialog);
    opens(this.btn_dailyGift, () => apc.ActivityDialog);
    opens(
      this.btn_gameRecord,
      () => apc.PersonalNewDialog,
      () => ({ uid: user.uid, index: PageIndexType.GamePlayRecord }),
    );
    opens(this.btn_vip, () => apc.PrivilegeCenterDialog);
    onTap(this.btn_vip, this.onVipSeen, this);
    onTap(this.btn_arrow, () => (this.showState = !this.showState), this);
  }

  override start(): void {
    const { isReviewed } = SwitchControl;
    this.echo(() => {
      showDot(this.btn_firstCharge, user.redPointStatus.newFirstPay === 1);
      const hasFirst = SwitchControl.newFirstPayOpen !== 0;
      this.btn_firstCharge.active = hasFirst && !isReviewed;
      this.fitBackground();
      showDot(this.btn_dailyGift, apc.DailyGiftDt!.checkDailyGiftRedPoint());
    });
    this.theVipFirstRed = isFirstOfDay();
    this.echo(() => this.showVipDot());
    this.btn_gameRecord.active = !isReviewed;
    this.btn_vip.active = !isReviewed;
    this.nd_row.active = this.nd_btnList.children.some(({ active }) => active);
    this.showState = true;
    this.comp_fastBtn.setBtntxt(true);
  }

  private showVipDot(): void {
    showDot(this.btn_vip, user.redPointStatus.vipReward === 1 || this.theVipFirstRed);
  }

  private onVipSeen(): void {
    this.theVipFirstRed = false;
    this.showVipDot();
  }

  sceen169(): void {
    this.place(0);
  }

  sceen219(): void {
    this.place(WIDE_SHIFT);
  }

  private place(shift: number): void {
    this.nd_row.widget!.left = EDGES.row + shift;
    this.nd_start.widget!.right = EDGES.start + shift;
  }
}
