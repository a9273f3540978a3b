import { bind, Label, Node, stopTweens, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { dropBelowMenu } from '#client/kit/index.ts';
import { simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { taskDataCrl } from '#client/src/common/redPoint/TaskDataControl.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { ResultPlayGiftCrl } from '../result/act/playGfit/ResultPlayGiftCrl.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';

/** Path from the room's root to the task button. */
const TASK = 'layer_top_around/ui_bottom/task';
const MONTH_CARD = 1;
const LONGEST_NAME = 6;
/** Position in the blood game: at the left edge, below the menu. Its button and scores are at the right edge. */
const BELOW_MENU = 244;
/** Position in other games: at the right edge, below the multiple. */
const BELOW_MULTIPLE = 268;
/** How far the strips reach over the edges of the window. */
const OVER = 14;
/** Distance from the middle of a strip to that of its text. */
const INWARDS = 8;
const SLIDE_SECONDS = 0.3;

/** Messages that show for a while: the price of the hand, members who enter, gifts and tasks. */
export class RoomTipsInfoArea extends XComponent {
  @bind(Node) nd_bgTips!: Node;
  @bind(Node) nd_playGiftTips!: Node;
  @bind(Node) nd_taskTips!: Node;
  @bind(Node) btn_taskTips!: Node;
  @bind(Node) btn_closeTask!: Node;
  @bind(Node) nd_vipTips!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_taskTips, () => playClickAudio(), this);
    onTap(this.btn_closeTask, this.closeTaskTips, this);
  }

  override start(): void {
    const task = roomClassics.rootView?.node.find(TASK);
    if (!task) return;
    const { x, y } = NodeTool.getRelativePostion(task, this.node);
    this.nd_taskTips.setPosition(x + 160, y + task.height / 2 + 25);
  }

  /** Shows the price of the hand, and the limit of a win or loss. */
  showRoomInfoTips(): void {
    const unit = rData.cardGame.money === 'bloodCoins' ? '血流币' : '豆';
    const { roomMoney: ticket, roomTopLimit: cap } = rData;
    const [ticketLine, capLine] = this.nd_bgTips.getComponentsInChildren(Label);
    ticketLine!.string = `对局门票：${utils.calcValueZh(ticket)}${unit}`;
    capLine!.string = `输赢封顶：${cap ? utils.calcValueZh(cap) + unit : '无限制'}`;
    const isLeft = rData.cardGame.paysDuringHand;
    this.nd_bgTips.y = isLeft ? BELOW_MENU : BELOW_MULTIPLE - dropBelowMenu();
    for (const line of [ticketLine!, capLine!]) line.node.x = isLeft ? INWARDS : -INWARDS;
    this.slideIn(this.nd_bgTips, 0, isLeft);
  }

  /** Slides a strip in from its edge, and hides it after a while. */
  private slideIn(strip: Node, wait = 0, isLeft = false): void {
    stopTweens(strip);
    const edge = isLeft ? -view.win_size.width - 2 * OVER : 0;
    const inwards = (isLeft ? strip.width : -strip.width) / 2;
    strip.x = edge - inwards;
    strip.active = true;
    tween(strip)
      .delay(wait)
      .to(SLIDE_SECONDS, { x: edge + inwards })
      .delay(3.5)
      .call(() => (strip.active = false))
      .start();
  }

  /** @outside */
  showPlayGiftTips(): void {
    if (rData.cardGame.paysDuringHand || isFriendGame(rData.gamePattern)) return;
    const left = ResultPlayGiftCrl.SurplusCount;
    NodeTool.setLabelForChild(this.nd_playGiftTips, `还差${left}局可领取对局礼盒`);
    if (user.dayPlayCount !== 1 || left <= 0) return;
    this.slideIn(this.nd_playGiftTips, taskDataCrl.taskTipsShowState === 1 ? 3 : 0);
  }

  showTaskTips(): void {}

  private closeTaskTips(): void {
    stopTweens(this.nd_taskTips);
    this.nd_taskTips.active = false;
  }

  /** Announces members who have entered, one after another, the latest first. */
  showVipTips(): void {
    const member = rData.takeVipTip();
    if (!member) return;
    const isMonth = member.vipLevel === MONTH_CARD;
    const name = simpleLongString(member.name, LONGEST_NAME, LONGEST_NAME, false);
    for (const [i, line] of this.nd_vipTips.children.entries()) line.active = (i === 0) === isMonth;
    const line = this.nd_vipTips.children[isMonth ? 0 : 1];
    NodeTool.setLabelForChild(line, `尊贵的${isMonth ? '月卡' : '季卡'}用户：${name}，进入了房间`);
    stopTweens(this.nd_vipTips);
    Object.assign(this.nd_vipTips, { active: true, opacity: 0 });
    tween(this.nd_vipTips)
      .to(0.3, { opacity: 255 })
      .delay(3)
      .to(0.3, { opacity: 0 })
      .call(() => {
        this.nd_vipTips.active = false;
        rData.endVipTip();
        this.showVipTips();
      })
      .start();
  }
}
