import { bind, Label, Node, ProgressBar, ScrollView, Skeleton, type SpriteFrame, tween } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { getPosXByLevel, getScaleByLevel, matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HandReward } from '#protocol/numbers.ts';
import { noteSeen } from '../../main/seenEnd.ts';
import { rData } from '../../tableinfo/RData.ts';
import type { ResultScoreInfo } from '../../tableinfo/TitleScoreInfo.ts';
import '../resultEvents.ts';
import { fillLossDetails, fillWinDetails } from './scoreDetails.ts';
import { type Bonus, WinIconItem } from './WinIconItem.ts';

type Standing = ResultScoreInfo['curLevelInfo'];

/** Lengths in units, times in seconds. */
const ANIMATION_CONFIG = {
  /** Part of the bar that fills in each frame. */
  PROGRESS_STEP: 0.01,
  ENTRANCE_OFFSET: -405,
  BOUNCE_OFFSET: 5,
  ENTRANCE_DURATION: 0.15,
  BOUNCE_DURATION: 0.1,
  TOP_DELAY: 0,
  CENTER_DELAY: 0.1,
  BOTTOM_DELAY: 0.2,
  TIPS_FADE_DELAY: 2.3,
  TIPS_FADE_DURATION: 0.2,
  BRAND_MOVE_DURATION: 0.2,
} as const;
const POSITION_CONFIG = { BRAND_X: -146, BRAND_Y: -95.6, NAME_HIDE_Y: 1000 } as const;
const BY_VIDEO = 1;
/** The bar fills up and starts again once at most. */
const ANI_COUNT_LIMIT = 2;
const BRAND_TYPE = { MULTIPLE: 5, CONTINUOUS_WIN: 6, SPRING: 7 } as const;
const BONUS_CARDS = [10, 11, 12, 19];
const TOP_TITLE = 39;
/** Background of the upgrade animation, by stage of the title. */
const TITLE_LEVEL_BG: Readonly<Record<number, number>> = { 0: 1, 1: 2, 4: 3, 6: 4, 7: 5, 8: 6 };

const ratioOf = ({ score, needScore }: Standing): number =>
  needScore > 0 ? Math.min(1, Math.max(0, score / needScore)) : rData.resultScoreInfo.levelFull ? 1 : 0;

/** Shows what a classic hand did to the player's title, from the standing before it to the one after. */
export class ResultTitleScore extends XComponent {
  @bind(Node) node_top!: Node;
  @bind(Node) node_center!: Node;
  @bind(Node) node_bottom!: Node;
  @bind(Node) node_name!: Node;
  @bind(Skeleton) sp_title!: Skeleton;
  @bind(Skeleton) sp_star!: Skeleton;
  /** Only provides pictures for the upgrade animation. */
  @bind(Skeleton) sp_change!: Skeleton;
  @bind(Label) lab_winBrand!: Label;
  @bind(Label) lab_loseBrand!: Label;
  /** Where a won imprint lands. */
  @bind(Node) brand!: Node;
  @bind(Label) lab_winSocre!: Label;
  @bind(Label) lab_loseSocre!: Label;
  @bind(Label) lab_change!: Label;
  @bind(ProgressBar) node_progress!: ProgressBar;
  @bind(Node) node_cur_score!: Node;
  @bind(Node) node_need_score!: Node;
  @bind(Node) btn_details!: Node;
  @bind(Node) node_details!: Node;
  @bind(Node) node_details_lose!: Node;
  @bind(Node) node_detailsLayout!: Node;
  @bind(Node) node_detailsLayout_lose!: Node;
  @bind(Node) node_winTip!: Node;
  @bind(Node) winTips!: Node;
  @bind(ScrollView, 'winIconScroll') node_winIconScroll!: ScrollView;
  @bind(List) winIconScroll!: List;
  /** Shows when the strip has no bonus. */
  @bind(Node) lab_noBonus!: Node;
  @bind(Node) node_failTip!: Node;
  @bind(Skeleton) sp_brand!: Skeleton;
  @bind(Node) node_winBrand!: Node;
  @bind(Node) node_energy!: Node;
  @bind(Node) btn_goPower!: Node;
  @bind(Node) btn_backScore!: Node;
  /** Groove and bar after a win, then after a loss. */
  imageList: SpriteFrame[] = [];
  // Each list: after a win, then after a loss.
  curScoreBgList: SpriteFrame[] = [];
  needScoreBgList: SpriteFrame[] = [];
  dealBtnBg: SpriteFrame[] = [];
  lineList: SpriteFrame[] = [];
  energyBg: SpriteFrame[] = [];

