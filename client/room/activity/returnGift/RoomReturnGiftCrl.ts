import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { LONG_SCREEN, LONG_SCREEN_SHIFT } from '../longScreen.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RoomReturnGiftCrl: typeof RoomReturnGiftCrl;
  }
}

const SUCCESS = 200;

/** Leads to the gift for returning players. The lobby and the farm have it on their buttons, too. */
export class RoomReturnGiftCrl extends XComponent {
  private isInitialised = false;

  override onLoad(): void {
    this.initListener();
  }

  /** The first call counts; it may come before the node is shown. */
  initListener(): void {
    if (this.isInitialised) return;
    this.isInitialised = true;
    this.retainer.on('S2C_ENTER_MATCH', () => void this.check(), this);
    NodeTool.onTouchEnd(this.node, this.open, this);
    this.echo(() => NodeTool.setActivity(this.node.children[0], apc.user.redPointStatus.returnGift >= 1));
    if (rData.screenType === LONG_SCREEN) this.node.x -= LONG_SCREEN_SHIFT;
  }

  async check(): Promise<boolean> {
    if (SwitchControl.returnGift !== 1) {
      this.node.active = false;
      return false;
    }
    if (apc.user.returnGiftTime === 0) {
      const { code, dt } = await apc.httpSend.getHallInfo();
      if (code !== SUCCESS || !this.isValid || dt.res?.code !== SUCCESS) return false;
      const [, seconds] = dt.res.data.redPoint.recurrence;
      apc.user.returnGiftTime = seconds + Date.now() / 1000;
    }
    this.node.active = apc.user.returnGiftTime > Math.floor(Date.now() / 1000);
    return this.node.active;
  }

  private open(): void {
    apc.modFun.playClickAudio();
    void ui.waitsOpen(apc.ReturnGiftDialog);
  }
}

apc.defineVar('RoomReturnGiftCrl', RoomReturnGiftCrl);
