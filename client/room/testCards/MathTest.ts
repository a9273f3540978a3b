import { bind, EditBox, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { VazOperate } from '#client/room/util/VazPokerParse/VazOperate.ts';
import { VazTipsFeature } from '#client/room/util/VazPokerParse/VazTipsFeature.ts';
import { TipsOperate } from '#client/room/util/wildPokerParse/TipsOperate.ts';
import { GamePattern } from '#protocol/cards.ts';
import { CardTypePanel } from './CardTypePanel.ts';
import { numbersIn, timedHints } from './typedHands.ts';

declare global {
  interface Doors {
    MathTest?: typeof MathTest;
  }
}

/** Number of hints on the panel. */
const LINES = 10;

/** For developers: shows the hints for a typed hand, and how long they take to find. The console logs all of them. */
export class MathTest extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].mathTest;

  @bind(Node) btn_close!: Node;
  @bind(EditBox) editBox_math!: EditBox;
  @bind(EditBox) editBox_wild!: EditBox;
  @bind(EditBox) editBox_tzz!: EditBox;
  @bind(Node) btn_math!: Node;
  @bind(Node) btn_tips!: Node;
  @bind(Node) btn_cardType!: Node;
  @bind(Node) lbl_result!: Node;

  private readonly finders = new VazTipsFeature(new VazOperate({ gamePattern: GamePattern.CLASSIC }));

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_math, this.findPairStraights, this);
    onTap(this.btn_tips, this.findHints, this);
    onTap(this.btn_cardType, () => ui.open(CardTypePanel), this);
  }

  private get tzz(): number {
    return numbersIn(this.editBox_tzz)[0] ?? 0;
  }

  private findPairStraights(): void {
    const [plays, rest] = this.finders.getAllPairStraightEx(numbersIn(this.editBox_math), this.tzz, true);
    console.log('arr:', plays, rest);
    this.write(plays.map(({ cards }) => cards.join()));
  }

  private findHints(): void {
    const cards = numbersIn(this.editBox_math);
    const wild = numbersIn(this.editBox_wild);
    const { hints, time } = timedHints(cards, this.tzz, wild);
    console.log('r:', hints, '耗时：', time);
    const dragged = TipsOperate.getCards(cards, this.tzz, false, wild);
    const raised = TipsOperate.getFinalPoker(dragged);
    console.log('r2:', dragged, 'r3:', raised);
    this.write([
      `耗时:${time.toFixed(1)}`,
      `划牌选中:${raised.join()}`,
      ...hints.map(([play, tzz]) => `${play.join()}   ${tzz}`),
    ]);
  }

  private write(lines: string[]): void {
    NodeTool.setLabel(this.lbl_result, lines.slice(0, LINES).join('\n') || '没有牌');
  }
}
apc.defineVar('MathTest', MathTest);
