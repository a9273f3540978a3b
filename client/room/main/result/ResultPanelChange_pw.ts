import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { HandReward, isResultOffer } from '#protocol/numbers.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { GradePanel } from '../grade_settle/GradePanel.ts';
import { rData } from '../tableinfo/RData.ts';
import { goNext } from './nextGame.ts';
import { claimReward, FIRST_LOOK, isUsedUp, presentOffer, UNCOUNTED, WITH_AMOUNT } from './rewardVideo.ts';
import { Title } from './SettleFrame.ts';

const VIDEO_SCENE = '结算_pw';
const NEXT_ALONE_X = 215;
const BUTTONS_Y = { usual: -280, aboveBanner: -171 } as const;
/** How long further taps are ignored. */
const GUARD_SECONDS = { next: 1, reward: 0.5 } as const;

/** Result panel after a ranked hand. */
export class ResultPanelChange_pw extends GradePanel {
  @bind(Node) btn_nextgame!: Node;
  @bind(Node) btn_func!: Node;
  @bind(Node) win_settle_node!: Node;
  @bind(Node) lose_settle_node!: Node;
  @bind(Node) btn_box!: Node;
  @bind(Node) fade_node!: Node;
  @bind(Label, 'descirbe/descirbetxt') override label_reward_descibe!: Label;

  protected override readonly titleSize = 1.3;
  protected override readonly signGap = ' ';
  private isMatching = false;
  private dateDot: number | null = null;

  override onLoad(): void {
    super.onLoad();
    this.btn_box.active = this.top_area.active = false;
    onTap(this.btn_nextgame, () => this.guarded(GUARD_SECONDS.next, () => this.nextGame()), this);
    onTap(
      this.btn_func,
      () => this.guarded(GUARD_SECONDS.reward, () => claimReward(this, VIDEO_SCENE, this.dateDot)),
      this,
    );
    this.retainer.on('S2C_GET_PROP', this.onGetProp, this);
    this.retainer.on('S2C_ADD_REWARD', this.onBonus, this);
    if (!SwitchControl.isNewApp && !SwitchControl.hideAllAdvert) return;
    this.btn_func.active = false;
    this.btn_nextgame.x = NEXT_ALONE_X;
  }

  override start(): void {
    super.start();
    this.spread([this.win_settle_node, this.lose_settle_node]);
    this.grade_parent_node.destroyAllChildren();
    this.initGrade();
    this.enterWithResult();
    this.fillReward();
  }

  override fitBanner(shown: boolean): void {
    super.fitBanner(shown);
    this.btn_box.y = this.adpateArea.y > 0 ? BUTTONS_Y.aboveBanner : BUTTONS_Y.usual;
  }

  private enterWithResult(): void {
    const { isWin, isKeepWin, seats } = rData.resultInfo;
    const isWinLook = isWin || isKeepWin;
    this.bindFade(this.fade_node);
    gameAudio.settleAudio.stopAllSound();
    if (isWin) gameAudio.playSettleGradeWin();
    else gameAudio.playSettleGradeLose();
    if (!isWin) this.saveGrade();
    seats.forEach((info, seat) => this.fillRow(this.play_info[seat]!, info, seat));
    this.setTitle(isWin ? Title.win : Title.lose);
    this.applyLook(isWinLook);
    if (isWinLook) DotFunction.tvToShareExposure();
    if (isKeepWin) super.keepWinUseLater();
    else if (!isWin) this.offerStreak();
    this.comp_resultPlayGiftCrl.show();
    this.enter(isWinLook ? this.win_settle_node : this.lose_settle_node, isWinLook);
  }

  private saveGrade(): void {
    if (rData.reward.isGradeProtect) this.protectGrade();
    rData.reward.endStarOffer();
  }

  protected override async onMarkStands(): Promise<void> {
    await this.showGrade(rData.resultInfo.isWin);
    this.btn_box.active = this.top_area.active = true;
  }

  protected override onTitleStands(): void {
    const { propType } = rData.resultInfo;
    const each = (): void => {
      this.lookdesktop.active = true;
      if (WITH_AMOUNT.includes(propType)) this._rewardBubbleShow(3, 4);
    };
    this.showLines(this.info_node.children.length, each, () => void (this.landlord.active = true));
  }

  override keepWinUseLater(): void {
    super.keepWinUseLater();
    Object.assign(this.win_settle_node, { active: true, opacity: 255 });
    this.lose_settle_node.active = false;
  }

  // ---- the reward after a video

  private fillReward(): void {
    const { propType, btnPropInfo } = rData.resultInfo;
    if (isUsedUp()) toast.show('今日次数已用完');
    if (isUsedUp() || !btnPropInfo[propType - 1]) return;
    const { offer, words } = presentOffer();
    this.label_reward.string = offer.rwStr;
    this.label_reward_descibe.string = words;
    if (propType === FIRST_LOOK && rData.lookCardCount < UNCOUNTED) this._rewardBubbleShow(0, 5);
    if (offer.exposDot) void Dot.pickDot(DotData.dotName[offer.exposDot as DotName]);
    this.dateDot = offer.dateDot;
    if (offer.txtWidth) this.label_reward_descibe.node.width = offer.txtWidth;
    DotFunction.dotRoomAllTvExpo();
  }

  private onGetProp(): void {
    if (!rData.resultInfo.isWin) this.protectGrade();
    if (socketSend.awaitsProp) this.nextGame();
    else this.fillReward();
  }

  /** A dialog has granted what the button offered. */
  private onBonus({ type }: Message<'common', 'S2C_ADD_REWARD'>): void {
    if (!isResultOffer(type)) return;
    if (type === HandReward.LostStar) this.protectGrade();
    this.fillReward();
  }

  private nextGame(): void {
    if (this.isMatching) return;
    this.isMatching = true;
    goNext(true);
  }
}
