import { Component, Node, Sprite, type SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';

const COUNT = 20;
const RADIUS = 50;
const SCATTER = 40;
const WIDTH = 40;

/** Points around a centre, clockwise, with a random offset to the upper right or lower left. The top one is last. */
export function circlePoints(radius: number, centre: Vec2, count: number, scatter = 50): Vec2[] {
  const step = (Math.round(360 / count) * Math.PI) / 180;
  return Array.from({ length: count }, (_, at) => {
    const shift = Math.random() < 0.5 ? -scatter : scatter;
    return {
      x: centre.x + radius * Math.sin(at * step) + Math.random() * shift,
      y: centre.y + radius * Math.cos(at * step) + Math.random() * shift,
    };
  }).reverse();
}

/** A burst of pictures that scatter and then fly to a target. */
export class RewardFlyCrl extends Component {
  _unFlyCache: Node[] = [];
  _flyingCache: Node[] = [];

  /** Positions are world points. The callback runs when the last picture has arrived. */
  fly(target: Vec2, birth: Vec2, picture: SpriteFrame, endCb?: () => void): void {
    const from = this.node.toLocal(birth);
    const to = this.node.toLocal(target);
    circlePoints(RADIUS, from, COUNT, SCATTER).forEach(({ x, y }, at) => {
      const node = this.take(picture);
      node.setPosition(from.x, from.y);
      tween(node)
        .delay(0.03 * at)
        .to(0.1, { x, y })
        .delay(0.1)
        .to(0.6, { x: to.x, y: to.y }, { easing: 'smooth' })
        .call(() => {
          this.recoveryFlyTmp(node);
          if (at === COUNT - 1) endCb?.();
        })
        .start();
    });
  }

  private take(picture: SpriteFrame): Node {
    const node = this._unFlyCache.pop() ?? new Node('fly');
    const sprite = node.sprite ?? node.addComponent(Sprite, { sizeMode: 'raw' });
    sprite.spriteFrame = picture;
    node.scale = WIDTH / node.width;
    this.node.addChild(node);
    this._flyingCache.push(node);
    return node;
  }

  /** Cancels the flight of one picture, or of all. */
  recoveryFlyTmp(node?: Node): void {
    for (const flying of node ? [node] : [...this._flyingCache].reverse()) {
      stopTweens(flying);
      flying.sprite!.spriteFrame = null;
      flying.removeFromParent();
      this._flyingCache.splice(this._flyingCache.indexOf(flying), 1);
      this._unFlyCache.push(flying);
    }
  }

  override onDestroy(): void {
    for (const node of this._unFlyCache) node.destroy();
  }
}
