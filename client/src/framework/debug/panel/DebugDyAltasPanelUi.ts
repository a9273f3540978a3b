import { bind, engine, Node, SpriteFrame, Texture } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** Shows the texture pages with the characters of all texts. */
export class DebugDyAltasPanelUi extends XComponent {
  @bind(List) comp_dyAltasList!: List;
  @bind(Node) btn_exit!: Node;

  private pages: Texture[] = [];

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_exit, this.exit, this);
  }

  init(): void {
    this.node.active = true;
    this.pages = engine.renderer?.pages().map((page) => new Texture(page)) ?? [];
    this.comp_dyAltasList.numItems = this.pages.length;
  }

  onRenderList(item: Node, index: number): void {
    NodeTool.setSpriteFrame(item.getChildByName('nd_img'), new SpriteFrame(this.pages[index]!));
  }

  private exit(): void {
    this.comp_dyAltasList.numItems = 0;
    for (const page of this.pages) page.dispose();
    this.pages = [];
    this.node.active = false;
  }
}
