import { Node, Sprite, SpriteFrame, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ManorBuildingExtra } from './ManorBuildingExtra.ts';

/** The building is done and waits, wrapped like a present, for the player's tap. */
export class ManorBuilderConfimEffect extends ManorBuildingExtra {
  private wrap: Node[] = [];

  protected override onShow(): void {
    void this.build();
  }

  override hide(): void {
    for (const node of this.wrap.splice(0)) node.destroy();
  }

  private async build(): Promise<void> {
    const item = this.root.linkedItem;
    if (!item) return;
    const { width, height } = item.isoRect;
    const name = `${width}x${height}`;
    const paths = [`map/${name}_1`, `map/${name}_2`, 'map/bubble_helmet'];
    const loaded = await Promise.all(
      paths.map((path) => this.retainer.load(R['manor-res'].intoRes(SpriteFrame, path))),
    );
    const frames = loaded.map(({ value }) => value);
    if (this.root.linkedItem !== item || this.wrap.length > 0) return;
    const { buildingView, buildingImage, top } = this.view;
    const put = (frame: SpriteFrame | undefined, index: number, y: number): Node | null => {
      if (!frame) return null;
      const node = new Node();
      node.setAnchor(0.5, 0);
      node.y = y;
      node.addComponent(Sprite, { spriteFrame: frame });
      buildingView.addChild(node, index);
      this.wrap.push(node);
      return node;
    };
    put(frames[0], 0, buildingImage.y);
    put(frames[1], buildingView.children.length, buildingImage.y);
    // Only the owner can unwrap it.
    const bubble = this.root.isSelfMap && put(frames[2], buildingView.children.length, top);
    if (bubble)
      tween(bubble)
        .repeatForever(
          tween(bubble).by(0.7, { y: 12 }, { easing: 'sineInOut' }).by(0.7, { y: -12 }, { easing: 'sineInOut' }),
        )
        .start();
  }
}
