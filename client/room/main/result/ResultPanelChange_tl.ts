import {
  bind,
  bindAll,
  instantiate,
  Label,
  Node,
  type Prefab,
  ProgressBar,
  RichText,
  ScrollView,
  Sprite,
  SpriteFrame,
  stopTweens,
  tween,
} from '#engine';
import { today } from '#client/core/data/serverTime.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { INK } from '#client/kit/style.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { RoomAddTionPropInfoItem as PropSlot } from '../bottom/RoomAddTionPropInfoItem.ts';
import { hasSeen, noteSeen } from '../main/seenEnd.ts';
import { PromotedHall } from '../premoteHall/PromotedHall.ts';
import { rData } from '../tableinfo/RData.ts';
import { closeResult, goNext } from './nextGame.ts';
import {
  offerInvalidProp,
  claimReward,
  DrawStep,
  FIRST_LOOK,
  isUsedUp,
  LUCKY_DRAW_LABEL,
  markLuckyDraw,
  presentLuckyDraw,
  presentOffer,
  UNCOUNTED,
  WITH_AMOUNT,
} from './rewardVideo.ts';
import { SettleFrame, Title } from './SettleFrame.ts';
import { WinIconItem } from './title/WinIconItem.ts';

const VIDEO_SCENE = '结算_tl';
/** How long further taps are ignored. */
const GUARD_SECONDS = { next: 1, reward: 0.5 } as const;
const BUTTONS_Y = { usual: -280, aboveBanner: -185 } as const;
const COUNT_SECONDS = { up: 0.3, down: 0.8, rest: 0.5, bar: 0.5 } as const;
const FADE_SECONDS = 0.3;
/** The smallest part of the bar whose end glows. */
const MIN_GLOW = 0.1;
/** Bonus cards, which come first in the strip. */
const CARDS = [10, 11, 12, 19];
const NO_DIAMONDS = 1;
const GUIDES = {
  PowerResultWin: '当您本轮总分达到您所在头衔相对应的目标分数时,则印记加一颗。',
  PowerResultLose: '当您的体力扣光时,则印记减一颗。',
} as const;

type Result = Message<'energy', 'S2C_EY_ENDGAME_INFO'>;

/** Result panel after a hand of the stamina challenge: how the round stands, and the ways to go on. */
export class ResultPanelChange_tl extends SettleFrame {
  @bind(Node) fade_node!: Node;
  @bind(Node) win_settle_node!: Node;
  @bind(Node) lose_settle_node!: Node;
  @bind(Label) label_round!: Label;
  @bind(Label) label_total!: Label;
  @bind(Label) label_left!: Label;
  @bind(Node) label_left_tip!: Node;
  @bind(ProgressBar) scoreProgress!: ProgressBar;
  @bind(Node) nd_glow!: Node;
  @bind(Node) icon_role!: Node;
  @bind(Node) node_sign!: Node;
  @bind(Node) winTips!: Node;
  @bind(ScrollView) node_winIconScroll!: ScrollView;
  @bind(Node) lab_noBonus!: Node;
  @bind(Node) node_loss!: Node;
  @bindAll(Node, 'node_heart') heart_arr!: Node[];
  @bind(RichText) label_lose_count!: RichText;
  @bind(Node) btn_box!: Node;
  @bind(Node) btn_nextgame!: Node;
  @bind(Node) goBack_node!: Node;
  @bind(Node) btn_revive!: Node;
  @bind(Node) btn_func!: Node;
  @bind(Node) node_guide!: Node;
  @bind(Node) btn_know!: Node;
  @bind(PropSlot) btn_cardReord!: PropSlot;
  @bind(PropSlot) btn_lookPoker!: PropSlot;
  @bind(PropSlot) btn_superDouble!: PropSlot;
  @bind(PropSlot) btn_propdouble!: PropSlot;
  winIconItem: Prefab | null = null;
  /** A full and an empty heart. */
  heartSp_arr: SpriteFrame[] = [];
  /** Backgrounds for landlord and peasant. */
  role_bg: SpriteFrame[] = [];

  protected override readonly titleSize = 1.3;
  private isLeaving = false;
  /** True while the payment for a heart is under way. */
  private isReviving = false;
  private readonly _obj = { score: 0 };
  private dateDot: number | null = null;
  /** Dialog on how to advance faster. The guide waits until it has closed. */
  private advice: UILayer | null = null;

  private get result(): ReadOnly<Result> {
    return rData.energyResultInfo!;
  }
  /** Total score of the round, and the score that earns the imprint. */
  private get scores(): [total: number, target: number] {
    const [, total = 0, target = 0] = this.result.endScoreInfo;
    return [total, target];
  }
  private get isWon(): boolean {
    const [total, target] = this.scores;
    return total >= target;
  }
  private get isLost(): boolean {
    return !this.result.isWin && this.result.eyInfo.leftEy === 0;
  }

