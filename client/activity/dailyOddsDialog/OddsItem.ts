import { bind, bindAll, Component, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BonusTag } from '#client/src/common/BonusTag.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import type { Bonus } from '#protocol/webApi.ts';
import { DailyGiftPageBox } from '../dailyGift/DailyGiftPageBox.ts';
import type { OddsGoods } from './DailyOddsDialog.ts';

interface OddsCell {
  dt: OddsGoods;
  rewardspfArr: (SpriteFrame | null)[];
  bgspf: SpriteFrame | null;
}

const DONE = 0;
const LOCKED = 2;

/** One day of the special offer. */
export class OddsItem extends Component {
  @bindAll(Sprite) icon_arr!: Sprite[];
  @bindAll(Label) rewardNumlabel_arr!: Label[];
  @bind(Label) disCount_label!: Label;
  @bind(Sprite) bg_sprite!: Sprite;
  @bind(Node) lock!: Node;
  @bindAll(Node) finishmask_Arr!: Node[];
  @bind(BonusTag) tags!: BonusTag;
  itemDT: OddsCell | null = null;

  override onLoad(): void {
    this.tags.onLeave = closeBox;
  }

  init(cell: OddsCell, add: Bonus | null): void {
    this.itemDT = cell;
    const { dt, rewardspfArr, bgspf } = cell;
    this.node.active = true;
    this.bg_sprite.spriteFrame = bgspf;
    this.icon_arr.forEach((icon, index) => {
      icon.spriteFrame = rewardspfArr[index] ?? null;
      this.rewardNumlabel_arr[index]!.string = `x${calcCoinUnit(dt.reward[index]?.num ?? 0)}`;
      this.finishmask_Arr[index]!.active = dt.status === DONE;
    });
    this.disCount_label.string = `${dt.discount ?? 0}折`;
    this.lock.active = dt.status === LOCKED;
    this.tags.show(dt.status === LOCKED ? null : add);
  }
}

function closeBox(): void {
  const box = ui.get(DailyGiftPageBox);
  if (box) ui.close(box);
}
