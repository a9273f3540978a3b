import { bind, Component, Label, Node, type SpriteFrame } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { formatTimeToDayOrTime } from '#client/framework/shared/utils/times.ts';
import { getRoomGameName } from '#client/src/common/mod/functions/rooms.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';

type Entry = Message<'common', 'S2C_GET_PLAYLOG'>['playInfo'][number];

const GAIN_INK = 0xf65b3a;
const LOSS_INK = 0x4a6295;
const Stamp = { win: 3, lose: 4 } as const;

const timeOf = (seconds: number): string =>
  `${formatTimeToDayOrTime(seconds * 1000, 'DAY', '月', '日')} ${formatTimeToDayOrTime(seconds * 1000)}`;

/** One hand in the player's records. */
export class GamePlayRecordListItem extends Component {
  @bind(Node) sp_mode!: Node;
  @bind(Node) sp_role!: Node;
  @bind(Node) sp_result!: Node;
  @bind(Node) sp_bean!: Node;
  @bind(Label) lbl_room!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_role!: Label;
  @bind(Label) lbl_coin!: Label;
  /** By game pattern, from 1. */
  modes: SpriteFrame[] = [];
  /** Landlord, peasant, blood game. */
  roles: SpriteFrame[] = [];
  /** First, second, third, won, lost. */
  results: SpriteFrame[] = [];

  init({ coin, gameType, shuffle, isDz, playTime, finishIndex }: Entry): void {
    const pattern = patternOf(gameType);
    const isFriends = pattern === GamePattern.FRIEND;
    const isWin = coin >= 0;
    this.sp_bean.active = !isFriends;
    NodeTool.setSpriteFrame(this.sp_mode, this.modes[isFriends ? 0 : pattern - 1] ?? null);
    NodeTool.setSpriteFrame(this.sp_role, this.roles[pattern === GamePattern.BLOOD ? 2 : isDz ? 0 : 1]!);
    const friendRoom = shuffle === 0 ? '经典不洗牌' : '经典洗牌';
    this.lbl_room.string = isFriends ? friendRoom : getRoomGameName(gameType);
    this.lbl_time.string = timeOf(playTime);
    this.lbl_role.string = isDz ? '地主' : '农民';
    this.lbl_coin.string = (isWin ? '+' : '-') + calcValueZh(Math.abs(coin));
    this.lbl_coin.node.color = isWin ? GAIN_INK : LOSS_INK;
    const place = pattern === GamePattern.BLOOD && finishIndex >= 1 && finishIndex <= 3 ? finishIndex - 1 : null;
    NodeTool.setSpriteFrame(this.sp_result, this.results[place ?? (isWin ? Stamp.win : Stamp.lose)]!);
  }
}
