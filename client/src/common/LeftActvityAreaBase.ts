import { bind, type Class, type Component, Layout, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

export interface ActivityButton {
  actId: number;
  /** Index of its node in `btn_arr`. */
  inArrIndex: number;
  clickCb: () => void;
  showCondition: () => boolean;
  /** A component that adds its own listeners when `initListener` is called. */
  customComp?: Class<Component & { initListener(): void }>;
}

const arrow = 'btn_arrow';

/** A column of activity buttons. Switches and the player's state decide which of them are visible. */
export class LeftActvityAreaBase extends XComponent {
  @bind(Layout) nd_layoutArea!: Layout;
  @bind(Node) btn_openAndClose!: Node;
  @bind(Node) nd_bg_black!: Node;
  btn_arr: Node[] = [];

  /** By activity id. */
  btnCfg: Readonly<Record<string, ActivityButton>> = {};
  showingBtn: ActivityButton[] = [];
  hidingBtn: ActivityButton[] = [];
  _isOnClickEvent = false;
  /** False: the column can be folded, and then shows only the buttons up to `boundIndex`. */
  _isAllOpen = true;
  boundIndex = 3;
  private _openState = 0;

  /** 1: unfolded. */
  get openState(): number {
    return this._openState;
  }
  set openState(state: number) {
    this._openState = state;
    const isOpen = state === 1;
    NodeTool.setLabelForChild(this.btn_openAndClose, isOpen ? '收\n起' : '展\n开');
    const sign = this.btn_openAndClose.getChildByName(arrow);
    if (sign) sign.scaleX = isOpen ? -1 : 1;
    this.nd_bg_black.active = isOpen;
  }

  /** Call it inside an effect, so that it runs again when a condition changes. */
  initCfgBtnShow(): void {
    for (const button of Object.values(this.btnCfg)) {
      if (button.showCondition()) {
        this.removeCfgFromHiding(button);
        this.addCfgToShowing(button);
      } else {
        this.removeCfgFormShowing(button);
        NodeTool.setActivity(this.btn_arr[button.inArrIndex], false);
      }
      if (!this._isOnClickEvent) this.listen(button);
    }
    this._isOnClickEvent = true;
    this.sortShowingArr();
    this.checkBtnShow();
  }

  private listen({ inArrIndex, clickCb, customComp }: ActivityButton): void {
    onTap(this.btn_arr[inArrIndex], clickCb, this);
    if (customComp) this.btn_arr[inArrIndex]?.getComponent(customComp)?.initListener();
  }

  sortShowingArr(): void {
    if (this._isAllOpen) {
      this.openState = 1;
      this.nd_bg_black.active = false;
      return;
    }
    this.showingBtn.sort((a, b) => a.inArrIndex - b.inArrIndex);
    if (this.openState === 1) return;
    for (const button of this.showingBtn.splice(this.boundIndex + 1)) this.addCfgToHiding(button);
  }

  checkBtnShow(): void {
    for (const button of this.showingBtn) {
      NodeTool.setActivity(this.btn_arr[button.inArrIndex], button.showCondition());
    }
    for (const button of this.hidingBtn) NodeTool.setActivity(this.btn_arr[button.inArrIndex], false);
    const count = this.showingBtn.length + this.hidingBtn.length;
    this.btn_openAndClose.active = !this._isAllOpen && count > this.boundIndex + 1;
    this.scheduleOnce(this.placeToggle, 0);
  }

  private readonly placeToggle = (): void => {
    const column = this.nd_layoutArea.node;
    // Includes buttons that were added or removed since the last frame.
    this.nd_layoutArea.updateLayout();
    const { width, height } = column;
    // Shrink the column if it has too many buttons.
    if (this.node.height > 0) column.scale = Math.min(1, this.node.height / height);
    this.btn_openAndClose.x = width + 32;
    this.nd_bg_black.setSize(width, height);
  };

  getBtnNode(activity: number | string): Node | undefined {
    const button = this.btnCfg[activity];
    return button && this.btn_arr[button.inArrIndex];
  }

  onClickBtnOpenAndClose(): void {
    this.openState = this.openState === 1 ? 0 : 1;
    this.initCfgBtnShow();
  }

  addCfgToShowing(button: ActivityButton, refresh = false): void {
    if (!this.showingBtn.includes(button)) this.showingBtn.push(button);
    if (refresh) this.arrange();
  }

  removeCfgFormShowing(button: ActivityButton, refresh = false): void {
    this.showingBtn = this.showingBtn.filter((other) => other !== button);
    if (refresh) this.arrange();
  }

  addCfgToHiding(button: ActivityButton, refresh = false): void {
    if (!this.hidingBtn.includes(button)) this.hidingBtn.push(button);
    if (refresh) this.checkBtnShow();
  }

  removeCfgFromHiding(button: ActivityButton, refresh = false): void {
    this.hidingBtn = this.hidingBtn.filter((other) => other !== button);
    if (refresh) this.checkBtnShow();
  }

  private arrange(): void {
    this.sortShowingArr();
    this.checkBtnShow();
  }
}
