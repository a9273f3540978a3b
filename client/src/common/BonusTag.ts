import { bind, Node, type TouchEvent } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { type LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Bonus, Item } from '#protocol/webApi.ts';

const MEMBER = 1;
const BEANS: readonly number[] = [WarehouseID.GameBean, WarehouseID.Bean];

/** Adds the bonus to the beans of a pack. The rate is in hundredths of a percent. */
export const withBonus = (goods: readonly Item[], bonus: Bonus | null): Item[] =>
  goods.map(({ id, num }) => ({
    id,
    num: bonus && BEANS.includes(id) ? Math.floor((num * (10_000 + bonus.rate)) / 10_000) : num,
  }));

/** The extra amount for VIPs or nobles. A tap opens the VIP or noble dialog and closes the current screen. */
export class BonusTag extends XComponent {
  @bind(Node) nd_vip!: Node;
  @bind(Node) nd_nobleman!: Node;
  onLeave: () => void = () => ui.close(this.screen());

  override onLoad(): void {
    super.onLoad();
    onTap(this.nd_vip, (event) => this.leaveFor(event, apc.PrivilegeCenterDialog!), this);
    onTap(this.nd_nobleman, (event) => this.leaveFor(event, apc.NobleDialog!), this);
  }

  show(bonus: Bonus | null | undefined): void {
    this.node.active = Boolean(bonus);
    if (!bonus) return;
    const { type, level, rate } = bonus;
    const isMember = type === MEMBER;
    this.nd_vip.active = isMember;
    this.nd_nobleman.active = !isMember;
    const tag = isMember ? this.nd_vip : this.nd_nobleman;
    NodeTool.setLabel(tag.find('row/lbl_name'), isMember ? '会员' : level);
    NodeTool.setLabel(tag.find('row/lbl_add'), `加量${rate / 100}%`);
  }

  private async leaveFor(event: TouchEvent, dialog: LayerClass): Promise<void> {
    event.stopPropagation();
    const opened = await ui.waitsOpen(dialog);
    if (opened && this.isValid) this.onLeave();
  }

  private screen(): UILayer | null {
    for (let node: Node | null = this.node; node; node = node.parent) {
      const layer = node.getComponent(UILayer);
      if (layer?.ui_director) return layer;
    }
    return null;
  }
}
