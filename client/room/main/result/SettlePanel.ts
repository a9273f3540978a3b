import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { calcCoinUnit, simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { FILTERS_NAMES } from '#client/src/framework/sdk/base/enums/type.ts';
import { rData } from '../tableinfo/RData.ts';
import type { SeatResInfo } from '../tableinfo/ResInfo.ts';
import { ResultConWinCrl } from './act/continueWin/ResultConWinCrl.ts';
import { ResultPlayGiftCrl } from './act/playGfit/ResultPlayGiftCrl.ts';
import { Look, SettleFrame, Title } from './SettleFrame.ts';

const INK = { win: 0xf65b3a, lose: 0x4a6295, others: 0x4e535e } as const;
const BANKRUPT = 0;
const CAPPED = 1;
const LONGEST_NAME = 6;
/** A row each five frames, in seconds. */
const ROW_STEP = 5 / 60;

/** What the panels after normal and ranked hands have in common: the lines of the seats. */
export abstract class SettlePanel extends SettleFrame {
  person_tag_spf: SpriteFrame[] = [];
  @bind(Node) landlord!: Node;
  @bind(ResultConWinCrl) comp_resultConWinCrl!: ResultConWinCrl;
  @bind(ResultPlayGiftCrl) comp_resultPlayGiftCrl!: ResultPlayGiftCrl;
  /** The player's own first. */
  @bindAll(Node, ['info_node/line0', 'info_node/line1', 'info_node/line2']) play_info!: Node[];

  // ---- looks

  protected applyLook(isWin: boolean): void {
    this.applyPaper(isWin);
    NodeTool.setSpriteFrame(this.info_node.children[0], this.info_bg_sprite[Look.ownRow + (isWin ? 0 : 1)]!);
    this.play_info.forEach((row, seat) => {
      const color = seat > 0 ? INK.others : isWin ? INK.win : INK.lose;
      for (const child of row.children) if (child.name !== 'person_tag') child.color = color;
    });
  }

  /** A streak card has saved the streak. */
  keepWinUseLater(): void {
    this.applyLook(true);
    this.setTitle(Title.kept);
    this.nd_glory.active = this.title_text.active;
  }

  /** After a loss: a card can save the streak. */
  protected offerStreak(): void {
    // Without a streak there is nothing to keep.
    if (rData.KeepWinCount > 0) this.comp_resultConWinCrl.init(this);
  }

  /** The box waits for the lines, as the buttons beside it do. */
  protected override enter(mark: Node, isWinLook: boolean): void {
    super.enter(mark, isWinLook);
    this.comp_resultPlayGiftCrl.node.opacity = 0;
  }

  // ---- lines of the seats

  protected fillRow(row: Node, info: ReadOnly<SeatResInfo>, seat: number): void {
    const name = (isThisPfid(FILTERS_NAMES) && rData.safeName.get(seat)?.now) || info.name;
    const say = (child: string, text: string | number): void => NodeTool.setLabel(row.getChildByName(child), text);
    if (info.isDZ) this.landlord.y = row.y;
    say('name', simpleLongString(name, LONGEST_NAME, LONGEST_NAME, false));
    say('basescore', calcCoinUnit(info.baseScore, 1));
    say('multiple', `x ${info.multiple}`);
    say(
      'coin',
      (info.isWin ? '+' : '-') + this.signGap + calcCoinUnit(Math.abs(info.changeCoin)) + this.coinNote(info, seat),
    );
    const tag = row.getChildByName('person_tag')!;
    tag.active = info.topLimit || info.roomTopLimit || info.bankrupt;
    NodeTool.setSpriteFrame(tag, this.person_tag_spf[info.bankrupt ? BANKRUPT : CAPPED]!);
  }

  /** Between the sign and the amount. */
  protected readonly signGap: string = '';

  /** What stands behind the amount. */
  protected coinNote(_info: ReadOnly<SeatResInfo>, _seat: number): string {
    return '';
  }

  /** One after the other, each with its turn in `each`. */
  protected showLines(count: number, each: (line: Node) => void, done: () => void): void {
    let next = 0;
    const show = (): void => {
      const line = this.info_node.children[next++];
      if (line) {
        line.active = true;
        each(line);
      }
      if (next < count) return;
      this.unschedule(show);
      this.scheduleOnce(() => {
        this.comp_resultPlayGiftCrl.node.opacity = 255;
        done();
      }, 0);
    };
    this.schedule(show, ROW_STEP);
  }
}
