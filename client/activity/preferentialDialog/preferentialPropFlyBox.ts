import { bind, Node, stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { offersPage } from '#client/src/common/offersPage.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { preferentialDialog } from './preferentialDialog.ts';

declare global {
  interface Doors {
    PreferentialPropFlyBox?: typeof preferentialPropFlyBox;
  }
}

/** Seconds for a full movement up or down, and across the screen. */
const BOB = 5.5;
const CROSSING = 18;

/** A box on a parachute that drifts across the screen and opens the offers. */
export class preferentialPropFlyBox extends XComponent {
  @bind(Node) nd_box!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.nd_box, this.open, this);
  }

  show(): void {
    const { height } = this.node.parent!;
    const top = height / 2 - this.node.height / 2;
    stopTweens(this.nd_box);
    tween(this.nd_box).to(BOB, { y: top }).to(BOB, { y: -top }).repeatForever().start();
    this.node.y = 0;
    this.fly(Math.random() < 0.5 ? 1 : -1);
  }

  private fly(direction: 1 | -1): void {
    const end = (this.node.parent!.width / 2 - this.node.width / 2) * direction;
    stopTweens(this.node);
    this.node.x = -end;
    tween(this.node)
      .to(CROSSING, { x: end })
      .call(() => this.fly(direction === 1 ? -1 : 1))
      .start();
  }

  private open(): void {
    this.node.active = false;
    const rData = BiReportName.reportName.activity_click;
    BiReportMgr.replaceTipsReport({ rData, tipStr: ['特惠道具活动空投'] });
    void ui.waitsOpen(preferentialDialog, { index: offersPage() });
  }
}

apc.defineVar('PreferentialPropFlyBox', preferentialPropFlyBox);
