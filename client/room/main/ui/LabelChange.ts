import { Animation, bind, Label, Node, type Prefab, stopTweens, tween, type Vec2 } from '#engine';
import { PLAY_RULES } from '#client/core/data/table/friendRoom.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import type { TableScore } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { getGameBaseScore } from '#client/src/common/mod/functions/rooms.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { gameOf } from '#protocol/games.ts';
import { hear } from '../hear.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import {
  isFourGame,
  isBreakThroughGame,
  isFriendGame,
  isMatchGame,
  isRankGame,
} from '../tableinfo/RoomData_PatternGuard.ts';
import { MultipleLabel } from './MultipleLabel.ts';

/** Moves the text down at a table of four, since the seat across takes its usual place. */
const BELOW_SEAT = -100;
/**
 * Plays of the seats at the sides: distance from the middle, width of a card, width of the visible part of a covered one,
 * and the most cards in a row.
 */
const PLAYS = { seats: [1, 2], from: 403, card: 92, strip: 34, row: 10 };
const PLAYS_OF_FOUR = { seats: [1, 3], from: 403, card: 74, strip: 27, row: 12 };
const FADE_SECONDS = 0.2;
/** Number of chosen rules in a line, and of the lines above them. */
const [IN_A_LINE, FRIEND_LINES] = [3, 2];
/** Start of a flying factor, above the captions of the play effects. */
const FLY_FROM: Vec2 = { x: 0, y: 190 };

/** Shows the stake, the multiple, and which bomb beats which. */
export class LabelChange extends XComponent {
  @bind(Label) Antes_Label!: Label;
  @bind(Label) Multiple_Label!: Label;
  @bind(Node) nd_multipleBox!: Node;
  @bind(Animation) light!: Animation;
  @bind(Label) lbl_bombRules!: Label;
  /** All text on the cloth. */
  @bind(Node) nd_writing!: Node;
  /** Parent of the flying factors. */
  @bind(Node) canvans!: Node;
  view_Label: Prefab | null = null;

  private pool!: ObjectPool;
  private readonly flying = new Set<Node>();

  override onLoad(): void {
    super.onLoad();
    this.pool = new ObjectPool(this.view_Label!);
    this.light.on('stop', () => (this.light.node.active = false));
    hear(this, () => rData.isEndGame || this.showAll(), 'S2C_ENTER_MATCH');
    hear(this, () => this.setMultiple(rData.score.baseMultiple), 'S2C_START_GAME');
    hear(
      this,
      this.makeRoom,
      'S2C_START_GAME',
      'S2C_CARDS_OUT',
      'INITIACIVE_OUT_MYOUT',
      'S2C_RECOVER_GAME',
      'S2C_END_GAME',
      'NEXT_GAME',
      'GO_NEXT',
      'REP_S2C_START_GAME',
    );
    this.retainer.on('WRITING_COVERED', (isCovered) => (isCovered ? this.leaveUncovered(0) : this.makeRoom()), this);
    hear(this, this.onChange, 'S2C_UPDATE_COEF', 'REP_S2C_UPDATE_COEF');
    hear(this, this.init, 'NEXT_GAME', 'GO_NEXT', 'REP_S2C_START_GAME');
    hear(this, this.showAll, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.showMultiple, 'THECARD_GUANG', 'REP_OVERPLAY');
    hear(this, this.hideMultiple, 'THECARD_ANI_START');
    hear(this, this.showLast, 'S2C_END_GAME');
    hear(this, () => this.setMultiple(rpData.re_Score.coef), 'REP_BACKUPDATE_COEF');
  }

  override start(): void {
    if (rData.isGlobalReplay !== 1) this.init();
    if (rData.isEndGame) this.showLast();
    this.writeRules();
    this.makeRoom();
  }

  /** Adds the rules that the owner of a friend room has chosen, and moves the rest up. */
  private writeRules(): void {
    const chosen = isFriendGame(rData.gamePattern) ? chosenRules() : [];
    this.lbl_bombRules.string = [rulesOf(rData.gamePattern), ...chosen].join('\n');
    if (chosen.length === 0) return;
    this.lbl_bombRules.updateSize();
    const { node } = this.lbl_bombRules;
    node.y += (node.height * chosen.length) / (FRIEND_LINES + chosen.length);
  }

  override onDestroy(): void {
    this.stopFlying();
    this.pool.clearPool();
    super.onDestroy();
  }

  private get score(): TableScore {
    return rData.isReplay === 0 ? rData.score : rpData.re_Score;
  }

  /** Fades text that long plays would cover by half. At a table of four, the text stands lower during a hand. */
  private makeRoom(): void {
    const isFour = isFourGame(rData.gamePattern);
    if (isFour) {
      const isPlaying = rData.isReplay === 1 || TabelState.getMainStatus() >= GameState.StartGame;
      this.nd_writing.y = isPlaying ? BELOW_SEAT : 0;
    }
    const { seats, from, card, strip, row } = isFour ? PLAYS_OF_FOUR : PLAYS;
    const most = Math.min(row, Math.max(...seats.map((seat) => this.cardsOf(seat))));
    this.leaveUncovered(2 * (from - card - (most - 1) * strip));
  }

