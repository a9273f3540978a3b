import { bind, type Node, Sprite, SpriteFrame } from '#engine';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { GoodKind } from '#protocol/numbers.ts';

const ANIMATED_BORDER = 121;

/** The base of rows in the farm's leaderboards: face and frame. */
export abstract class FarmRankFace extends ListItem {
  @bind(Sprite) sp_header!: Sprite;
  @bind(Sprite) sp_border!: Sprite;
  /** Icons for what each leaderboard counts. */
  sf_rankFlag: SpriteFrame[] = [];
  /** The index of the row, or in the player's own row the place. */
  itemId = 0;

  async renderHead(face: string, border = 0): Promise<void> {
    const { url } = ConfigMgr.getConfigInfo(GoodKind.Border, border);
    if (url.trim() !== '') {
      const picture = await ModLoadAsset.loadGather(GoodKind.Border, url, this.retainer);
      if (!this.isValid) return;
      this.sp_border.spriteFrame = picture;
      this.sp_border.node.active = picture !== null && border !== ANIMATED_BORDER;
    }
    await this.updateUserFace(face);
  }

  async updateUserFace(face: string): Promise<void> {
    await showFace(this.sp_header.node, this.retainer, face);
  }

  protected setFlag(flag: Node, board: number): void {
    flag.sprite!.spriteFrame = this.sf_rankFlag[board - 1] ?? null;
  }
}
