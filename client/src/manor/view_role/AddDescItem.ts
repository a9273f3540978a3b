import { bind, instantiate, Label, Node, type Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { INK } from '#client/kit/style.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { IncomeSource, tiersOf } from './incomeTiers.ts';

declare global {
  interface ApcMembers {
    AddDescItem?: typeof AddDescItem;
  }
}

export interface IncomeEntry {
  aType: number;
  /** The player's level, title or rank. */
  chackeVal: number;
  /** Beans per minute. */
  addVal: number;
}

/** Name, text added if the player doesn't have it, and icon. */
const SOURCES: Readonly<Record<number, readonly [name: string, missing: string, icon: number]>> = {
  [IncomeSource.FarmLevel]: ['庄园等级', '', 1001],
  [IncomeSource.CardTitle]: ['斗地主头衔', '', 1040],
  [IncomeSource.Rank]: ['排位赛段位', '', 1043],
  [IncomeSource.Member]: ['会员', '(未获得)', 1048],
  [IncomeSource.Pass]: ['通行证权益', '(未获得)', 1045],
  [IncomeSource.Promotion]: ['身份权益', '(未晋升)', 1001],
};
const PICTURE_SIZE = 50;
const HEADER = 76;
const LINE = 42;

/** A source of the farm's income. A tap lists what each level, title or rank adds. */
export class AddDescItem extends ListItem {
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_earnings!: Label;
  @bind(Node) icon!: Node;
  @bind(Node) btn_drop!: Node;
  @bind(Node) nd_header!: Node;
  @bind(Node) nd_content!: Node;
  pfb_items: Prefab | null = null;

  /** `onFold` is called on a tap. */
  setUI({ aType, chackeVal, addVal }: IncomeEntry, isOpen: boolean, onFold: () => void): void {
    const [name = '', missing = '', icon = 0] = SOURCES[aType] ?? [];
    const tiers = tiersOf(aType, chackeVal, addVal);
    const own = tiers.find(({ isOwn }) => isOwn);
    this.lbl_name.string = own ? `${name} · ${own.name}` : name + missing;
    this.lbl_earnings.string = `+${calcValueZh(addVal)}`;
    this.btn_drop.scaleY = isOpen ? -1 : 1;
    void showPicture(this.icon, loadPrivilegeIcon(this.retainer, icon), PICTURE_SIZE);
    onTap(this.nd_header, onFold);
    this.nd_content.destroyAllChildren();
    if (isOpen) tiers.forEach((tier, index) => this.addLine(tier, index));
    this.node.height = HEADER + (isOpen ? tiers.length * LINE + 8 : 0);
  }

  private addLine({ name, bonus, isOwn }: ReturnType<typeof tiersOf>[number], index: number): void {
    const line = instantiate(this.pfb_items!);
    line.y = -LINE * (index + 0.5);
    this.nd_content.addChild(line);
    NodeTool.setActivity(line.getChildByName('bg'), index % 2 === 1);
    for (const [label, text] of [
      ['lbl_tier', name],
      ['lbl_bonus', bonus],
    ] as const) {
      const node = line.getChildByName(label)!;
      NodeTool.setLabel(node, text);
      node.color = isOwn ? INK.good : INK.soft;
    }
  }

  /** Distance from the top of the row to the player's own line. */
  static ownLine({ aType, chackeVal, addVal }: IncomeEntry): number {
    const own = tiersOf(aType, chackeVal, addVal).findIndex(({ isOwn }) => isOwn);
    return HEADER + Math.max(0, own) * LINE;
  }
}

apc.defineVar('AddDescItem', AddDescItem);