  /** Number of cards before this seat: its play or, at the end, what it still holds. */
  private cardsOf(seat: number): number {
    // In a replay all hands are open; at a table of four they lie above the heads.
    if (rData.isReplay === 1) return isFourGame(rData.gamePattern) ? 0 : PLAYS.row;
    const { outPoker, handPoker } = rData.getSeatInfo(seat) ?? {};
    if (rData.isEndGame && handPoker && handPoker.total > 0) return handPoker.total;
    return seat === rData.nowTurnId ? 0 : (outPoker?.showData.length ?? 0);
  }

  /** Shows the lines that fit between the cards. */
  private leaveUncovered(width: number): void {
    for (const { node } of this.nd_writing.getComponentsInChildren(Label)) {
      stopTweens(node);
      tween(node)
        .to(FADE_SECONDS, { opacity: node.width > width ? 0 : 255 })
        .start();
    }
  }

  private init(): void {
    if (isBreakThroughGame(rData.gamePattern)) NodeTool.setLabel(this.Antes_Label, '');
    else if (isMatchGame(rData.gamePattern) && TabelState.getMainStatus() <= GameState.StandBy) {
      NodeTool.setLabel(this.Antes_Label, '');
      NodeTool.setLabel(this.Multiple_Label, '');
    } else this.showAll();
  }

  private showAll(): void {
    // Without a table, the room's stake shows. The lobby's list has none for ranked matches.
    const { gametype, gamePattern } = rData;
    const stake = this.score.baseScore || (isRankGame(gamePattern) ? 0 : getGameBaseScore(gametype));
    const isPlayedFor = stake > 0 && !isFriendGame(gamePattern);
    NodeTool.setActivity(this.Antes_Label.node.parent, isPlayedFor);
    NodeTool.setLabel(this.Antes_Label, isPlayedFor ? `底注:${calcCoinUnit(stake, 1)}` : '');
    this.showMultiple();
  }

  private showMultiple(multiple = Math.max(1, this.score.getMutiple())): void {
    this.nd_multipleBox.active = true;
    this.setMultiple(multiple);
  }

  /** A player who was away at the end has missed how the multiple grew. Flying factors update it by themselves. */
  private showLast(): void {
    const multiple = rData.resultInfo.seats[0]?.multiple;
    if (multiple && this.nd_multipleBox.active && this.flying.size === 0) this.setMultiple(multiple);
  }

  /** Sets the multiple at once. Factors that are still flying must not bring an older value back. */
  private setMultiple(multiple: number): void {
    for (const node of this.flying) node.getComponent(MultipleLabel)!.multiple = multiple;
    NodeTool.setLabel(this.Multiple_Label, multiple);
  }

  private hideMultiple(): void {
    this.nd_multipleBox.active = false;
    this.stopFlying();
  }

  private onChange(): void {
    // The player's hero is counting up the multiple, and hides this one.
    if (!this.nd_multipleBox.active) return;
    const { changeCoef } = this.score;
    if (changeCoef <= 1) this.setMultiple(this.score.getMutiple());
    else this.fly(changeCoef);
  }

  /** A factor appears in the middle and flies to the multiple, which changes when the factor lands. */
  private fly(factor: number): void {
    const node = this.pool.getObject();
    this.canvans.addChild(node);
    this.flying.add(node);
    NodeTool.setLabelForChild(node, `X${factor}`);
    node.getComponent(MultipleLabel)!.multiple = this.score.getMutiple();
    Object.assign(node, { ...FLY_FROM, scale: 3 });
    const flight = tween(node).to(0.2, { scale: 1.8 });
    if (rData.isReplay === 0) {
      const { x, y } = this.canvans.toLocal(this.Multiple_Label.node.toWorld());
      flight
        .delay(0.5)
        .parallel(tween(node).to(0.2, { scale: 0.7 }, { easing: 'cubicInOut' }), tween(node).to(0.2, { x, y }));
    } else flight.by(0.5, { y: 30 });
    flight.call(() => this.land(node)).start();
  }

  private land(node: Node): void {
    NodeTool.setLabel(this.Multiple_Label, node.getComponent(MultipleLabel)!.multiple);
    this.take(node);
    this.light.node.active = true;
    this.light.play();
  }

  private take(node: Node): void {
    stopTweens(node);
    this.flying.delete(node);
    this.pool.putToPool(node);
  }

  private stopFlying(): void {
    for (const node of this.flying) this.take(node);
  }
}

/**
 * Texts of the rules that the owner has chosen. The lines are short, since plays at the sides would cover long ones.
 * `baseScore` is the number of points for each multiple.
 */
function chosenRules(): string[] {
  const { baseScore } = rData.score;
  const chosen = PLAY_RULES.filter(([rule]) => rData.isNeedShieldType(rule)).map(([, text]) => text);
  const rules = baseScore > 1 ? [`底分${baseScore}倍`, ...chosen] : chosen;
  return [rules.slice(0, IN_A_LINE), rules.slice(IN_A_LINE)]
    .filter(({ length }) => length > 0)
    .map((line) => line.join('  '));
}

function rulesOf(pattern: number): string {
  if (!isFriendGame(pattern)) return gameOf(pattern).bombs;
  const shuffled = rData.readRoomObj.shuffleCards === 1 ? '经典洗牌' : '经典不洗牌';
  return `${shuffled}玩法\n房间号:${user.verifyCode}`;
}
