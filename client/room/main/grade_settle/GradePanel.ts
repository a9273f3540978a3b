import { Animation, bind, instantiate, Node, type Prefab, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { isQQGameFuncPal } from '#client/src/framework/sdk/base/utils/instances.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { logger } from '#engine/log.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { SettlePanel } from '../result/SettlePanel.ts';
import { rData } from '../tableinfo/RData.ts';
import { GradeSettleInfo, isKing } from './GradeSettleInfo.ts';

const log = logger('table');

const ICON_SIZE = 1.8;
const FIRST = 1;
const LAST = 8;
const LAST_PLAIN = 6;
const TOP_SUB = 1;
const STAR_UP_SECONDS = 0.35;
const STAR_DOWN_SECONDS = 0.2;
const CHANGE_SECONDS = 1;
const RELEGATION_SECONDS = 2;
const LEAVE_SECONDS = { up: 0.2, down: 0.1 } as const;

const play = ({ node }: GradeSettleInfo, clip: string): void => node.getComponent(Animation)?.play(clip);
const playBeside = (node: Node | undefined, clip: string): void => node?.getComponent(Animation)?.playAdditive(clip);
const lowestSub = (grade: number): number => ModData.subGrade[grade - 1]!;

/** Base class of the ranked result panel: animates the change of the player's grade. */
export abstract class GradePanel extends SettlePanel {
  /** Icons by grade, from 1. */
  grade_prefab: Prefab[] = [];
  @bind(Node) grade_parent_node!: Node;
  originGrade = 1;
  originSub = 1;
  originStar = 0;
  /** Stars won or lost, as the panel shows them; 0 once the grade is protected. */
  changeStar = 0;

  protected initGrade(): void {
    const { pGrade, pSubGrade, pStar, changeStar, grade, subGrade, star } = rData.resultInfo;
    Object.assign(this, { originGrade: pGrade, originSub: pSubGrade, originStar: pStar, changeStar });
    Object.assign(user.grade, { grade, grade_sub: subGrade, star });
  }

  /** Takes back the loss of stars. */
  protected protectGrade(): void {
    const { originGrade, originSub, originStar } = this;
    this.changeStar = 0;
    Object.assign(user.grade, { grade: originGrade, grade_sub: originSub, star: originStar });
    const host = func.ins;
    if (isQQGameFuncPal(host)) void host.reportUserData(originGrade, originSub, originStar);
  }

  /** Never resolves after the panel has closed, so that the code that awaits it stops. */
  private wait(seconds: number): Promise<void> {
    return new Promise((resolve) => this.scheduleOnce(() => resolve(), seconds));
  }

  protected initGradeIcon(grade: number, sub: number, stars: number): GradeSettleInfo | null {
    const prefab = this.grade_prefab[grade - 1];
    if (!prefab) log.error('缺少段位预制体', this.grade_prefab);
    const node = instantiateFirst(prefab, this.grade_prefab[user.grade.grade - 1], ...this.grade_prefab);
    const icon = node?.getComponent(GradeSettleInfo);
    if (!node || !icon) {
      log.error('段位实例失败，该去检查脚本上挂载的节点了');
      return null;
    }
    node.scale = ICON_SIZE;
    this.grade_parent_node.addChild(node);
    if (!prefab) return icon;
    icon.brightStar(stars, grade);
    icon.changeSubGrade(sub, grade);
    return icon;
  }

  private hiddenIcon(grade: number, sub: number, stars = 0): GradeSettleInfo | null {
    const icon = this.initGradeIcon(grade, sub, stars);
    if (icon) icon.node.active = false;
    return icon;
  }

  /** Shows the icon from before the hand, then animates the change. */
  protected async showGrade(won: boolean): Promise<void> {
    const icon = this.initGradeIcon(this.originGrade, this.originSub, this.originStar);
    if (!icon) {
      toast.show('段位资源实例失败');
      return;
    }
    play(icon, 'grade_lose_clip');
    if (won) await this.rise(icon);
    else await this.sink(icon);
  }

  private async brightStar(icon: GradeSettleInfo, from: number, to: number): Promise<void> {
    for (const slot of icon.slots.slice(from, to)) {
      playBeside(slot, 'star_bright');
      gameAudio.playSettleGradeStarUp();
      await this.wait(STAR_UP_SECONDS);
    }
  }

  /** Removes stars from the highest down. */
  private async ashStar(icon: GradeSettleInfo, from: number, to: number): Promise<void> {
    for (const slot of icon.slots.slice(Math.max(0, from), to).reverse()) {
      await this.wait(STAR_DOWN_SECONDS);
      gameAudio.playSettleGradeStarDown();
      playBeside(slot, 'star_ash');
    }
  }

  private ashTop(icon: GradeSettleInfo, count: number): Promise<void> {
    return this.ashStar(icon, icon.slots.length - count, icon.slots.length);
  }

  // ---- stars won

  private async rise(icon: GradeSettleInfo): Promise<void> {
    const { originGrade: grade, originSub: sub, originStar: stars, changeStar: gain } = this;
    const { length } = icon.slots;
    const left = stars + gain - length;
    if (isKing(grade) && rData.resultInfo.grade > grade) await this.crown(icon, gain, stars);
    else if (isKing(grade)) icon.kingChangeStar(gain, true);
    else if (left <= 0) await this.brightStar(icon, stars, stars + gain);
    else if (grade === LAST_PLAIN && sub === TOP_SUB) await this.crown(icon, left);
    else {
      await this.wait(CHANGE_SECONDS);
      await this.brightStar(icon, stars, length);
      const next = sub > TOP_SUB ? await this.nextSub(icon, sub - 1) : await this.nextGrade(icon, grade + 1);
      if (!next) return;
      await this.wait(CHANGE_SECONDS);
      await this.brightStar(next, 0, left);
    }
  }

  /** Raises the player to the next king grade. A player who already was a king keeps the `stars`. */
  private async crown(icon: GradeSettleInfo, left: number, stars = 0): Promise<void> {
    await this.brightStar(icon, this.originStar, icon.slots.length);
    const king = this.hiddenIcon(this.originGrade + 1, 0, stars);
    await this.wait(CHANGE_SECONDS);
    this.raise(icon, king);
    king?.kingChangeStar(left, true);
  }

  /** The old icon rises and shrinks, and the new one takes its place. */
  private raise(icon: GradeSettleInfo, next: GradeSettleInfo | null): void {
    play(icon, 'grade_up');
    tween(icon.node).to(LEAVE_SECONDS.up, { scale: 0 }).start();
    if (!next) return;
    next.node.active = true;
    play(next, 'grade_win_clip');
  }

  private async nextSub(icon: GradeSettleInfo, sub: number): Promise<GradeSettleInfo> {
    await this.wait(CHANGE_SECONDS);
    playBeside(icon.node, 'grade_sub_hide');
    icon.ashAllStar();
    icon.changeSubGrade(sub, this.originGrade);
    playBeside(icon.node, 'grade_sub_up');
    return icon;
  }

  private async nextGrade(icon: GradeSettleInfo, grade: number): Promise<GradeSettleInfo | null> {
    if (grade > LAST) return null;
    const next = this.hiddenIcon(grade, lowestSub(grade));
    await this.wait(CHANGE_SECONDS);
    this.raise(icon, next);
    icon.ashAllStar();
    return next;
  }

  // ---- stars lost

  private async sink(icon: GradeSettleInfo): Promise<void> {
    const { originGrade: grade, originSub: sub, originStar: stars } = this;
    const loss = Math.abs(this.changeStar);
    if (loss === 0) return;
    if (isKing(grade)) {
      await this.sinkKing(icon, loss);
      return;
    }
    await this.ashStar(icon, stars - loss, stars);
    if (stars >= loss) return;
    const next = sub < lowestSub(grade) ? await this.lastSub(icon, sub + 1) : await this.lastGrade(icon, grade - 1);
    if (!next) return;
    await this.wait(CHANGE_SECONDS);
    await this.ashTop(next, loss - stars);
  }

  private async sinkKing(icon: GradeSettleInfo, loss: number): Promise<void> {
    const count = icon.getKingStarCount();
    icon.kingChangeStar(Math.min(count, loss), false);
    if (rData.resultInfo.grade === this.originGrade) return;
    const next = await this.lastGrade(icon, this.originGrade - 1);
    if (next && !isKing(this.originGrade - 1)) await this.ashTop(next, loss - count);
  }

  private async lastSub(icon: GradeSettleInfo, sub: number): Promise<GradeSettleInfo> {
    await this.wait(CHANGE_SECONDS);
    playBeside(icon.node, 'grade_sub_hide');
    icon.brightAllStar();
    icon.changeSubGrade(sub, this.originGrade);
    playBeside(icon.node, 'grade_sub_down');
    return icon;
  }

  /** The old icon falls and fades, and the grade below appears with all its stars. */
  private async lastGrade(icon: GradeSettleInfo, grade: number): Promise<GradeSettleInfo | null> {
    if (grade < FIRST) return null;
    const next = this.hiddenIcon(grade, TOP_SUB, rData.resultInfo.star);
    if (!isKing(grade)) next?.brightAllStar();
    await this.wait(RELEGATION_SECONDS);
    play(icon, 'grade_down');
    tween(icon.node).to(LEAVE_SECONDS.down, { opacity: 0 }).start();
    if (!next) return null;
    next.node.active = true;
    play(next, 'grade_lose_clip');
    return next;
  }
}

function instantiateFirst(...prefabs: readonly (Prefab | undefined)[]): Node | null {
  const prefab = prefabs.find((one) => one);
  return prefab ? instantiate(prefab) : null;
}