  override onLoad(): void {
    super.onLoad();
    for (const part of [this.btn_box, this.top_area, this.node_loss, this.node_guide]) part.active = false;
    const { retainer } = this;
    retainer.on('S2C_EY_EASTER_RESULT', this.onRevived, this);
    retainer.on('S2C_END_TITLE_INFO', () => this.showTitleChange(), this);
    retainer.on('RESULT_TITLE_HIDE', closeResult, this);
    retainer.on('S2C_GET_PROP', this.onGetProp, this);
    const { node: strip } = this.node_winIconScroll;
    strip.on('scroll-began', () => events.emit('BEGAN_SCROLL'), this);
    strip.on('scroll-ended', () => events.emit('END_SCROLL'), this);
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_nextgame, () => this.onGoNext()],
      [this.goBack_node, () => this.guarded(GUARD_SECONDS.next, () => void rData.quitRoomFormQuitType(0))],
      [this.btn_revive, () => this.onClickRevive()],
      [this.btn_func, () => this.guarded(GUARD_SECONDS.reward, () => claimReward(this, VIDEO_SCENE, this.dateDot))],
      [this.node_guide, () => (this.node_guide.active = false)],
      [this.btn_know, () => (this.node_guide.active = false)],
    ];
    for (const [node, action] of taps) onTap(node, action, this);
    this.btn_cardReord.runInit('count_cardRecord');
    this.btn_lookPoker.runInit('count_firstlook');
    this.btn_superDouble.runInit('count_supermulitiple');
    this.btn_propdouble.runInit('count_propdouble');
    const isTaken = rData.isGetRewardInPower || hasSeen('look');
    const isHidden = SwitchControl.isNewApp || SwitchControl.hideAllAdvert || isTaken;
    this.btn_func.active = !isHidden;
    if (!isHidden) BiReportMgr.reportVideo(VIDEO_SCENE, 1);
  }

  override start(): void {
    super.start();
    this.spread([this.win_settle_node, this.lose_settle_node], this.node_guide);
    const isWin = this.result.isWin === 1;
    this.bindFade(this.fade_node);
    gameAudio.settleAudio.stopAllSound();
    if (isWin) gameAudio.playSettleGradeWin();
    else gameAudio.playSettleGradeLose();
    this.setTitle(isWin ? Title.win : Title.lose);
    this.applyPaper(isWin);
    this.fillScore();
    this.fillReward();
    this.banner.show();
    this.enter(isWin ? this.win_settle_node : this.lose_settle_node, isWin);
  }

  override fitBanner(shown: boolean): void {
    super.fitBanner(shown);
    this.btn_box.y = this.adpateArea.y > 0 ? BUTTONS_Y.aboveBanner : BUTTONS_Y.usual;
  }

  // ---- the score

  private fillScore(): void {
    const [score = 0] = this.result.endScoreInfo;
    const [total, target] = this.scores;
    const before = this.result.isWin ? total - score : total;
    this.label_round.string = this.result.isWin ? '0' : String(score);
    this.label_total.string = String(total);
    this.label_left.string = this.isWon ? '恭喜升印成功!' : String(target - total);
    this.label_left.node.color = this.isWon ? INK.gain : INK.loss;
    this.label_left_tip.active = !this.isWon;
    this.showProgress(ratio(before, target));
    NodeTool.setSpriteFrame(this.icon_role, this.role_bg[this.result.isDz ? 0 : 1]!);
    const isWin = this.result.isWin === 1;
    const hasBonus = this.result.addInfos.length > 0;
    this.winTips.active = isWin;
    this.node_winIconScroll.node.active = isWin && hasBonus;
    this.lab_noBonus.active = isWin && !hasBonus;
  }

  /** Sets the bar. Its end glows once there is enough to see. */
  private showProgress(progress: number): void {
    this.scoreProgress.progress = progress;
    const { width } = this.scoreProgress.node;
    this.nd_glow.x = (progress - 0.5) * width;
    this.nd_glow.active = progress >= MIN_GLOW;
  }

  protected override onTitleStands(): void {
    tween(this.icon_role).to(FADE_SECONDS, { opacity: 255 }).start();
    const [score = 0] = this.result.endScoreInfo;
    const { isWin } = this.result;
    this._obj.score = isWin ? 0 : score;
    const count = tween(this._obj).to(
      isWin ? COUNT_SECONDS.up : score === 0 ? 0 : COUNT_SECONDS.down,
      { score: isWin ? score : 0 },
      { onUpdate: ({ score: shown }) => (this.label_round.string = String(Math.ceil(shown))) },
    );
    count
      .delay(score === 0 && !isWin ? 0 : COUNT_SECONDS.rest)
      .call(() => (isWin ? this.growBar() : this.thelastShow()))
      .start();
    this.notify();
  }

  private growBar(): void {
    const [total, target] = this.scores;
    const bar = { progress: this.scoreProgress.progress };
    tween(bar)
      .to(
        COUNT_SECONDS.bar,
        { progress: ratio(total, target) },
        { onUpdate: ({ progress }) => this.showProgress(progress) },
      )
      .call(() => {
        if (this.isWon) this.stamp();
        this.thelastShow();
      })
      .start();
  }

  /** Animates the imprint that was won. */
  private stamp(): void {
    const sign = this.node_sign;
    const { scale } = sign;
    tween(sign)
      .to(0.15, { scale: 2 * scale }, { easing: 'quadOut' })
      .to(0.3, { scale: 1.25 * scale }, { easing: 'backOut' })
      .start();
    sign.opacity = 255;
  }

  private thelastShow(): void {
    for (const part of [this.btn_box, this.top_area, this.lookdesktop]) part.active = true;
    this.setButtons();
    if (this.result.isWin) this.setWinIconLayout();
    else this.showHearts();
    this.scheduleOnce(() => this.guide(), FADE_SECONDS);
  }

  /** Fills the strip of bonuses, cards first. */
  private setWinIconLayout(): void {
    const { addInfos } = this.result;
    const { content, view } = this.node_winIconScroll;
    const isCard = ({ type }: Result['addInfos'][number]): boolean => CARDS.includes(type);
    const inOrder = [...addInfos.filter(isCard), ...addInfos.filter((info) => !isCard(info))];
    inOrder.forEach(({ type, val, time, value }, index) => {
      const icon = instantiate(this.winIconItem!);
      content.addChild(icon);
      const view = icon.getComponent(WinIconItem)!;
      view.setIndex(index);
      view.initData({ type, percentage: val, time, value, isEy: true });
    });
    content.layout!.updateLayout();
    view.width = Math.min(view.width, content.width); // centres the icons when there are only a few
  }

  private showHearts(): void {
    this.node_loss.active = true;
    const { eyInfo, isConsumeEy } = this.result;
    const [full, empty] = this.heartSp_arr;
    this.heart_arr.forEach((heart, index) => {
      const breaks = index === eyInfo.leftEy && isConsumeEy === 1;
      NodeTool.setSpriteFrame(heart, index < eyInfo.leftEy || breaks ? full! : empty!);
      if (breaks) this.breakHeart(heart);
    });
    this.writeLosses();
  }

  private breakHeart(heart: Node): void {
    tween(heart)
      .to(0.12, { scale: 1.35 })
      .to(0.08, { angle: 14 })
      .to(0.08, { angle: -14 })
      .to(0.08, { angle: 0 })
      .call(() => NodeTool.setSpriteFrame(heart, this.heartSp_arr[1]!))
      .to(0.15, { scale: 1 })
      .start();
  }

  private writeLosses(): void {
    const [losses = 0, limit = 0] = this.result.eyInfo.gameCount;
    this.label_lose_count.node.active = this.isLost || limit > 1;
    this.label_lose_count.string = this.isLost
      ? '<color=#e4573f>爱心用完，本轮结束</c>'
      : `<color=#3767c9>再输</c><color=#e4573f> ${limit - losses}局 </c><color=#3767c9>扣体力</c>`;
  }

  /** Explains each kind of result once per device. */
  private guide(): void {
    const key = this.result.isWin ? 'PowerResultWin' : 'PowerResultLose';
    if (storage.get(key)) return;
    if (this.advice?.isValid) {
      ui.whenClosed(this.advice, () => this.isValid && this.guide());
      return;
    }
    storage.set(key, 1);
    this.node_guide.active = true;
    this.node_guide.getComponentInChildren(Label)!.string = GUIDES[key];
  }

  private notify(): void {
    if (this.result.UseEyProtectProp) {
      const btnData = { sureActive: 1, canelActive: 0, sureBtnX: 0 } as const;
      tipsUI.show({ txt: '您的体力保护卡已自动生效，您的体力受到保护', needSureClose: true, btnData });
      return;
    }
    if (this.isLost && storage.get('upPoints') !== today()) {
      storage.set('upPoints', today());
      void ui.waitsOpen(apc.upPointsDialog).then((dialog) => (this.advice = dialog));
      return;
    }
    offerInvalidProp();
  }

  // ---- the next hand, or the end of the round

  private setButtons(): void {
    const [used = 0, allowed = 0, price = 0] = this.result.eyInfo.useEaster;
    const isOver = rData.isRoundOver;
    NodeTool.setLabelForChild(this.btn_nextgame, isOver ? '结束本轮' : '继续游戏');
    this.goBack_node.active = !isOver;
    this.btn_revive.active = this.isLost && used < allowed;
    NodeTool.setLabel(this.btn_revive.find('price'), `x${price}`);
  }

  private onGoNext(): void {
    // Going on would end the round, and the heart would be lost.
    if (this.isReviving) return;
    stopTweens(this._obj);
    if (this.isLost) void socketSend.requestGiveUpChallenge();
    else if (this.isWon) this.showTitleChange();
    else this.guarded(GUARD_SECONDS.next, () => goNext());
  }

  private showTitleChange(): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    this.scheduleOnce(() => (this.isLeaving = false), GUARD_SECONDS.next);
    this.banner.hide();
    gameAudio.stopWinLoseAudio();
    void ui.waitsOpen(PromotedHall);
  }

  private onClickRevive(): void {
    // The heart is already flying to its place.
    if (!this.isLost) return;
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力赛结算复活'] });
    tipsUI.ask(`是否花费${this.result.eyInfo.useEaster[2]}钻石购买复活?`, () => this.revive());
  }

  private async revive(): Promise<void> {
    this.isReviving = true;
    await socketSend.requestBuyRevive();
    this.isReviving = false;
  }

  private onRevived({ errCode }: Message<'energy', 'S2C_EY_EASTER_RESULT'>): void {
    if (errCode === NO_DIAMONDS) askForDiamonds();
    if (errCode !== 0) return;
    Object.assign(this.result.eyInfo, ModData.eyInfo, { leftEy: 1 });
    this.setButtons();
    this.writeLosses();
    this.popRevive();
    this.flyHeart(this.heart_arr[0]!);
  }

  private popRevive(): void {
    const button = this.btn_revive;
    button.active = true;
    tween(button)
      .to(0.1, { scale: 1.3 })
      .to(0.15, { scale: 0, opacity: 0 })
      .call(() => Object.assign(button, { active: false, scale: 1, opacity: 255 }))
      .start();
  }

  /** Animates the heart from the button that paid for it to its place. */
  private flyHeart(heart: Node): void {
    const flying = new Node('revive_Tili');
    flying.addComponent(Sprite).spriteFrame = this.heartSp_arr[0]!;
    this.box.addChild(flying);
    const [from, to] = [this.btn_revive, heart].map((node) => this.box.toLocal(node.toWorld()));
    flying.setPosition(from!.x, from!.y);
    flying.scale = 0;
    tween(flying)
      .delay(0.2)
      .to(0.25, { scale: 1.2 }, { easing: 'backOut' })
      .to(0.35, { ...to!, scale: heart.scale }, { easing: 'quadIn' })
      .call(() => {
        flying.destroy();
        this.fillHeart(heart);
      })
      .start();
  }

  private fillHeart(heart: Node): void {
    NodeTool.setSpriteFrame(heart, this.heartSp_arr[0]!);
    heart.scale = 0;
    tween(heart).to(0.5, { scale: 1.5 }, { easing: 'backOut' }).to(0.2, { scale: 1 }).start();
  }

  // ---- the reward after a video

  private fillReward(): void {
    const draw = presentLuckyDraw();
    if (draw !== null) {
      this.setOffer(LUCKY_DRAW_LABEL, draw);
      this._rewardBubbleShow(3, 4);
    } else if (isUsedUp()) toast.show('今日次数已用完');
    else this.offerProp();
  }

  private offerProp(): void {
    const { offer, words } = presentOffer();
    this.setOffer(offer.rwStr, words);
    this.dateDot = offer.dateDot;
    if (offer.exposDot) void Dot.pickDot(DotData.dotName[offer.exposDot as DotName]);
    const { propType } = rData.resultInfo;
    if (propType === FIRST_LOOK && rData.lookCardCount < UNCOUNTED) this._rewardBubbleShow(0, 5);
    else if (WITH_AMOUNT.includes(propType)) this._rewardBubbleShow(3, 4);
  }

  private setOffer(name: string, words: string): void {
    this.label_reward.string = name;
    this.label_reward_descibe.string = words.replace('\n', '');
  }

  private onGetProp({ type }: Message<'common', 'S2C_GET_PROP'>): void {
    this.cancelRewardBubble();
    this.bubble.active = false;
    if (type === FIRST_LOOK) {
      noteSeen('look');
      this.btn_func.active = false;
      return;
    }
    markLuckyDraw(DrawStep.Got);
    toast.show('领取成功');
    this.fillReward();
  }
}

const ratio = (score: number, target: number): number => (target > 0 ? Math.max(0, Math.min(1, score / target)) : 0);
