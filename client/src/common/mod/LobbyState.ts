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

/** State shared by lobby, card room and result. Filled by pushes and by the login. */
export class LobbyState {
  private static instance: LobbyState | null = null;
  static getINSTANCE(): LobbyState {
    return (this.instance ??= new LobbyState());
  }

  nowSelectPattern: number = GamePattern.CLASSIC;
  /** Open rooms, sorted by game type and minimum amount. */
  matchInfoObj: Room[] = [];
  /** `energyInfo`: the stamina challenge. `eyInfo`: its current round. */
  energyInfo: Energy | null = null;
  eyInfo: Energy['eyInfo'] | null = null;
  onlineInfo: Message<'common', 'S2C_TOTAL_PLAYER_COUNT'>['countInfo'] = [];
  nameColor: Message<'common', 'S2C_NAME_COLOUR'>['ncInfo'] = [];

  /** Badge of a ranked grade, created in advance: its prefab, and a node that isn't used yet. */
  HallGradePre: Prefab | null = null;
  HallGradeNode: Node | null = null;
  // Both by grade, lowest first.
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
  /** Ranges of title levels whose badges share a background. */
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
  /** Template ids of the host's subscription messages, by channel. */
  readonly subScriptTions: Readonly<Record<number, { reward: string; match: string }>> = {
    734: { reward: '', match: '' },
    754: { reward: '', match: '' },
  };

  /** Current season of the ranked games. Rewards by grade, highest first. */
  seasonInfo: Omit<HallData['season'], 'reward'> & { reward: HallData['season']['reward'][number][] } = {
    season: 0,
    date: '',
    tips: '',
    reward: [],
  };

  xipaiData = { freeCount: 0, price: 0 };
  /** The players' chat group. */
  communicationDt: { sourceUrl: string; id: number | string; isShow: boolean } = {
    sourceUrl: '',
    id: 1,
    isShow: false,
  };
  /** Ticket of the share link that opened the game. */
  CurrTicket = '';

  dailyTaskFlower = 3100;
  dailySaleInfo = { isInit: false, isGet: false, flower: 0 };
  sevenDayNowDay = 0;
  @react gotFlower: Message<'common', 'S2C_TODAY_GET_FLOWER'>['flowerList'] = [];

  /** `num` is 1 if the player's name has its own colour. */
  getColor(uid: number): { num: 0 | 1; color: number } {
    const colour = this.nameColor.find((entry) => entry.uid === uid && entry.id !== 0);
    return colour ? { num: 1, color: NAME_COLOURS[colour.id] ?? WHITE } : { num: 0, color: WHITE };
  }

  /**
   * Selects the mode of the last game. A stamina challenge ("1") counts as a classic game, and so does any mode not in the
   * list.
   */
  updatePattern(gameType: number, isEyMode: string): void {
    const pattern = patternOf(gameType);
    this.nowSelectPattern = isEyMode !== '1' && PATTERNS.includes(pattern) ? pattern : GamePattern.CLASSIC;
  }
}

export const ModData = LobbyState.getINSTANCE();

apc.defineVar('ModData', ModData);
