import { bind, Label, Node, RichText, tween } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { canPay } from '#client/core/data/purse.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds, GO_SHOPPING } from '#client/src/common/askForDiamonds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, claim } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { ItemID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import { rData } from '../../../tableinfo/RData.ts';
import { isRankGame } from '../../../tableinfo/RoomData_PatternGuard.ts';

const WIDE_SCREEN = 2;
const WIDE_MARGIN = 40;
const HEIGHT = { ranked: -294, other: -117 } as const;
const SLIDE_SECONDS = 0.4;
const BUBBLE_SECONDS = 5;
const REFUSALS: Readonly<Record<number, string>> = { 1: '连胜令道具不足', 2: '连胜周期内使用次数已满' };

const brown = (text: string): string => `<color=#8b330c>${text}</color>`;
const red = (text: number): string => `<color=#df0000>${text}</color>`;

/** After a loss, offers to save the streak with a card. */
export class ResultConWinCrl extends XComponent {
  @bind(Node) nd_bg_conWin!: Node;
  @bind(Node) nd_useArea!: Node;
  @bind(RichText, 'nd_useArea/rtx_surplusCount') rtx_owned!: RichText;
  @bind(Node) btn_conWinUse!: Node;
  @bind(Node) nd_tipsArea!: Node;
  @bind(Label) lbl_conWinCount!: Label;
  @bind(RichText, 'nd_tipsArea/rtx_surplusCount') rtx_left!: RichText;
  @bind(Node) btn_question!: Node;
  @bind(Node) nd_tipsBubble!: Node;

  _result: { keepWinUseLater(): void } | null = null;
  /** Price of one card in diamonds; 0 until it is known. */
  _singlePrice = 0;
  _buyId = 0;
  _offset = 0;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_conWinUse, () => this.use(), this);
    onTap(this.btn_question, this.showRules, this);
    this.retainer.on('S2C_PUSH_PROP_INFO', this.fillUse, this);
    this.nd_tipsBubble.active = false;
  }

  override onDisable(): void {
    this.hideRules();
  }

  init(host: { keepWinUseLater(): void }): void {
    this._result = host;
    const { node } = this;
    if (rData.screenType === WIDE_SCREEN) {
      this._offset = WIDE_MARGIN;
      this.nd_bg_conWin.width += WIDE_MARGIN;
    }
    const left = -view.win_size.width / 2;
    node.setPosition(left, isRankGame(rData.gamePattern) ? HEIGHT.ranked : HEIGHT.other);
    node.active = true;
    tween(node)
      .to(SLIDE_SECONDS, { x: left + node.width + this._offset }, { easing: 'sineOut' })
      .start();
    this.fillUse();
    this.fillTips();
    this.nd_bg_conWin.active = this.nd_useArea.active = true;
    void Dot.pickDot(DotData.dotName.conWin_useExposure);
  }

  private fillUse(): void {
    this.rtx_owned.string = brown('还剩') + red(rData.propInfo.keepWin.count) + brown('个');
  }

  private fillTips(): void {
    this.lbl_conWinCount.string = String(rData.resultInfo.connWin);
    this.rtx_left.string = brown('本连胜周期内还可使用连胜令') + red(rData.KeepWinCount) + brown('次');
  }

  private async use(): Promise<void> {
    if (rData.propInfo.keepWin.count > 0) await this.keep();
    else await this.offerCard();
  }

  private async keep(): Promise<void> {
    const kept = await ask(this, () => claim('common', ['C2S_KEEP_WIN', 'S2C_KEEP_WIN'], null, REFUSALS));
    if (!kept) return;
    rData.keepStreak(kept.connWin);
    this._result?.keepWinUseLater();
    this.nd_useArea.active = false;
    this.nd_tipsArea.active = true;
    this.fillTips();
  }

  // ---- a card for diamonds

  private async offerCard(): Promise<void> {
    if (SwitchControl.isReviewed) return;
    if (this._singlePrice === 0 && !(await this.readPrice())) return;
    if (!this.isValid) return;
    tipsUI.ask(`是否花费${this._singlePrice}钻石购买连胜令道具`, () => this.confirmPurchase());
  }

  private async readPrice(): Promise<boolean> {
    const reply = await socketSend.getShopPropInfo(0);
    if (!reply) return false;
    const offer = reply.rInfo.find(({ count, shopId }) => count === 1 && shopId === ItemID.StreakCard);
    if (!offer) {
      toast.show('敬请期待');
      return false;
    }
    this._singlePrice = offer.needDiamond;
    this._buyId = offer.id;
    return true;
  }

  private async confirmPurchase(): Promise<void> {
    if (!canPay(this._singlePrice)) {
      this.scheduleOnce(() => askForDiamonds(undefined, undefined, GO_SHOPPING), 0.1);
      return;
    }
    await this.buy();
  }

  private async buy(): Promise<void> {
    const buy = () => socketSend.getExchangeProp(this._buyId, 1);
    const reply = await ask(this, buy, {}, { failure: '领取失败', late: true });
    if (!reply) return;
    const propInfo = reply.pInfo.map(({ id, count: num }) => ({ id, num }));
    if (game.SCENE === Scene.Room) rData.addStreakCards(propInfo);
    ManorRewardDialog.showUI({ propInfo, dialogData: { title: '获得道具', btnType: BtnType.COMMON } });
    if (this.isValid) this.fillUse();
  }

  // ---- the rules

  private showRules(): void {
    const { nd_tipsBubble: bubble } = this;
    this.unschedule(this.hideRules);
    if (!bubble.active) {
      const { x, y } = NodeTool.getRelativePostion(this.btn_question, bubble.parent);
      bubble.setPosition(x, y + 10);
      bubble.active = true;
      this.scheduleOnce(() => NodeTool.onTouchEnd(NodeTool.getCanvas(), this.hideRules, this, true), 0);
    }
    this.scheduleOnce(this.hideRules, BUBBLE_SECONDS);
  }

  private readonly hideRules = (): void => {
    this.unschedule(this.hideRules);
    this.nd_tipsBubble.active = false;
    NodeTool.offTouchEnd(NodeTool.getCanvas(), this.hideRules, this, true);
  };
}
