import { bind, type Component, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { hallData } from '../main/HallData.ts';

/** Shows or hides its node, depending on whether its activity runs. */
export type SelfShowing = Component & { isAuto: boolean; checkShow(): boolean };

/** The activities beside the player card. */
export class HallTopActivity extends XComponent {
  @bind(Node) nd_dailySign!: Node;
  @bind(Node) nd_sevenDay!: Node;
  @bind(Node) nd_firstCharge!: Node;
  @bind(Node) nd_newPlayer!: Node;

  override onLoad(): void {
    onTap(this.nd_dailySign, () => ui.waitsOpen(dailySign()), this);
    onTap(this.nd_firstCharge, this.onFirstCharge, this);
    onTap(this.nd_newPlayer, () => ui.waitsOpen(apc.NoviceGiftPackagesDialog), this);
  }

  /** Shows the button if there are tasks for new players. */
  private async showNewPlayer(): Promise<void> {
    const { NewPlayerAct } = apc;
    await NewPlayerAct!.commandSend((act) => {
      NewPlayerAct!.note(act);
      NodeTool.setActivity(this.nd_newPlayer, act !== undefined);
    });
  }

  private onFirstCharge(): void {
    void ui.waitsOpen(apc.VizManorFirstChargeDialog);
  }

  runInit(): void {
    const { nd_dailySign, nd_firstCharge, nd_sevenDay } = this;
    this.echo(() => {
      const isOpen = !SwitchControl.isReviewed && SwitchControl.newFirstPayOpen === 1;
      nd_firstCharge.active = isOpen;
    });
    this.echo(() => showDot(nd_firstCharge, farm.player?.manorRedPointStatus?.firstChargeRed === 1));
    if (SwitchControl.newPlayerAct) void this.showNewPlayer();
    this.echo(() => showDot(this.nd_newPlayer, user.redPointStatus.newPlayerActState === 1));
    this.echo(() => showDot(nd_dailySign, user.redPointStatus.newSignRed === 1));
    const sevenDay = nd_sevenDay.getComponent('SevenDayCrl') as SelfShowing | null;
    if (sevenDay) {
      sevenDay.isAuto = false;
      sevenDay.checkShow();
    } else nd_sevenDay.active = false;
  }
}

const dailySign = () => apc.DailyGiftDt!.cfg_btnList.get(hallData.hallPopActData.actId.dailySign)?.resInfo.selfPath;

/** Shows or hides the red point of a button. */
export function showDot(button: Node, isShown: boolean): void {
  NodeTool.setActivity(button.getChildByName('red_point'), isShown);
}
