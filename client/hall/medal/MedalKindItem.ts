import { bind, bindAll, Node, RichText, type SpriteFrame } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { type Medals, medalText } from './medalTexts.ts';

declare global {
  interface HubEvents {
    /** A medal was tapped: its row shows the tip, all others hide theirs. */
    MEDAL_WALL: [touched: { item_id: number; btn_index: number }];
  }
}

type Medal = Medals['hInfo'][number]['showInfo'][number];

const WON = 1;
const ASIDE = 20;

/** The four medals of a kind. */
export class MedalKindItem extends XComponent {
  @bindAll(Node) nd_medals!: Node[];
  @bind(Node) nd_tip!: Node;
  @bind(Node) tip_bg!: Node;
  @bind(RichText) rtx_tip!: RichText;
  private medals: readonly Medal[] = [];
  private type = 1;
  private row = 0;

  override onLoad(): void {
    super.onLoad();
    this.nd_tip.active = false;
    this.nd_medals.forEach((node, at) => NodeTool.onTouchStart(node, () => this.tell(at), this));
    const silence = ({ item_id: row }: { item_id: number }): void => {
      if (row !== this.row) this.nd_tip.active = false;
    };
    this.retainer.on('MEDAL_WALL', silence, this);
  }

  initMDate(medals: readonly Medal[], type: number, row: number): void {
    // Hides the tip when the row shows another kind.
    if (row !== this.row) this.nd_tip.active = false;
    Object.assign(this, { medals, type, row });
    this.nd_medals.forEach((node, at) => {
      const isWon = medals[at]?.state === WON;
      const { txt, goal } = medalText(type, medals[at]?.count ?? 0);
      NodeTool.setLabel(node.getChildByName('lbl_name'), txt);
      NodeTool.setLabel(node.getChildByName('lbl_goal'), goal);
      node.getChildByName('icon')!.sprite!.look = isWon ? 'normal' : 'grey';
      node.getChildByName('star_finish')!.active = isWon;
      node.getChildByName('star_unfinish')!.active = !isWon;
    });
  }

  setMedalIcon(_row: number, frame: SpriteFrame): void {
    for (const node of this.nd_medals) NodeTool.setSpriteFrame(node.getChildByName('icon'), frame);
  }

  /** Shows the tip beside the medal, towards the middle of the row. */
  private tell(at: number): void {
    playClickAudio();
    const { x, y, width } = this.nd_medals[at]!;
    const isLeft = at < 2;
    this.rtx_tip.string = medalText(this.type, this.medals[at]?.count ?? 0).introduce;
    this.tip_bg.scaleX = isLeft ? -1 : 1;
    this.nd_tip.setPosition(isLeft ? x + width - ASIDE : x - width + ASIDE, y);
    this.nd_tip.active = !this.nd_tip.active;
    events.emit('MEDAL_WALL', { item_id: this.row, btn_index: 1 });
  }
}
