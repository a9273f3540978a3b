import { bind, Component, Node, type SpriteFrame } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { logger } from '#engine/log.ts';

const log = logger('lobby');

const FIRST_KING = 7;

/** Shows the player's stars and sub-grade on the badge of a grade. */
export class GradeIconInit extends Component {
  @bind(Node) grade_sub_node!: Node;
  /** The star slots, or for the king grades the label with the number of stars. */
  @bind(Node) star_node!: Node;
  star_Sp: SpriteFrame | null = null;
  /** By sub-grade, from 1. */
  sub_Sp: SpriteFrame[] = [];

  override start(): void {
    this.initGradeIcon();
  }

  initGradeIcon(): void {
    const { grade, grade_sub: sub, star } = user.grade;
    if (grade >= FIRST_KING) {
      this.setStarCount(star);
      return;
    }
    const plate = this.sub_Sp[sub - 1];
    if (plate) NodeTool.setSpriteFrame(this.grade_sub_node, plate);
    else log.error('小段位缺少图片!!!');
    const slots = this.star_node.children;
    for (const slot of slots.slice(0, Math.max(0, star))) NodeTool.setSpriteFrame(slot, this.star_Sp);
    if (star > slots.length) log.error('段位缺少星星节点!!!');
  }

  setStarCount(count: number): void {
    NodeTool.setLabel(this.star_node, count);
  }
}
