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
/** Delay between two rows: five frames. */
const ROW_SECONDS = 5 / 60;

/** Base class of the panels after normal and ranked hands: the lines of the seats. */
export abstract class SettlePanel extends SettleFrame {
  person_tag_spf: SpriteFrame[] = [];
  @bind(Node) landlord!: Node;
  @bind(ResultConWinCrl) comp_resultConWinCrl!: ResultConWinCrl;
  @bind(ResultPlayGiftCrl) comp_resultPlayGiftCrl!: ResultPlayGiftCrl;
  /** Lines of the seats, the player's own first. */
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

  /** A card has saved the streak: the panel takes the look of a win. */
  keepWinUseLater(): void {
    this.applyLook(true);
    this.setTitle(Title.kept);
    this.nd_glory.active = this.title_text.active;
  }

  /** After a loss, offers a card that saves the streak. */
  protected offerStreak(): void {
    // Without a streak there is nothing to save.
    if (rData.KeepWinCount > 0) this.comp_resultConWinCrl.init(this);
  }

  /** The gift box appears after the lines, like the buttons beside it. */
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

  /** Text between the sign and the amount. */
  protected readonly signGap: string = '';

  /** Text behind the amount. */
  protected coinNote(_info: ReadOnly<SeatResInfo>, _seat: number): string {
    return '';
  }

  /** Shows the lines one after another, and calls `each` for every line. */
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
    this.schedule(show, ROW_SECONDS);
  }
}
