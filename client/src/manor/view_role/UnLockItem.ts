import { bind, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

export enum UnLockType {
  Level,
  Upgrade,
}

const NAMES = ['饲料厂', '农田', '农场', '客栈', '仓库', '种植场', '养鸡厂', '养牛场', '养猪场', '养羊场'];

/** The plate of a building that a level unlocks. @outside */
export class UnLockItem extends XComponent {
  @bind(Node) sp_whiteBg!: Node;
  @bind(Node) sp_blackBg!: Node;

  /** Ids start at 1. */
  init({ id, isNew = false }: { id: number; isNew?: boolean }, type: UnLockType): void {
    const isUpgrade = type === UnLockType.Upgrade;
    this.sp_whiteBg.active = !isUpgrade;
    this.sp_blackBg.active = isUpgrade;
    NodeTool.setLabelForChild(isUpgrade ? this.sp_blackBg : this.sp_whiteBg, NAMES[id - 1] ?? '');
    NodeTool.setActivity(this.sp_blackBg.getChildByName('sp_new_tip'), isNew);
  }
}
