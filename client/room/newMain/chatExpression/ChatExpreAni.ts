import { Animation, bind, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RIGHT_SEAT } from '#client/room/main/SeatMap.ts';

const EACH = 5;
/** Expressions of each pack that have a text. */
const SAYING: Readonly<Record<number, readonly number[]>> = {
  400100: [1, 2],
  400200: [4],
  400300: [4],
  400400: [3],
  400500: [1, 2, 4, 5],
};

/** Animated doll that shows a player's expression. */
export class ChatExpreAni extends XComponent {
  @bind(Animation, 'nd_doll') spAni!: Animation;
  @bind(Node) nd_face!: Node;
  @bind(Node) nd_words!: Node;

  /** View seat. */
  seatIndex = -1;
  private latest = 0;

  override onLoad(): void {
    super.onLoad();
    this.spAni.on('stop', () => (this.spAni.node.active = false));
  }

  /** Plays one of the five expressions of a pack. */
  async play(number: number, pack: number): Promise<void> {
    const saying = SAYING[pack];
    if (!saying || number < 1 || number > EACH) return;
    const latest = ++this.latest;
    const { expression } = R['room-coreAssets'].texture;
    const load = (part: string) => this.retainer.load(expression.intoRes(SpriteFrame, `${pack}_${number}_${part}`));
    const [face, words] = await Promise.all([load('face'), saying.includes(number) ? load('text') : null]);
    if (!face.ok || !this.isValid || latest !== this.latest) return;
    this.spAni.stop();
    this.nd_face.sprite!.spriteFrame = face.value;
    this.nd_words.sprite!.spriteFrame = words?.value ?? null;
    // The doll looks towards the middle of the table, and its text stays readable.
    this.nd_face.scaleX = this.seatIndex === RIGHT_SEAT ? -1 : 1;
    this.spAni.node.active = true;
    this.spAni.play();
  }
}
