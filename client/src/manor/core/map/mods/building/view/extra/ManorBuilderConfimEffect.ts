import { Node, Skeleton, Sprite, SpriteFrame, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { buildingConfigTable } from '../../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType } from '../../../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { ManorBuildingExtra } from './ManorBuildingExtra.ts';

/** Bubbles above a finished building: people, a higher population limit, or only the building. */
const BUBBLES: Readonly<Partial<Record<number, readonly string[]>>> = {
  [BuildType.House]: ['bubble_population'],
  [BuildType.Community]: ['bubble_population', 'bubble_helmet'],
};
const PLAIN = ['bubble_build'];
/** Rays behind the building. They are drawn for a building with this many cells per side. */
const RAYS = { path: 'spine/build/jianzao_finish', cells: 4 };
/** Offset of the mark from the middle of a bubble to its upper right. */
const MARK = { x: 32, y: 72 };

/** A finished building, wrapped like a present until the player taps it. */
export class ManorBuilderConfimEffect extends ManorBuildingExtra {
  private wrap: Node[] = [];
  /** They fade when the building is unwrapped. */
  private rays: Node | null = null;

  protected override onShow(isNews: boolean): void {
    this.onRecycle();
    if (!this.root.linkedItem?.isLandExpand) this.shine(isNews);
    void this.build();
  }

  private shine(isNews: boolean): void {
    const { width = 1, height = 1 } = this.root.linkedItem?.isoRect ?? {};
    const loop = 'jianzao_finish-2loop';
    this.rays = this.figure(RAYS.path, isNews ? ['jianzao_finish-1start', loop] : [loop]);
    const stars = this.figure('spine/build/jianzao_star', ['jianzao_finish-4star']);
    for (const node of [this.rays, stars]) node.scale = (width + height) / RAYS.cells;
    this.view.buildingView.addChild(this.rays, 0);
    this.put(stars);
  }

  override hide(isSeen: boolean): void {
    if (this.root.sign && this.wrap.includes(this.root.sign)) this.root.sign = null;
    for (const node of this.wrap) node.destroy();
    this.wrap = [];
    const skeleton = this.rays?.getComponent(Skeleton);
    // On slow devices animations are paused, so the end of this one would never come.
    if (!isSeen || !skeleton?.data || skeleton.paused) {
      this.onRecycle();
      return;
    }
    skeleton.setAnimation(0, 'jianzao_finish-3end');
    skeleton.setCompleteListener(() => this.onRecycle());
  }

  override onRecycle(): void {
    this.rays?.destroy();
    this.rays = null;
  }

  private load(names: readonly string[]): Promise<(SpriteFrame | undefined)[]> {
    const route = (name: string) => R['manor-res'].intoRes(SpriteFrame, `map/${name}`);
    return Promise.all(names.map(async (name) => (await this.retainer.load(route(name))).value));
  }

  private async build(): Promise<void> {
    const item = this.root.linkedItem;
    if (!item) return;
    const { wrap } = this;
    const { width, height } = item.isoRect;
    const kind = buildingConfigTable.getBuildTypeByType(item.type) ?? 0;
    // Visitors see no bubbles, because only the owner can unwrap the building.
    const names = this.root.isSelfMap ? (BUBBLES[kind] ?? PLAIN) : [];
    const [[back, front], bubbles, [limit]] = await Promise.all([
      this.load([`${width}x${height}_1`, `${width}x${height}_2`]),
      this.load(names),
      this.load(kind === Number(BuildType.Community) ? ['icon_limit'] : []),
    ]);
    if (this.root.linkedItem !== item || this.wrap !== wrap) return;
    const { buildingImage, top } = this.view;
    this.put(picture(back, 0, buildingImage.y), 0);
    this.put(picture(front, 0, buildingImage.y));
    this.put(this.builder(1, 'jianzao_04wait', 1.4));
    if (bubbles.length === 0) return;
    const bubble = new Node('builderBubble');
    bubble.y = top;
    bubbles.forEach((frame, i) => {
      const x = (i - (bubbles.length - 1) / 2) * (frame?.width ?? 0);
      bubble.addChild(picture(frame, x, 0));
      if (i === 0 && limit) bubble.addChild(picture(limit, x + MARK.x, MARK.y));
    });
    this.put(bubble);
    this.root.sign = bubble;
    tween(bubble)
      .repeatForever(
        tween(bubble).by(0.7, { y: 12 }, { easing: 'sineInOut' }).by(0.7, { y: -12 }, { easing: 'sineInOut' }),
      )
      .start();
  }

  private put(node: Node, index = this.view.buildingView.children.length): void {
    this.view.buildingView.addChild(node, index);
    this.wrap.push(node);
  }
}

/** Creates a picture anchored at its lower edge. */
function picture(frame: SpriteFrame | undefined, x: number, y: number): Node {
  const node = new Node();
  node.setAnchor(0.5, 0);
  node.setPosition(x, y);
  if (frame) node.addComponent(Sprite, { spriteFrame: frame });
  return node;
}
