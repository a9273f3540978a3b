import { bind, EditBox, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';

const orNone = (text: string): string => (text === '-1' ? '无' : text);

/** Searches the item table. */
export class DebugItemInfoPanelUI extends XComponent {
  @bind(Node) btn_search!: Node;
  @bind(Node) btn_reset!: Node;
  @bind(EditBox) edit_item!: EditBox;
  @bind(Label) msg_list!: Label;
  @bind(Node) btn_back!: Node;

  onBack: (() => void) | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_search, () => this.list(this.edit_item.string), this);
    onTap(this.btn_reset, () => this.list(''), this);
    onTap(this.btn_back, () => this.onBack?.(), this);
  }

  override onEnable(): void {
    this.list('');
  }

  override onDisable(): void {
    this.msg_list.string = this.edit_item.string = '';
  }

  private list(text: string): void {
    this.msg_list.string = warehouseConfigTable
      .getAllProps()
      .filter(({ name, itemId }) => name.includes(text) || String(itemId).includes(text))
      .map(({ name, itemId, dec, packWrite }) =>
        [
          `物品名称：${name}`,
          `道具ID：${itemId}`,
          `物品描述：${orNone(dec)}`,
          `斗地主道具描述：${orNone(packWrite)}`,
        ].join('\n'),
      )
      .join('\n\n');
  }
}
