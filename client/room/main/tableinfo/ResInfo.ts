import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { LabelManage } from '#client/src/common/mod/labels.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';

/** How a hand ended for one seat. */
export class SeatResInfo {
  sid = 0;
  /** Remaining cards; empty when the seat went out. */
  cards: CardCode[] = [];
  punish = false;
  isDZ = false;
  bankrupt = false;
  topLimit = false;
  baseScore = 0;
  multiple = 0;
  changeCoin = 0;
  coin = 0;
  name = '';
  isWin = false;
  type = -1;
  rewardCoin = -1;
  head = '';
  roomTopLimit = false;
  /** Blood game: places 1 to 3; 4 for bankrupt. */
  finishIndex = 0;
}

/** A reward button of the result panel. "{ZWF}" stands for a number. */
interface PropButton {
  rwStr: string;
  desc: string;
  /** Name of the statistics event for showing the button. */
  exposDot: string | null;
  /** The daily task that it counts for. */
  dateDot: DotDateTask | null;
  ridEnum: string;
  txtWidth?: number;
}

/** The index is `propType` - 1. */
const PROP_BUTTONS: readonly PropButton[] = [
  { rwStr: LabelManage.resprop_one, desc: '看视频获取记牌器道具', exposDot: null, dateDot: null, ridEnum: '' },
  {
    rwStr: LabelManage.NoLose,
    desc: '返还豆子',
    exposDot: 'noLose_result_tv_exposure',
    dateDot: DotDateTask.nolose,
    ridEnum: '',
  },
  {
    rwStr: LabelManage.FirstLook,
    desc: '今日剩余{ZWF}次',
    exposDot: 'lookPoker_result_tv_exposure',
    dateDot: DotDateTask.lookcard,
    ridEnum: '',
  },
  {
    rwStr: LabelManage.WinDouble,
    desc: '看视频，再领\n{ZWF}游戏豆',
    exposDot: 'winDouble_result_tv_exposure',
    dateDot: DotDateTask.windouble,
    ridEnum: '',
    txtWidth: 210,
  },
  {
    rwStr: LabelManage.MaxWin,
    desc: '有人不够输，再领\n{ZWF}游戏豆',
    exposDot: 'maxWin_result_tv_exposure',
    dateDot: DotDateTask.maxwin,
    ridEnum: '',
    txtWidth: 210,
  },
];

/** The result of a hand. */
export class ResInfo {
  /** By view seat. */
  seats: SeatResInfo[] = [];
  spring = false;
  isDz = 0;
  changeCoin = 0;
  coin = 0;
  isWin = false;
  /** Ranked standing after the hand, then before it. */
  grade = 1;
  subGrade = 1;
  star = 1;
  changeStar = 0;
  pGrade = 1;
  pSubGrade = 1;
  pStar = 1;
  /** The reward button to show, 1 to 5. */
  propType = 0;
  isEyChallengeing = false;
  /** A prop that ran out during the hand. The result offers to buy it again. */
  invalidPropType: number | undefined = undefined;
  canNext = true;
  lastCardsInfo = { lastCards: [] as CardCode[], laizi: 0, tzz: 0 as FeatureValue, dLaizi: 0 };
  isKeepWin = false;
  connWin = 0;
  isReceive = false;
  readonly btnPropInfo = PROP_BUTTONS;
}

/** What a hand of a friend room brought one player. */
export type OpenRoom = Partial<Message<'roomCard', 'S2C_RECORD_INFO'>['tSeats'][number]['seats'][number]>;

/** A player's totals at the end of a series. */
export type RoomResList = Message<'roomCard', 'S2C_ROOM_ENDGAMEM'>['endSeats'][number];

export class RoomResult {
  /** By view seat. */
  seat: OpenRoom[] = [{}, {}, {}];
}

export class GameSession {
  /** One entry for each hand. */
  roomResult: RoomResult[] = [];
  /** Empty until the last hand. */
  endSeat: RoomResList[] = [];
  spring = false;
}
