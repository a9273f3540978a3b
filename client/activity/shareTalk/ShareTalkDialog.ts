import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { showLaunchRewards } from '../shared/showRewards.ts';

declare global {
  interface Doors {
    ShareTalkDialog?: typeof ShareTalkDialog;
  }
  interface HubEvents {
    ShareTalkReward: [];
  }
}

const { prefab } = R['activity-assets'].shareTalk;
/** The scene numbers with which the host starts the game from a topic. */
const TOPIC_SCENES = { ios: [1179, 1244], others: [1179, 1000, 1037, 1244] };

/** A reward for posting about the game in the host's feed. It is due when a player comes back through the post. */
export class ShareTalkDialog extends UIDialog {
  static override PrefabRoute = prefab.shareTalkDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_copy!: Node;
  @bind(Node) btn_reward!: Node;
  @bind(Node) btn_teach!: Node;
  @bind(Node) nd_rewards!: Node;

  /** Runs when the game starts or returns to the foreground. */
  static async onTalkInGame({ scene }: { scene?: number }): Promise<void> {
    const scenes = device.ins.isIOS() ? TOPIC_SCENES.ios : TOPIC_SCENES.others;
    if (!scenes.includes(Number(scene))) return;
    if (await ask(ShareTalkDialog, httpSend.topic('setTopic'), {}, { silence: '' })) events.emit('ShareTalkReward');
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_copy, () => this.copy(), this);
    onTap(this.btn_reward, () => this.claim(), this);
    onTap(this.btn_teach, () => ui.waitsOpen(prefab.shareTalkTeachDialog), this);
    this.retainer.on('ShareTalkReward', () => void this.load(), this);
    this.nd_rewards.active = this.btn_copy.active = this.btn_reward.active = false;
    void this.load();
  }

  private async load(): Promise<void> {
    const state = await readWeb(this, () => httpSend.topic('topicInit'));
    if (state) this.showState(state);
  }

  private showState({ reward, status }: WebPayload<'share topicInit'>): void {
    this.nd_rewards.active = true;
    fillChildren(this.nd_rewards, reward, (cell, good) => showGood(cell, good, this.retainer));
    this.btn_copy.active = status === RewardStatus.None;
    this.btn_reward.active = status !== RewardStatus.None;
    const isClaimed = status === RewardStatus.Claimed;
    NodeTool.setLabelForChild(this.btn_reward, isClaimed ? '已领取' : '领取奖励');
    if (isClaimed) Gray.setAllChilds(this.btn_reward);
    else Gray.unsetAllChilds(this.btn_reward);
  }

  private async copy(): Promise<void> {
    const topic = await readWeb(this, () => httpSend.topic('getTopic'));
    if (!topic) return;
    func.ins.setCopyData(topic);
    toast.show('话题已复制成功，请分享到朋友圈吧~');
    BiReportMgr.reportEvent(BiReportName.reportName.shareTalkAct_btnCopy_click);
  }

  private async claim(): Promise<void> {
    const reward = await ask(this, () => httpSend.topic('topicReward'), {}, { late: true });
    if (!reward) return;
    showLaunchRewards('话题分享奖励', reward);
    events.emit('ShareTalkReward');
    BiReportMgr.reportEvent(BiReportName.reportName.shareTalkAct_btnGetReward_click);
  }
}

apc.defineVar('ShareTalkDialog', ShareTalkDialog);
