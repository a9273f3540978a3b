import { bind, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { getPosXByLevel, matchTitleLevelBg } from '../mod/functions/rooms.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';

/** The large badge of a season title, with its name. */
export class TitleBadgeView extends XComponent {
  @bind(Node) sp_badgeName!: Node;
  private level = 0;

  async show(level: number): Promise<void> {
    this.level = level;
    const file = `titlebadge_00${matchTitleLevelBg(level) + 1}`;
    const badge = this.retainer.load(R.common.intoRes(SpriteFrame, 'title/texture/badge', file), { retry: 5 }).promise;
    const [name, board] = await Promise.all([ModLoadAsset.getPowerTitle(this.retainer, level), badge]);
    if (!this.isValid || this.level !== level) return;
    if (name.sp) NodeTool.setSpriteFrame(this.sp_badgeName, name.sp);
    if (board.value) NodeTool.setSpriteFrame(this.node, board.value);
    this.sp_badgeName.x = getPosXByLevel(level);
  }
}
