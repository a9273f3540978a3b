import { Node, SpriteFrame, type Texture } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** A test component for drawing portraits. */
export class ShaderAvatar extends XComponent {
  static address = 'heads/0-0.webp';

  spriteNode: Node | null = null;

  override async start(): Promise<void> {
    const { value } = await this.retainer.loadRemote<Texture>({ url: ShaderAvatar.address, ext: '.png' });
    if (value && this.isValid) NodeTool.setSpriteFrame(this.spriteNode, new SpriteFrame(value));
  }
}
