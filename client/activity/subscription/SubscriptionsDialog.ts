import { bind, Label, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { getSubscriptId } from '#client/src/common/mod/functions/reports.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { DialogType, RewardDialog2 } from '../rewardDialog/RewardDialog2.ts';

const TITLE = '订阅奖励';
const FIRST = 100;

/** A reward for players who allow the host to send them messages. */
export class SubscriptionsDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) rewardItem!: Node;
  @bind(Node) bg_tips!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Label) write_1!: Label;
  private state: WebPayload<'subscribe init'> | null = null;

  private get template(): string {
    return getSubscriptId('reward');
  }

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_get, () => (this.state?.status === RewardStatus.None ? this.subscribe() : this.claim()), this);
    this.rewardItem.active = this.btn_get.active = false;
  }

  override onOpen(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    const state = await readWeb(this, () => httpSend.subscribeDialogInit(this.template));
    if (state) this.showState(state);
    else if (this.isValid) this.onClickClose();
  }

  private showState(state: WebPayload<'subscribe init'>): void {
    const { reward, status } = (this.state = state);
    const isClaimable = status === RewardStatus.Claimable;
    this.rewardItem.active = true;
    fillChildren(this.rewardItem, reward, (cell, { rtp, tid, num }) =>
      showGood(cell, { id: calculateUnitID(rtp, tid), num }, this.retainer),
    );
    this.bg_tips.active = !isClaimable;
    this.lbl_title.string = status === RewardStatus.None ? '游戏豆赠送' : TITLE;
    this.btn_get.active = status <= RewardStatus.Claimable;
    NodeTool.setLabelForChild(this.btn_get, isClaimable ? '领取奖励' : TITLE);
    this.write_1.node.active = !isClaimable;
    this.write_1.string = status === RewardStatus.None ? '大礼包，现在订阅就送' : '奖励已领取';
  }

  private subscribe(): void {
    playClickAudio();
    const answered = (_template: string, isAccepted: boolean): void => {
      if (isAccepted) this.onClickClose();
    };
    func.ins.requestSubscribeMessage(this.template, answered, () => this.onClickClose());
  }

  private async claim(): Promise<void> {
    playClickAudio();
    const gains = await ask(this, () => httpSend.subscribeDialogReward(this.template), {}, { late: true });
    if (!gains) return;
    const known = user.phpSubscrite?.find(({ template }) => template === this.template);
    if (known) known.status = RewardStatus.Claimed;
    const rewardList = gains.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num }));
    if (this.isValid && this.state) this.showState({ ...this.state, status: RewardStatus.Claimed });
    popQueueIns.append(RewardDialog2, FIRST, { type: DialogType.COMMON, data: { title: TITLE, rewardList } });
  }
}
