import { ListItem } from '#client/framework/list/ListItem.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** A title in the list. */
export class TitleQueryListItem extends ListItem {
  index = 0;
  callback: (() => void) | null = null;

  override onLoad(): void {
    NodeTool.onTouchEndWithAudio(this.node, () => this.callback?.(), this);
  }
}