  /** Bonuses in the order of the strip. */
  addTionsArr: Bonus[] = [];
  private _isWin = true;
  private _changeImprint = 0;
  private _extraImprint = 0;
  private _beforPro = 0;
  private _curPro = 0;
  private _aniCount = 0;
  private _needScore = 0;
  private target!: Standing;
  /** The title whose pictures were requested last. */
  private shownLevel = -1;
  private isFilled = false;

  override onLoad(): void {
    super.onLoad();
    this.bindParts();
    this.btn_backScore.active = this.node_details.active = this.node_details_lose.active = false;
    this.node_energy.active = this.isChallengeOpen;
    if (this.isChallengeOpen) this.showChallengeTip();
    this.takeResult();
    this.fill();
    this.isFilled = true;
  }

  private bindParts(): void {
    this.sp_title.setCompleteListener(() => this.shine());
    this.sp_brand.setEventListener((name) => name === 'move' && this.landImprint());
    this.sp_brand.setCompleteListener(({ name }) => name === 'yinji_win' && this.endImprint());
    const { node } = this.node_winIconScroll;
    node.on('scroll-began', () => events.emit('BEGAN_SCROLL'), this);
    node.on('scroll-ended', () => events.emit('END_SCROLL'), this);
    onTap(this.btn_details, this.toggleDetails, this);
    onTap(this.btn_goPower, this.goPower, this);
  }

  // ---- the stamina challenge takes the place of the block

  private get isChallengeOpen(): boolean {
    return rData.resultInfo.isEyChallengeing && SwitchControl.powerShow === 1;
  }

  private get areas(): [top: Node, center: Node, bottom: Node] {
    return [this.node_top, this.node_center, this.node_bottom];
  }

  private showChallengeTip(): void {
    for (const area of this.areas) area.active = false;
    NodeTool.setSpriteFrame(this.node_energy.getChildByName('tips_bg'), this.energyBg[rData.resultInfo.isWin ? 0 : 1]!);
  }

