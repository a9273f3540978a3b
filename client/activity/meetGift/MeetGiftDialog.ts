import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { share } from '#client/src/framework/sdk/share/share-entry.ts';
import type { ShowOptions } from '#client/src/gameUi/login/data/LoginData.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { logger } from '#engine/log.ts';
import type { Item } from '#protocol/webApi.ts';
import { showLaunchRewards } from '../shared/showRewards.ts';

const log = logger('events');

declare global {
  interface Doors {
    MeetGiftDialog?: typeof MeetGiftDialog;
  }
  interface HubEvents {
    meetGiftRewardFlesh: [];
  }
}

const { prefab } = R['activity-assets'].meetGift;
const TAG = 'meetGift';
const WAY_IN = '从群聊中进入';

/** Rewards for opening the game through cards in different group chats. */
export class MeetGiftDialog extends UIDialog {
  static override PrefabRoute = prefab.meetGiftDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_share!: Node;
  @bind(Node) nd_steps!: Node;
  @bind(ProgressBar) pb_steps!: ProgressBar;
  @bind(Label) lbl_progress!: Label;
  private isDone = false;

  /**
   * Runs when the game starts or returns to the foreground. If that happened through a card in a group chat, it claims the
   * next reward.
   */
  static getMeetReward({ query, shareTicket }: ShowOptions): void {
    if (query?.tag !== TAG) return;
    if (!shareTicket) {
      toast.show('请从群聊点击分享卡片进入');
      return;
    }
    const text = Object.entries(query)
      .map(([key, value]) => `${key}=${String(value)}`)
      .join('&');
    share.ins.getGroupEnterInfo({
      allowSingleChat: true,
      needGroupOpenID: true,
      success: ({ encryptedData, iv }: { encryptedData: string; iv: string }) => void claim(encryptedData, iv, text),
      fail: (error: unknown) => log.info('getGroupEnterInfo', error),
    });
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_share, () => this.share(), this);
    this.retainer.on('meetGiftRewardFlesh', () => void this.load(), this);
    this.nd_steps.active = false;
  }

  override onOpen(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    const state = await readWeb(this, () => httpSend.meetGiftInit());
    if (!state) return;
    const { reward_count: reached } = state;
    const steps = Object.values(state.reward);
    this.nd_steps.active = true;
    fillChildren(this.nd_steps, steps, (cell, step, index) => this.showStep(cell, step, index, reached));
    this.pb_steps.progress = steps.length ? reached / steps.length : 0;
    this.lbl_progress.string = `当前进度：${reached}/${steps.length}`;
    this.isDone = reached >= steps.length;
    if (this.isDone) Gray.setAllChilds(this.btn_share);
    else Gray.unsetAllChilds(this.btn_share);
  }

  private showStep(cell: Node, step: Record<string, Item | number>, index: number, reached: number): void {
    const goods = Object.values(step).filter((entry): entry is Item => typeof entry === 'object' && entry !== null);
    const isClaimed = index < reached;
    const isCurrent = index === reached;
    NodeTool.setLabel(cell.getChildByName('lbl_title'), isClaimed || isCurrent ? WAY_IN : `${index + 1}次后解锁`);
    fillChildren(cell.getChildByName('nd_goods')!, goods, (good, item) => showGood(good, item, this.retainer));
    cell.getChildByName('nd_current')!.active = isCurrent;
    cell.getChildByName('nd_lock')!.active = index > reached;
    cell.getChildByName('icon_get')!.active = isClaimed;
  }

  private async share(): Promise<void> {
    if (this.isDone) return;
    BiReportMgr.reportEvent(BiReportName.reportName.meetGiftAct_btnShare_click);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'meetGift' });
    const send = (query: string): void => ShareExtensions.share({ title, imageUrl, query }, () => {});
    if (game.PFID !== ChannelType.WechatGame) {
      send('');
      return;
    }
    const invitation = await readWeb(this, () => httpSend.meetGiftQuery());
    if (!invitation) return;
    const shareCard = (): void => send(`tag=${TAG}&${invitation}`);
    shareCard();
    void ui.waitsOpen(prefab.meetGiftTeachDialog, { share: shareCard });
  }
}

async function claim(encryptedData: string, iv: string, query: string): Promise<void> {
  const rewards = await ask(claim, httpSend.meetGiftReward(sys.session_key, encryptedData, iv, query));
  if (!rewards) return;
  showLaunchRewards('相遇好礼奖励', rewards);
  events.emit('meetGiftRewardFlesh');
}

apc.defineVar('MeetGiftDialog', MeetGiftDialog);
