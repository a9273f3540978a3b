import { bind, Label, Node, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { classicLevel } from '#client/src/common/mod/functions/rooms.ts';
import { TitleBadgeView } from '#client/src/common/visual/TitleBadgeView.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { noteSeen } from '../main/seenEnd.ts';
import { rData } from '../tableinfo/RData.ts';
import '../result/resultEvents.ts';

declare global {
  interface Doors {
    promotedHall?: typeof PromotedHall;
  }
}

type TitleInfo = Message<'energy', 'S2C_END_TITLE_INFO'>['endTitleInfo'];

enum Kind {
  Promotion,
  Gain,
  Loss,
  Demotion,
}

const HEADINGS = {
  [Kind.Promotion]: '头衔晋升！',
  [Kind.Gain]: '印记增加！',
  [Kind.Loss]: '印记减少',
  [Kind.Demotion]: '头衔下降',
};
const CHANGES = { [Kind.Promotion]: '+1', [Kind.Gain]: '+1', [Kind.Loss]: '-1', [Kind.Demotion]: '-2' };
const TOP = 39;
/** Titles up to this level can't be lost. Above it only a card protects a title, except for the last one. */
const LAST_KEPT = 18;
const IS_TOP = '头衔已满';
const IS_PROTECTED = '头衔保护';
const BY_CARD = '头衔降段保护卡已自动生效，保留当前头衔。';
/** Heading if nothing has changed, since a player without imprints can't lose one. */
const IS_UNCHANGED = '本轮结束';
const NO_STAMINA = 1;

function keptBy(level: number): string {
  if (level > LAST_KEPT && level < TOP) return BY_CARD;
  return `触发头衔保护，${level === TOP ? '斗神' : '侍郎以下'}不掉头衔等级。`;
}

function kindOf({ level: [from = 1, to = 1], imprint: [had = 0, has = 0], isProtect }: ReadOnly<TitleInfo>): Kind {
  if (to !== from) return to > from ? Kind.Promotion : Kind.Demotion;
  if (has !== had) return has > had ? Kind.Gain : Kind.Loss;
  return isProtect || (to === 1 && has === 0) ? Kind.Loss : Kind.Gain;
}

/** Shows what a round of the stamina challenge did to the player's title, and leads to the next round. */
export class PromotedHall extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].premoteHall.prefab.promotedHall;

  @bind(Label) lbl_heading!: Label;
  @bind(TitleBadgeView, 'badgenode') badgenode!: TitleBadgeView;
  @bind(Node) nd_rays!: Node;
  @bind(Label) badgeNum!: Label;
  @bind(Label) badgeNumChange!: Label;
  @bind(Node, 'protected') protectedNote!: Node;
  @bind(Node) btn_next!: Node;
  @bind(Node) btn_quit!: Node;
  override touchMask = false;

  /** Game type of the next round. */
  private gameType = 0;

  private get info(): ReadOnly<TitleInfo> {
    return rData.energyTitleInfo!;
  }

  override onInit(): void {
    const { retainer } = this;
    retainer.on('SHOP_ENTER', () => (this.node.active = false), this);
    retainer.on('SHOP_QUIT', () => (this.node.active = true), this);
    retainer.on('S2C_REQUEST_START_CHALLENGE', this.onStarted, this);
    onTap(this.btn_next, () => this.nextRoundClick(), this);
    onTap(this.btn_quit, () => this.onGoback(), this);
    for (const part of [this.badgeNumChange.node, this.protectedNote, this.btn_next, this.btn_quit])
      part.active = false;
    this.setBadgeNum(0);
    void this.badgenode.show(this.info.level[0] ?? 1);
  }

  override onOpen(): void {
    const { imprint, level, isProtect } = this.info;
    const kind = kindOf(this.info);
    const isGood = kind === Kind.Promotion || kind === Kind.Gain;
    const isProtected = kind === Kind.Loss && isProtect === 1;
    const isSame = imprint[0] === imprint[1] && level[0] === level[1];
    const isTop = kind === Kind.Gain && isSame;
    const heading = isSame ? IS_UNCHANGED : HEADINGS[kind];
    this.lbl_heading.string = isProtected ? IS_PROTECTED : isTop ? IS_TOP : heading;
    NodeTool.setLabelForChild(this.protectedNote, isTop ? '您的头衔已达上限。' : keptBy(level[1] ?? 1));
    this.nd_rays.active = isGood;
    if (isGood) gameAudio.playSettleGradeWin();
    this.playChange(isGood, isSame || isProtected ? '' : CHANGES[kind], () => this.btnShow(isProtected || isTop));
  }

  /** Animates the old badge, the change of its imprints, and the new badge if there is one. */
  private playChange(isGood: boolean, change: string, done: () => void): void {
    const { level } = this.info;
    const badge = this.badgenode.node;
    const { scale } = badge;
    badge.scale = isGood ? 0 : scale;
    const steps = tween(badge)
      .to(isGood ? 0.4 : 0.01, { scale }, { easing: 'backOut' })
      .delay(0.4)
      .call(() => this.setBadgeBegin(change))
      .delay(0.5)
      .call(() => this.setBadgeNum(1));
    if (level[0] !== level[1]) {
      steps
        .to(0.25, { scale: 0 }, { easing: 'backIn' })
        .call(() => void this.badgenode.show(level[1] ?? 1))
        .to(0.4, { scale }, { easing: 'backOut' });
    }
    steps.call(done).start();
  }

  /** Shows the imprints from before the round (0) or after it (1). */
  private setBadgeNum(when: 0 | 1): void {
    const { imprint, needImprint } = this.info;
    this.badgeNum.string = `${imprint[when] ?? 0}/${needImprint[when] ?? 0}`;
  }

  private setBadgeBegin(change: string): void {
    const { node } = this.badgeNumChange;
    this.badgeNumChange.string = change;
    node.active = true;
    node.opacity = 0;
    tween(node).to(0.1, { opacity: 255 }).delay(1).to(0.1, { opacity: 0 }).start();
    tween(node).by(1.2, { y: 36 }).start();
  }

  btnShow(hasNote: boolean): void {
    this.btn_next.active = this.btn_quit.active = true;
    this.protectedNote.active = hasNote;
    const [from = 1, to = 1] = this.info.level;
    rData.titleReward.showReward(to > from, () => noteSeen('prizes'));
  }

  async nextRoundClick(): Promise<void> {
    this.gameType = classicLevel();
    await socketSend.requestStartChallenge(this.gameType);
  }

  private onStarted({ errCode }: Message<'energy', 'S2C_REQUEST_START_CHALLENGE'>): void {
    if (errCode === NO_STAMINA) {
      void ui.waitsOpen(apc.PowerNotEnoughDialog);
      return;
    }
    ui.close(this);
    events.emit('RESULT_TITLE_HIDE');
    if (game.SCENE === Scene.Lobby) return;
    rData.choose(this.gameType);
    if (errCode === 0) events.emit('NEXT_ROUND');
    // The reply to this request tells the player what is wrong.
    else ui.whenClosed(this, () => void askForNextHand());
  }

  private async onGoback(): Promise<void> {
    if (game.SCENE === Scene.Room) await rData.quitRoomFormQuitType(0);
    else ui.close(this);
  }
}

apc.defineVar('promotedHall', PromotedHall);