  private goPower(): void {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['经典结算前往体力赛'] });
    events.emit('CLICK_GO_POWER');
  }

  // ---- the standings

  private takeResult(): void {
    const { changeImprint, isWin, beforeLevelInfo } = rData.resultScoreInfo;
    this._aniCount = 0;
    this._changeImprint = changeImprint;
    this._isWin = isWin;
    this._beforPro = ratioOf(beforeLevelInfo);
    this._needScore = beforeLevelInfo.needScore;
  }

  private fill(): void {
    const { isWin, beforeLevelInfo, curLevelInfo, changeScore } = rData.resultScoreInfo;
    const sign = isWin ? '+' : '-';
    this.lab_change.string = changeScore === 0 ? '0' : sign + changeScore;
    fillWinDetails(this.node_detailsLayout);
    fillLossDetails(this.node_detailsLayout_lose);
    this.showStanding(beforeLevelInfo);
    this.fillBonuses();
    for (const layout of ['layout_win', 'layout_lose']) {
      NodeTool.setActivity(this.node_need_score.getChildByName(layout), (layout === 'layout_win') === isWin);
    }
    this.showNeed(curLevelInfo.needScore - curLevelInfo.score);
    this.setWinOrLoseUi({ isWin: rData.resultInfo.isKeepWin || isWin, needChangeBackScore: true });
  }

  private showNeed(score: number): void {
    for (const layout of this.node_need_score.children) {
      NodeTool.setLabel(layout.getChildByName('lab_needscore'), Math.max(0, score));
    }
  }

  /** After a saved streak the labels of a win show, so both pairs are kept up to date. */
  private showScore(score: number, need: number): void {
    const text = `${Math.min(need, Math.max(0, score))}/${need}`;
    this.lab_winSocre.string = this.lab_loseSocre.string = text;
  }

  private showImprints({ imprint, needImprint }: Standing): void {
    this.lab_winBrand.string = this.lab_loseBrand.string = `${imprint}/${needImprint}`;
  }

  private showStanding(standing: Standing): void {
    void this.showTitle(standing.level);
    this.showImprints(standing);
    this.node_progress.progress = ratioOf(standing);
    this.showScore(standing.score, standing.needScore);
  }

  private async showTitle(level: number): Promise<void> {
    if (this.shownLevel === level) return;
    this.shownLevel = level;
    const [name, stage] = await Promise.all([
      level > 0 ? ModLoadAsset.getTitleName(level, this.retainer) : null,
      ModLoadAsset.getTitleStage(matchTitleLevelBg(level), this.retainer),
    ]);
    if (!this.isValid || this.shownLevel !== level) return;
    if (name) NodeTool.setSpriteFrame(this.node_name, name);
    if (stage) NodeTool.setSpriteFrame(this.node_name.parent, stage);
    this.node_name.x = getPosXByLevel(level);
    this.node_name.scale = getScaleByLevel(level);
  }

  /** A saved streak has the look of a win. */
  setWinOrLoseUi({ isWin, needChangeBackScore }: { isWin: boolean; needChangeBackScore: boolean }): void {
    this.lab_winSocre.node.active = this.lab_winBrand.node.active = isWin;
    this.lab_loseSocre.node.active = this.lab_loseBrand.node.active = !isWin;
    const look = isWin || rData.resultInfo.isKeepWin ? 0 : 1;
    NodeTool.setSpriteFrame(this.node_cur_score.getChildByName('bg'), this.curScoreBgList[look]!);
    NodeTool.setSpriteFrame(this.node_need_score.getChildByName('bg'), this.needScoreBgList[look]!);
    NodeTool.setSpriteFrame(this.node_progress.node, this.imageList[2 * look]!);
    NodeTool.setSpriteFrame(this.node_progress.node.getChildByName('bar'), this.imageList[2 * look + 1]!);
    NodeTool.setSpriteFrame(this.btn_details, this.dealBtnBg[look]!);
    if (look === 1 && needChangeBackScore) {
      const text = `看视频返还${rData.resultScoreInfo.changeScore}分`;
      NodeTool.setLabel(this.btn_backScore.getChildByName('back_score'), text);
    }
  }

  // ---- bonuses

  private fillBonuses(): void {
    const { isWin, bonusInfo, isProtcet, protName, curLevelInfo } = rData.resultScoreInfo;
    const isCard = ({ type }: Bonus): boolean => BONUS_CARDS.includes(type);
    this.addTionsArr = [...bonusInfo.filter(isCard).reverse(), ...bonusInfo.filter((bonus) => !isCard(bonus))];
    this.winIconScroll.numItems = this.addTionsArr.length;
    this.lab_noBonus.active = isWin && this.addTionsArr.length === 0;
    this.node_winTip.active = isWin || this.addTionsArr.length > 0;
    NodeTool.setLabel(this.winTips.getChildByName('label'), isWin ? '得分加成' : '道具生效');
    for (const line of ['line_1', 'line_2']) {
      NodeTool.setSpriteFrame(this.winTips.getChildByName(line), this.lineList[isWin ? 0 : 1]!);
    }
    this.node_failTip.active = !isWin;
    const project = this.node_failTip.getChildByName('node_project');
    NodeTool.setActivity(project, isProtcet === 1);
    const text = curLevelInfo.level < TOP_TITLE ? `【${protName}】以下不会掉级` : '【斗神】不会掉级';
    NodeTool.setLabel(project?.getChildByName('lab'), text);
  }

  winIconRender(item: Node, index: number): void {
    const icon = item.getComponent(WinIconItem);
    icon?.setIndex(index);
    icon?.initData(this.addTionsArr[index]!);
  }

  private toggleDetails(): void {
    const details = rData.resultScoreInfo.isWin ? this.node_details : this.node_details_lose;
    details.active = !details.active;
  }

  // ---- entrance

  play(): void {
    this.node.active = true;
    this.node.opacity = 255;
    if (this.isChallengeOpen) return;
    const { TOP_DELAY, CENTER_DELAY, BOTTOM_DELAY, ENTRANCE_OFFSET } = ANIMATION_CONFIG;
    const delays = [TOP_DELAY, CENTER_DELAY, BOTTOM_DELAY];
    this.areas.forEach((area, i) => {
      const { x } = area;
      area.x = x + ENTRANCE_OFFSET;
      if (i > 0) area.active = false;
      this.slideIn(area, x, delays[i]!, i === 2 ? () => this.onEntered() : undefined);
    });
  }

  private slideIn(area: Node, x: number, delay: number, done?: () => void): void {
    const { BOUNCE_OFFSET, ENTRANCE_DURATION, BOUNCE_DURATION } = ANIMATION_CONFIG;
    // Fades in at the end of the movement, since the part passes over the lines beside the panel.
    area.opacity = 0;
    tween(area)
      .delay(delay + 0.7 * ENTRANCE_DURATION)
      .to(0.3 * ENTRANCE_DURATION, { opacity: 255 })
      .start();
    tween(area)
      .delay(delay)
      .set({ active: true })
      .to(ENTRANCE_DURATION, { x: x + BOUNCE_OFFSET })
      .to(BOUNCE_DURATION, { x })
      .call(() => done?.())
      .start();
  }

  private onEntered(): void {
    const { TIPS_FADE_DELAY, TIPS_FADE_DURATION } = ANIMATION_CONFIG;
    const tips = this.node_cur_score.getChildByName('Tips_bg');
    if (tips) {
      NodeTool.setLabel(tips.getChildByName('lab'), rData.resultScoreInfo.isWin ? '本局获得' : '本局详情');
      Object.assign(tips, { active: true, opacity: 255 });
      tween(tips).delay(TIPS_FADE_DELAY).to(TIPS_FADE_DURATION, { opacity: 0 }).start();
    }
    if (rData.resultScoreInfo.takeRecall()) this.runBack();
    else this.run();
  }

  // ---- the bar

  private run(onStart?: () => void): void {
    const { levelFull, curLevelInfo, bonusInfo } = rData.resultScoreInfo;
    if (levelFull) toast.show('您段位以达到最高级！');
    this.target = curLevelInfo;
    if (this._isWin) {
      const extras = bonusInfo.filter(({ type }) => Object.values<number>(BRAND_TYPE).includes(type));
      this._extraImprint = extras.reduce((sum, { percentage }) => sum + percentage, 0);
      this._changeImprint -= this._extraImprint;
    }
    const end = this._isWin ? 1 : 0;
    this._curPro = this._changeImprint > 0 ? end : ratioOf(curLevelInfo);
    this._aniCount++;
    onStart?.();
    this.unschedule(this._callBackWin);
    this.unschedule(this._callBackLose);
    this.schedule(this._isWin ? this._callBackWin : this._callBackLose, 0);
  }

  /** Animates from the loss back to the returned score. */
  private runBack(): void {
    this._isWin = !this._isWin;
    this.run(() => rData.resultScoreInfo.overRideScore());
  }

  private get mayWrap(): boolean {
    return this._changeImprint > 0 && this._aniCount < ANI_COUNT_LIMIT;
  }

  private wrap(from: number): void {
    this._curPro = ratioOf(this.target);
    this._beforPro = from;
    this._needScore = this.target.needScore;
    this._aniCount++;
  }

  private showRunning(): void {
    this.node_progress.progress = this._beforPro;
    this.showScore(Math.floor(this._needScore * this._beforPro), this._needScore);
  }

  private readonly _callBackWin = (): void => {
    this._beforPro += ANIMATION_CONFIG.PROGRESS_STEP;
    if (this._beforPro < this._curPro) {
      this.showRunning();
      return;
    }
    if (this._beforPro >= 1 && this.mayWrap) {
      this.wrap(0);
      this.flyImprint();
      return;
    }
    this.unschedule(this._callBackWin);
    this.showScore(this.target.score, this.target.needScore);
    this.node_progress.progress = this._curPro;
    this.offerTitleReward();
    if (this._extraImprint > 0 && this._changeImprint < 1) this.flyImprint();
    else this.showStanding(this.target);
  };

  private readonly _callBackLose = (): void => {
    this._beforPro -= ANIMATION_CONFIG.PROGRESS_STEP;
    if (this._beforPro > this._curPro) {
      this.showRunning();
      return;
    }
    const isProtected = rData.resultScoreInfo.isProtcet === 1;
    if (this._beforPro < 0 && !isProtected && this.mayWrap) {
      this.wrap(1);
      return;
    }
    this.unschedule(this._callBackLose);
    this.showStanding(this.target);
    if (!isProtected) return;
    const { node } = this.sp_brand;
    const { x, y } = node.parent!.toLocal(this.node_winBrand.toWorld());
    node.setPosition(x, y);
    this.node_winBrand.active = false;
    node.active = true;
    this.sp_brand.setAnimation(1, 'yinji_baohu');
  };

  // ---- a won imprint, a new title

  private get isRaised(): boolean {
    return this.target.level > rData.resultScoreInfo.beforeLevelInfo.level;
  }

  private offerTitleReward(): void {
    rData.titleReward.showReward(this.isRaised, () => noteSeen('prizes'));
  }

  private flyImprint(): void {
    const { node } = this.sp_brand;
    node.active = true;
    node.setPosition(POSITION_CONFIG.BRAND_X, POSITION_CONFIG.BRAND_Y);
    this.sp_brand.setAnimation(1, 'yinji_move');
    void this.showTitle(this.target.level);
    if (this.isRaised) this.upgrade();
  }

  private landImprint(): void {
    const { node } = this.sp_brand;
    const { x, y } = node.parent!.toLocal(this.brand.toWorld());
    tween(node)
      .to(ANIMATION_CONFIG.BRAND_MOVE_DURATION, { x, y })
      .call(() => {
        this.sp_brand.setAnimation(1, 'yinji_win');
        // The bar may still be moving.
        this.showImprints(this.target);
      })
      .start();
  }

  private endImprint(): void {
    this.sp_brand.node.active = false;
    this.offerTitleReward();
  }

  /** Animates the change from the old title to the new one. */
  private upgrade(): void {
    const { sp_title: figure, node_name } = this;
    const before = rData.resultScoreInfo.beforeLevelInfo.level;
    const { level } = this.target;
    figure.node.active = true;
    const { x, y } = node_name.parent!;
    figure.node.setPosition(x, y);
    const lent = this.sp_change.data?.attachments;
    const dress = (slot: string, from: string, name: string): void => {
      const picture = lent?.[from]?.[name];
      if (picture) figure.setAttachment(slot, picture);
    };
    const background = (of: number): string => `txbg_0${TITLE_LEVEL_BG[matchTitleLevelBg(of)] ?? 1}`;
    const text = (of: number): string => `touxian_${String(of).padStart(2, '0')}`;
    dress('txbg_now', 'txbg', background(level));
    dress('txbg_03', 'txbg', background(before));
    dress('tx_text_now', 'touxian', text(level));
    dress('tx_text_past', 'touxian', text(before));
    figure.setAnimation(0, 'touxian_upgrade');
    node_name.parent!.y = POSITION_CONFIG.NAME_HIDE_Y;
  }

  private shine(): void {
    const { node } = this.sp_star;
    node.active = true;
    node.setPosition(this.sp_title.node.x, this.sp_title.node.y);
    this.sp_star.setAnimation(1, 'touxian_starloop', true);
  }

  // ---- lost score, bought back

  async getBackScore(): Promise<void> {
    void Dot.pickDot(DotData.dotName.backTitleScore_finishTv);
    const score = await ask(this, socketSend.getAddReward(rData.gametype, HandReward.LostTitle, BY_VIDEO, true));
    if (score?.type !== HandReward.LostTitle) return;
    rData.resultScoreInfo.takeBack();
    // Otherwise `onLoad` has not run yet, and shows the score itself.
    if (this.isFilled) this.showBackScore();
  }

  /** Animates the returned score back into the bar. */
  showBackScore(): void {
    const { resultScoreInfo } = rData;
    resultScoreInfo.takeRecall();
    this.takeResult();
    this.runBack();
    this.btn_backScore.active = false;
    this.showNeed(resultScoreInfo.seeObj.seeNeedScore - resultScoreInfo.seeObj.seeScore);
  }
}
