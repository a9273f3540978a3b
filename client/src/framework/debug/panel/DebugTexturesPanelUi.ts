import { assets, bind, Label, Node, SpriteFrame, Texture } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';

const MEGABYTE = 1024 * 1024;
const BYTES = 4;

/** Shows all loaded pictures. They can't be freed while the page is open. */
export class DebugTexturesPanelUi extends XComponent {
  @bind(List) comp_textureList!: List;
  @bind(Node) btn_exit!: Node;
  @bind(Label) lbl_textureSize!: Label;

  private textures: Texture[] = [];

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_exit, this.exit, this);
  }

  init(): void {
    this.node.active = true;
    this.textures = [...assets.cache.values()].filter((asset): asset is Texture => asset instanceof Texture);
    for (const texture of this.textures) texture.addRef();
    const size = this.textures.reduce(
      (sum, { width, height }) => sum + Math.ceil((width * height * BYTES) / MEGABYTE),
      0,
    );
    this.lbl_textureSize.string = `当前贴图占用内存量：${size}M`;
    this.comp_textureList.numItems = this.textures.length;
  }

  onRenderList(item: Node, index: number): void {
    const texture = this.textures[index]!;
    NodeTool.setSpriteFrame(item.getChildByName('nd_img'), new SpriteFrame(texture));
    NodeTool.setLabel(item.getChildByName('lbl_uuid'), texture.uuid);
    const name = item.getChildByName('lbl_texName')!;
    onTap(name, () => func.ins.setCopyData(texture.uuid));
  }

  private exit(): void {
    this.comp_textureList.numItems = 0;
    for (const texture of this.textures) texture.decRef();
    this.textures = [];
    this.node.active = false;
  }
}
