import { bind, bindAll, Component, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';
import type { Bonus } from '#client/protocol/webApi.ts';
import type { OddsGoods } from './DailyOddsDialog.ts';

interface OddsCell {
  dt: OddsGoods;
  rewardspfArr: (SpriteFrame | null)[];
  bgspf: SpriteFrame | null;
}

const DONE = 0;
const LOCKED = 2;
const MEMBER = 1;
const NOBLE = 2;

/** One day of the special offer. */
export class OddsItem extends Component {
  @bindAll(Sprite) icon_arr!: Sprite[];
  @bindAll(Label) rewardNumlabel_arr!: Label[];
  @bind(Label) disCount_label!: Label;
  @bind(Sprite) bg_sprite!: Sprite;
  @bind(Node) lock!: Node;
  @bindAll(Node) finishmask_Arr!: Node[];
  @bind(Node) nd_vip!: Node;
  @bind(Node) nd_nobleman!: Node;
  itemDT: OddsCell | null = null;
  add: Bonus | null = null;

  override onLoad(): void {
    NodeTool.onClickEnd(this.nd_vip, () => void leaveFor(apc.PrivilegeCenterDialog), this);
    NodeTool.onClickEnd(this.nd_nobleman, () => void leaveFor(apc.NobleDialog), this);
  }

  init(cell: OddsCell, add: Bonus | null): void {
    this.itemDT = cell;
    this.add = add;
    const { dt, rewardspfArr, bgspf } = cell;
    this.node.active = true;
    this.bg_sprite.spriteFrame = bgspf;
    this.icon_arr.forEach((icon, index) => {
      icon.spriteFrame = rewardspfArr[index] ?? null;
      this.rewardNumlabel_arr[index]!.string = `x${apc.modFun.calcCoinUnit(dt.reward[index]?.num ?? 0)}`;
      this.finishmask_Arr[index]!.active = dt.status === DONE;
    });
    this.disCount_label.string = `${dt.discount ?? 0}折`;
    this.lock.active = dt.status === LOCKED;
    this._refreshPrivilegeTag(dt.status);
  }

  private _refreshPrivilegeTag(status: number): void {
    const add = status === LOCKED ? null : this.add;
    this.nd_vip.active = add?.type === MEMBER;
    this.nd_nobleman.active = add?.type === NOBLE;
    if (!add) return;
    for (const [tag, name] of [
      [this.nd_vip, '会员'],
      [this.nd_nobleman, String(add.level)],
    ] as const) {
      NodeTool.setLabel(tag.getChildByName('lbl_name'), name);
      NodeTool.setLabel(tag.getChildByName('lbl_add'), `加量${add.rate / 100}%`);
    }
  }
}

async function leaveFor(type: LayerClass | undefined): Promise<void> {
  if (!(await ui.waitsOpen(type))) return;
  const box = ui.get(apc.DailyGiftPageBox);
  if (box) ui.close(box);
}
