import { type Node, SpriteFrame, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

interface Chest {
  /** Number of the chest's picture. */
  icon: number | undefined;
  /** Points that the chest needs. */
  need: number;
  points: number;
  isClaimed: boolean;
  /** Keeps the light on after the chest is claimed. */
  staysLit?: boolean;
}

const FADED_OPACITY = 102;
const SHAKE_SECONDS = 0.08;

/** A chest on the progress bar. It shakes when it can be opened. */
export function showChest(
  gift: Node,
  { icon, need, points, isClaimed, staysLit = false }: Chest,
  retainer: Retainer,
): void {
  const picture = gift.getChildByName('icon_gift')!;
  const isReady = !isClaimed && points >= need;
  NodeTool.setLabel(gift.getChildByName('lbl_num'), String(need));
  NodeTool.setActivity(gift.getChildByName('icon_done'), isClaimed);
  NodeTool.setActivity(gift.getChildByName('icon_light'), isReady || (staysLit && isClaimed));
  Gray.show(gift.getChildByName('mark')!, points < need);
  picture.opacity = isClaimed ? FADED_OPACITY : 255;
  stopTweens(picture);
  picture.angle = 0;
  if (isReady) {
    const shake = tween(picture)
      .to(SHAKE_SECONDS, { angle: 0 })
      .to(SHAKE_SECONDS, { angle: -5 })
      .to(SHAKE_SECONDS, { angle: 5 });
    tween(picture).repeatForever(shake).start();
  }
  const route = R['manor-res'].intoRes(SpriteFrame, 'image', 'treasure', String(icon));
  void retainer.load(route).then(({ value }) => {
    if (value && picture.isValid) NodeTool.setSpriteFrame(picture, value);
  });
}
