import { bind, Label, Node, type SpriteFrame, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';

const log = logger('table');

const LAST_PLAIN_GRADE = 6;
const MOST_STARS = 100;
const COUNT_DELAY_SECONDS = 2;
const COUNT_STEP_SECONDS = { fade: 0.2, rest: 0.1, every: 0.4 } as const;

export const isKing = (grade: number): boolean => grade > LAST_PLAIN_GRADE;

/** Icon of a ranked grade on the result panel. Kings have a number in place of star slots. */
export class GradeSettleInfo extends XComponent {
  @bind(Node) sub_icon!: Node;
  @bind(Node) star_node!: Node;
  star_bright: SpriteFrame | null = null;
  star_ash: SpriteFrame | null = null;
  /** Pictures by sub-grade, from 1. */
  sub_Sp: SpriteFrame[] = [];

  get slots(): readonly Node[] {
    return this.star_node.children;
  }

  brightStar(count: number, grade: number): void {
    if (isKing(grade)) {
      this.setKingStarCount(count);
      return;
    }
    if (count > MOST_STARS) log.error('星星数不符合规则!!!');
    for (let i = 0; i < Math.min(count, MOST_STARS); i++) {
      const slot = this.slots[i];
      if (!slot) {
        log.error('段位缺少星星节点!!!');
        return;
      }
      NodeTool.setSpriteFrame(slot, this.star_bright);
    }
  }

  brightAllStar(): void {
    for (const slot of this.slots) NodeTool.setSpriteFrame(slot, this.star_bright);
  }

  ashAllStar(): void {
    for (const slot of this.slots) NodeTool.setSpriteFrame(slot, this.star_ash);
  }

  changeSubGrade(sub: number, grade: number): void {
    if (isKing(grade)) return;
    const picture = this.sub_Sp[sub - 1];
    if (picture) NodeTool.setSpriteFrame(this.sub_icon, picture);
    else log.error('缺少小段图');
  }

  getKingStarCount(): number {
    return Number(this.star_node.getComponent(Label)?.string);
  }

  private setKingStarCount(count: number): void {
    NodeTool.setLabel(this.star_node, count);
  }

  /** Counts the stars one by one, after a delay. */
  kingChangeStar(steps: number, up: boolean): void {
    if (steps <= 0) return;
    let left = steps;
    const step = (): void => {
      if (--left <= 0) this.unschedule(step);
      this.countOnce(up ? 1 : -1);
    };
    this.schedule(step, COUNT_STEP_SECONDS.every, undefined, COUNT_DELAY_SECONDS);
  }

  private countOnce(by: number): void {
    const { fade, rest } = COUNT_STEP_SECONDS;
    tween(this.star_node)
      .to(fade, { opacity: 50 })
      .call(() => this.setKingStarCount(this.getKingStarCount() + by))
      .to(fade, { opacity: 255 })
      .delay(rest)
      .start();
  }
}
