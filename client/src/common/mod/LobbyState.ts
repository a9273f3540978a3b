import type { Node, Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import type { HallData } from '#protocol/webApi.ts';
import { Grade } from './labels.ts';

declare global {
  interface ApcMembers {
    ModData: LobbyState;
  }
}

type Room = Message<'common', 'S2C_HALL_INFO'>['hallInfo'][number];
type Energy = NonNullable<Message<'energy', 'S2C_ENERGY_INFO'>['eInfo']>;

const WHITE = 0xffffff;
const NAME_COLOURS: Readonly<Record<number, number>> = { 89: 0xfe4e41, 90: 0xffff00 };
const NO_LIMIT = Number.POSITIVE_INFINITY;
const PATTERNS: readonly number[] = [
  GamePattern.WILD,
  GamePattern.BLOOD,
  GamePattern.WILD_SKYFLOOR,
  GamePattern.CONTINUE_BOMB,
];

/** What lobby, room and settlement share. Pushes and the web login fill it. */
export class LobbyState {
  private static instance: LobbyState | null = null;
  static getINSTANCE(): LobbyState {
    return (this.instance ??= new LobbyState());
  }

  nowSelectPattern: number = GamePattern.CLASSIC;
  /** The open rooms, by game type and then by their least money. */
  matchInfoObj: Room[] = [];
  /** The stamina challenge, and its running round. */
  energyInfo: Energy | null = null;
  eyInfo: Energy['eyInfo'] | null = null;
  onlineInfo: Message<'common', 'S2C_TOTAL_PLAYER_COUNT'>['countInfo'] = [];
  nameColor: Message<'common', 'S2C_NAME_COLOUR'>['ncInfo'] = [];

  /** A badge of a ranked grade for later use: what makes it, or one that stands nowhere yet. */
  HallGradePre: Prefab | null = null;
  HallGradeNode: Node | null = null;
  // Both by grade, the lowest first.
  readonly gradeList: readonly string[] = Object.values(Grade);
  readonly subGrade = [2, 3, 4, 5, 7, 7, NO_LIMIT, NO_LIMIT];
  readonly subGradeNum = [
    ['Ⅰ', 'Ⅱ'],
    ['Ⅰ', 'Ⅱ', 'Ⅲ'],
    ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ'],
    ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'V'],
    ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'V', 'VI', 'VII'],
    ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'V', 'VI', 'VII'],
    [''],
    [''],
  ];
  /** Title levels that share the background of their badge. */
  readonly synLevelSection = [
    [0, 5],
    [6, 8],
    [9, 11],
    [12, 14],
    [15, 17],
    [18, 20],
    [21, 23],
    [24, 26],
    [27, 30],
  ] as const;
  /** Templates of the host's messages, by channel. */
  readonly subScriptTions: Readonly<Record<number, { reward: string; match: string }>> = {
    734: { reward: '', match: '' },
    754: { reward: '', match: '' },
  };

  /** Of the ranked games; the rewards by grade, the highest first. */
  seasonInfo: Omit<HallData['season'], 'reward'> & { reward: HallData['season']['reward'][number][] } = {
    season: 0,
    date: '',
    tips: '',
    reward: [],
  };

  xipaiData = { freeCount: 0, price: 0 };
  /** The players' group. */
  communicationDt: { sourceUrl: string; id: number | string; isShow: boolean } = {
    sourceUrl: '',
    id: 1,
    isShow: false,
  };
  /** Ticket of the share through which the game was opened. */
  CurrTicket = '';

  dailyTaskFlower = 3100;
  dailySaleInfo = { isInit: false, isGet: false, flower: 0 };
  sevenDayNowDay = 0;
  @react gotFlower: Message<'common', 'S2C_TODAY_GET_FLOWER'>['flowerList'] = [];

  /** `num` 1: the player's name has a colour of its own. */
  getColor(uid: number): { num: 0 | 1; color: number } {
    const colour = this.nameColor.find((entry) => entry.uid === uid && entry.id !== 0);
    return colour ? { num: 1, color: NAME_COLOURS[colour.id] ?? WHITE } : { num: 0, color: WHITE };
  }

  /** Selects the mode of the last game. A stamina challenge ("1") is a classic game, and so is every other one here. */
  updatePattern(gameType: number, isEyMode: string): void {
    const pattern = patternOf(gameType);
    this.nowSelectPattern = isEyMode !== '1' && PATTERNS.includes(pattern) ? pattern : GamePattern.CLASSIC;
  }
}

export const ModData = LobbyState.getINSTANCE();

apc.defineVar('ModData', ModData);
