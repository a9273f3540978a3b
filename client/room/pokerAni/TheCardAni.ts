import { bind, Label, Node, Skeleton, type SpriteFrame, stopTweens, tween } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { CardCode } from '#protocol/cards.ts';
import { gameAudio } from '../main/audioEffect/GameAudio.ts';
import { highFirst } from '../main/cardOrder.ts';
import { hear } from '../main/hear.ts';
import { PokerParse } from '../main/poker/PokerParse.ts';
import { PatternColor } from '../main/PokerEunm.ts';
import { rData } from '../main/tableinfo/RData.ts';
import { VibrateScreen } from './VibrateScreen.ts';

/** What a hero celebrates. */
export const Greeted = { bomb: 1, rocket: 2, spring: 3 } as const;
export type Greeted = (typeof Greeted)[keyof typeof Greeted];

/** All heroes share one animation. */
const CODE = 'hero';
const WORDS: Readonly<Record<Greeted, string>> = { 1: 'zhadan', 2: 'wangzha', 3: 'chuntian' };
/** Slots for the suits of a bomb's cards, highest card first. */
const SUITS = ['poker_blur', 'poker_blur2', 'eff_blur', 'eff_blur2'];
const TRACK = 1;
const WILD = 5;

/** Scale of the number at each step of the count. */
const POPS = [0.3, 1.3, 2.2, 1.3, 1.6, 1.9, 1];
const POP_SECONDS = 0.02;
const STEPS = 7;
const FLIGHT_SECONDS = 0.2;
const FLIES_FROM = { x: 365.08, y: -96.384 };
const SPRING_FLIES_FROM = { x: 0, y: -26 };
/** A long screen has more room beside the band. */
const LONG_SCREEN = 2;
const ASIDE = 100;
const READING_SECONDS = 0.25;
const LEAVING_SECONDS = 0.16;
const MUSIC_DELAY_SECONDS = 0.1;

/** The numbers of the count, from the old multiple (left out) to the new one. */
export function countUp(from: number, to: number, factor: number): number[] {
  if (to <= from) return [];
  const old = to / factor;
  if (old >= STEPS) {
    const between = Array.from({ length: STEPS - 1 }, (_, i) => from + Math.floor(((i + 1) * old) / STEPS));
    return [...between, to];
  }
  const values: number[] = [];
  for (let value = from + 1; value <= to && values.length < STEPS - 1; value++) values.push(value);
  // When the multiple more than doubles, the steps end below it.
  return values.at(-1)! < to ? [...values, to] : values;
}

/** The player's hero celebrates a bomb, a rocket or a spring, and counts up the table's multiple. */
export class TheCardAni extends XComponent {
  /** Provides pictures for the other skeletons. */
  @bind(Skeleton) spAni_change!: Skeleton;
  /** Its events start the other skeletons. */
  @bind(Skeleton) spAni_pk!: Skeleton;
  @bind(Skeleton) spAni_text!: Skeleton;
  @bind(Skeleton) spAni_role!: Skeleton;
  @bind(Skeleton) spAni_bj!: Skeleton;
  @bind(Skeleton) spAni_beishu!: Skeleton;
  @bind(Node) node_multiple!: Node;
  @bind(Label) lab_multiple!: Label;
  /** The factor that flies to the multiple. */
  @bind(Skeleton) node_text!: Skeleton;

  aniType: Greeted = Greeted.bomb;
  base_multiple = 0;
  curCount = 0;
  cards: CardCode[] = [];

  override onLoad(): void {
    super.onLoad();
    this.spAni_pk.setEventListener((name) => this.onEvent(name));
    hear(this, () => this.showBase(), 'S2C_UPDATE_COEF');
    // When it is the player's turn again, the hero leaves, so that the last plays are visible.
    hear(this, () => rData.nowTurnId === 0 && this.leave(), 'S2C_CARDS_OUT');
    if (rData.screenType === LONG_SCREEN) {
      this.node_multiple.x += ASIDE;
      this.spAni_beishu.node.x += ASIDE;
    }
    this.stop();
  }

  wear(hero: SpriteFrame): void {
    this.spAni_role.setAttachment('role', { frame: hero });
  }

  play(type: Greeted, cards: readonly CardCode[]): void {
    this.stop();
    events.emit('THECARD_ANI_START');
    this.aniType = type;
    this.cards = highFirst(cards);
    this.node.active = true;
    this.begin(this.spAni_pk, '01');
    if (type === Greeted.bomb) this.dress();
    this.showBase();
    if (type === Greeted.spring) gameAudio.playSpringSound();
    if (type === Greeted.rocket) gameAudio.jokeyFlyEffect();
  }

