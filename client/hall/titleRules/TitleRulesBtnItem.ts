import { Label } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

type Click = (id: number, refresh: () => void) => void;

/** A tab that stores whether it is selected. @outside */
export class TitleRulesBtnItem extends XComponent {
  ID = 0;
  nowSelectID = 0;
  private onClick: Click | null = null;

  override onLoad(): void {
    const tapped = (): void => {
      if (this.ID !== this.nowSelectID) this.onClick?.(this.ID, () => this.setClickState());
    };
    onTap(this.node, tapped, this);
  }

  /** Only the first handler is used. */
  set_click_cb(onClick: Click): void {
    this.onClick ??= onClick;
  }

  setLabel(text = ''): void {
    NodeTool.setLabel(this.node.getComponentInChildren(Label), text);
  }

  setClickState(): void {
    NodeTool.setActivity(this.node.getChildByName('select_bg'), this.nowSelectID === this.ID);
  }
}
