import { bind, EditBox, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { FeatureOperate } from '#client/room/util/wildPokerParse/FeatureOperate.ts';
import { cardLibraryConfigTable } from '#client/src/generated/CardLibraryConfigTable/CardLibraryConfigTable.ts';
import { numbersIn, timedHints } from './typedHands.ts';

declare global {
  interface ApcMembers {
    CardTypePanel: typeof CardTypePanel;
  }
}

/** The kinds of play, as the sample library numbers them. */
export const KINDS = [
  [1, '单牌'],
  [2, '对子'],
  [3, '三条'],
  [4, '三带单'],
  [5, '三带对'],
  [8, '四带两单'],
  [9, '四带两对'],
  [22, '顺子'],
  [23, '连对'],
  [24, '飞机'],
  [25, '飞机带单'],
  [26, '飞机对子'],
  [41, '四条'],
  [51, '王炸'],
] as const;
const NO_KIND = '牌型选择';
const SCROLL_SECONDS = 0.1;
const BLACK = 0x000000;
const RED = 0xff0000;

type Sample = ReturnType<(typeof cardLibraryConfigTable.datas)['get']> & object;

interface Line {
  text: string;
  isWrong?: boolean;
  /** Index of the sample that the line is about. */
  sample?: number;
}

/** For developers: shows how the card rules value a hand with wild cards, typed in or from the sample library. */
export class CardTypePanel extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].cardTypePanel;

  @bind(Node) btn_close!: Node;
  @bind(EditBox) ed_cards!: EditBox;
  @bind(EditBox) ed_wild!: EditBox;
  @bind(EditBox) ed_type!: EditBox;
  @bind(Node) btn_feature!: Node;
  @bind(Node) btn_tips!: Node;
  @bind(Node) btn_kind!: Node;
  @bind(Node) nd_kinds!: Node;
  @bind(Node) btn_all!: Node;
  @bind(Node) btn_compute!: Node;
  @bind(Node) btn_clear!: Node;
  @bind(Node) btn_set!: Node;
  @bind(Node) lbl_count!: Node;
  @bind(List) samples!: List;
  @bind(List) log!: List;

  private rows: Sample[] = [];
  private readonly ticked = new Set<number>();
  private lines: Line[] = [];

  override onInit(): void {
    const taps: [Node, () => void][] = [
      [this.btn_close, this.onClickClose],
      [this.btn_feature, this.showFeature],
      [this.btn_tips, this.showTips],
      [this.btn_kind, () => (this.nd_kinds.active = !this.nd_kinds.active)],
      [this.btn_all, this.tickAll],
      [this.btn_compute, this.compare],
      [this.btn_clear, this.clear],
      [this.btn_set, () => this.write([{ text: '你有什么好的建议吗?' }])],
    ];
    for (const [button, act] of taps) onTap(button, act, this);
    this.nd_kinds.children.forEach((button, i) => onTap(button, () => this.choose(i), this));
  }

  override onOpen(): void {
    this.clear();
  }

  // A typed hand

  private showFeature(): void {
    const [type = 0] = numbersIn(this.ed_type);
    const feature = FeatureOperate.getCardsFeature(numbersIn(this.ed_cards), type, numbersIn(this.ed_wild));
    this.write([{ text: `计算结果:${feature}` }]);
  }

  private showTips(): void {
    const { hints, time } = timedHints(numbersIn(this.ed_cards), 0, numbersIn(this.ed_wild));
    this.write([
      { text: `耗时:${Math.round(time)}` },
      ...hints.map(([cards, tzz]) => ({ text: `提示牌:${cards.join()}   ${tzz}` })),
    ]);
  }

  // Samples

  private choose(at: number): void {
    const [kind, name] = KINDS[at]!;
    this.nd_kinds.active = false;
    this.write([]);
    this.list(
      [...cardLibraryConfigTable.datas.values()].filter(({ type }) => type === kind),
      name,
    );
  }

  private list(rows: Sample[], kind: string): void {
    this.rows = rows;
    this.ticked.clear();
    NodeTool.setLabelForChild(this.btn_kind, kind);
    this.showSamples();
  }

  private showSamples(): void {
    this.samples.numItems = this.rows.length;
    this.lbl_count.active = this.rows.length > 0;
    NodeTool.setLabel(this.lbl_count, `数量:${this.ticked.size}/${this.rows.length}`);
  }

  onSample(row: Node, index: number): void {
    const { card, wild } = this.rows[index]!;
    NodeTool.setLabel(row.getChildByName('lbl_card'), `牌值:${card.join()}`);
    NodeTool.setLabel(row.getChildByName('lbl_wild'), `癞子:${wild.join()}`);
    row.getComponentInChildren(Toggle)!.isChecked = this.ticked.has(index);
    onTap(row, () => this.tick(index), this);
  }

  private tick(index: number): void {
    if (!this.ticked.delete(index)) this.ticked.add(index);
    this.showSamples();
  }

  private tickAll(): void {
    const isFull = this.ticked.size === this.rows.length;
    this.ticked.clear();
    if (!isFull) for (const index of this.rows.keys()) this.ticked.add(index);
    this.showSamples();
  }

  private compare(): void {
    const lines = [...this.ticked].map((sample): Line => {
      const { card, wild, tzz } = this.rows[sample]!;
      const feature = FeatureOperate.getCardsFeature(card, 0, wild);
      return { text: `计算特征值:${feature}   比较结果:${tzz}`, isWrong: feature !== tzz, sample };
    });
    this.write(lines);
  }

  // Results

  private write(lines: Line[]): void {
    this.lines = lines;
    this.log.numItems = lines.length;
  }

  onLine(row: Node, index: number): void {
    const { text, isWrong = false, sample } = this.lines[index]!;
    NodeTool.setLabel(row, text);
    row.color = isWrong ? RED : BLACK;
    onTap(row, () => sample !== undefined && this.samples.scrollTo(sample, SCROLL_SECONDS), this);
  }

  private clear(): void {
    for (const field of [this.ed_cards, this.ed_wild, this.ed_type]) field.string = '';
    this.nd_kinds.active = false;
    this.write([]);
    this.list([], NO_KIND);
  }
}

apc.defineVar('CardTypePanel', CardTypePanel);