  stop(): void {
    for (const node of [this.node, this.lab_multiple.node, this.node_text.node]) stopTweens(node);
    this.unscheduleAllCallbacks();
    const { spAni_pk, spAni_text, spAni_role, spAni_bj, spAni_beishu, node_text } = this;
    for (const part of [spAni_pk, spAni_text, spAni_role, spAni_bj, spAni_beishu, node_text]) part.node.active = false;
    this.node_multiple.active = this.node.active = false;
    this.node.opacity = 255;
    this.lab_multiple.node.scale = 1;
    this.curCount = 0;
  }

  private begin(part: Skeleton, track: string): void {
    part.node.active = true;
    part.setAnimation(TRACK, `${CODE}_${WORDS[this.aniType]}_${track}`);
  }

  private onEvent(name: string): void {
    if (name === 'beijing') {
      this.begin(this.spAni_bj, '05');
      this.node_multiple.active = true;
    } else if (name === 'juese') this.begin(this.spAni_role, '02');
    else if (name === 'text') this.strike();
    else if (name === 'beishu') this.flyFactor();
    else if (name === 'beishuguang') {
      this.begin(this.spAni_beishu, '04');
      this.count();
    }
  }

  private strike(): void {
    this.begin(this.spAni_text, '03');
    this.copy(this.factorPicture, this.spAni_text, 'text_xbeishu');
    if (this.aniType === Greeted.spring) return;
    this.node.getComponent(VibrateScreen)!.play();
    if (this.aniType === Greeted.bomb) gameAudio.bombEffect();
    else {
      gameAudio.jokeyBombEffect();
      this.scheduleOnce(() => gameAudio.playRocketMusic(), MUSIC_DELAY_SECONDS);
    }
  }

  // The cards

  private dress(): void {
    this.cards.slice(0, SUITS.length).forEach((card, i) => {
      const suit = PokerParse.getPattern(card);
      const colour = suit === WILD ? '' : `.${suit % 2 === 1 ? PatternColor.Red : PatternColor.Black}`;
      this.copy(`poker_view_${PokerParse.getFigure(card)}${colour}`, this.spAni_pk, `poker_view_3.${i + 1}`);
      this.copy(`poker_view_g${suit}`, this.spAni_pk, SUITS[i]!);
    });
  }

  private copy(picture: string, to: Skeleton, slot: string): void {
    const attachment = this.spAni_change.getAttachment(picture);
    if (attachment) to.setAttachment(slot, attachment);
  }

  // The multiple

  private get factorPicture(): string {
    return `text_x${rData.score.changeCoef}`;
  }

  /** The new multiple may arrive before the play or after it. */
  private showBase(): void {
    if (this.curCount > 0) return;
    const { score } = rData;
    this.base_multiple = score.getMutiple() / Math.max(1, score.changeCoef);
    this.lab_multiple.string = `${this.base_multiple}倍`;
  }

  private flyFactor(): void {
    const { node } = this.node_text;
    this.copy(this.factorPicture, this.node_text, 'text');
    node.active = true;
    Object.assign(node, this.aniType === Greeted.spring ? SPRING_FLIES_FROM : FLIES_FROM, { scale: 1.4 });
    const { x, y } = this.node.toLocal(this.lab_multiple.node.toWorld());
    tween(node)
      .to(FLIGHT_SECONDS, { x, y, scale: 1 })
      .call(() => (node.active = false))
      .start();
  }

  private count(): void {
    const { coef, changeCoef } = rData.score;
    const { node } = this.lab_multiple;
    const counting = tween(node);
    for (const value of countUp(this.base_multiple, coef, Math.max(1, changeCoef))) {
      counting.call(() => {
        this.curCount++;
        this.lab_multiple.string = `${value}倍`;
      });
      for (const scale of POPS) counting.to(POP_SECONDS, { scale });
    }
    counting
      .delay(READING_SECONDS)
      .call(() => this.leave())
      .start();
  }

  /** Fades the animation out. The table then shows its multiple again. */
  leave(): void {
    if (!this.node.active) return;
    stopTweens(this.node);
    stopTweens(this.lab_multiple.node);
    tween(this.node)
      .to(LEAVING_SECONDS, { opacity: 0 })
      .call(() => {
        this.stop();
        events.emit('THECARD_GUANG');
      })
      .start();
  }
}
