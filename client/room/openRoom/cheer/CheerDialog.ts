import { bind, bindAll, Label, Node, SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { type Cheer, CheerItem } from './CheerItem.ts';

declare global {
  interface ApcMembers {
    CheerDialog: typeof CheerDialog;
  }
}

const { reportName } = BiReportName;
const REFUSALS: Readonly<Record<number, string>> = { 1: '购买失败，钻石不足', 2: '活动已关闭', 3: '稍后再试' };
/** Longest time between the taps of a double tap, which skips the animation. */
const DOUBLE_TAP_MS = 500;

/** Lets a figure cheer the player on in a friend room. It has no effect on the game. */
export class CheerDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].cheerDialog;

  declare extra: Message<'common', 'S2C_QUERY_ROOM_ACTIVITY_INFO'>;

  @bindAll(CheerItem) lay_role!: CheerItem[];
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_sub!: Node;
  @bind(Label) lbl_multiple!: Label;
  @bind(Node) btn_rule!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) lbl_tips!: Node;
  /** Large picture of the chosen figure, with the light behind it. */
  @bind(Node) zuweiBig!: Node;
  @bind(Node) nd_figureBig!: Node;
  @bind(Node) nd_rays!: Node;

  private cheers: Cheer[] = [];
  private multiple = 1;
  /** The figure that is being shown; 0 for none. */
  private shown = 0;
  private tappedAt = 0;

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_add, () => this.change(1), this);
    onTap(this.btn_sub, () => this.change(-1), this);
    onTap(this.btn_close, this.onTapAway, this);
    NodeTool.onTouchEnd(this.node.getChildByName('nd_bg_mask'), this.onTapAway, this);
    NodeTool.onTouchEnd(this.zuweiBig, this.onTapAway, this);
    onTap(this.btn_rule, this.openRules, this);
    // The first cheer of a day is free.
    onNewDay(this, this.renew);
    for (const item of this.lay_role) {
      for (const button of [item.btn_free, item.btn_pay]) onTap(button, () => this.buy(item), this);
    }
  }

  override onOpen(): void {
    const { zhuweiInfo } = this.extra;
    BiReportMgr.reportEvent(reportName.cheer_exposure);
    storage.set('CheerRed', storage.get('CheerRed') + 1);
    this.lbl_multiple.string = String(this.multiple);
    this.fill(zhuweiInfo?.itemList ?? []);
  }

  private fill(cheers: Cheer[]): void {
    this.cheers = cheers;
    for (const [i, item] of this.lay_role.entries()) {
      const cheer = cheers[i];
      item.node.active = cheer !== undefined;
      if (cheer) item.Init(this.multiple, cheer);
    }
  }

  private readonly renew = async (): Promise<void> => {
    const told = await socketSend.getFriendRoomCheerData();
    if (this.isValid && told?.zhuweiInfo) this.fill(told.zhuweiInfo.itemList);
  };

  private change(by: number): void {
    const next = Math.max(1, Math.min(this.cheers[0]?.buyCount ?? 1, this.multiple + by));
    if (next === this.multiple) return;
    this.multiple = next;
    this.lbl_multiple.string = String(next);
    for (const item of this.lay_role) if (item.cheer) item.Refresh(next);
  }

  private openRules(): void {
    void ui.waitsOpen(apc.RulesDialog, { actType: 'cheer' });
  }

  private async buy(item: CheerItem): Promise<void> {
    const { cheer } = item;
    if (!cheer) return;
    if (cheer.price > 0 && !canPay(Number(item.lbl_cost.string))) {
      this.offerDiamonds();
      return;
    }
    const reply = await ask(this, () => socketSend.getFriendRoomBuyCheerData(cheer.id, this.multiple), REFUSALS);
    if (!reply) return;
    if (cheer.price <= 0) {
      cheer.price = reply.changeDiamod;
      item.Init(this.multiple, cheer);
    }
    BiReportMgr.reportEvent(reportName.cheer_click);
    void this.showFigure(cheer.id);
  }

  private offerDiamonds(): void {
    askForDiamonds(() => this.ui_director?.close(this));
  }

  // The figure appears, and becomes the badge at the seat

  private async showFigure(id: number): Promise<void> {
    this.shown = id;
    this.tappedAt = 0;
    const { value } = await this.retainer.load(R['room-activityAssets'].cheer.intoRes(SpriteFrame, `cheer_${id}`));
    if (!this.isValid) return;
    NodeTool.setSpriteFrame(this.nd_figureBig, value ?? null);
    this.nd_main!.active = false;
    this.lbl_tips.active = true;
    Object.assign(this.zuweiBig, { active: true, x: 0, y: 0, scale: 0 });
    this.nd_rays.opacity = 255;
    tween(this.nd_rays).by(3, { angle: 90 }).start();
    tween(this.zuweiBig)
      .to(0.4, { scale: 1 }, { easing: 'backOut' })
      .to(0.4, { scale: 1.08 }, { easing: 'smooth' })
      .to(0.4, { scale: 1 }, { easing: 'smooth' })
      .delay(0.6)
      .call(() => this.moveToSeat())
      .start();
  }

  private moveToSeat(): void {
    this.lbl_tips.active = false;
    stopTweens(this.zuweiBig);
    tween(this.nd_rays).to(0.15, { opacity: 0 }).start();
    tween(this.zuweiBig)
      .to(0.35, { ...this.seat, scale: 0.22 }, { easing: 'cubicIn' })
      .call(() => this.ui_director?.close(this))
      .start();
  }

  /** When a hand begins, the dialog closes and the badge shows at once. */
  override onClose(): void {
    if (this.shown > 0 && isFriendGame(rData.gamePattern)) rData.showCheer(this.shown, user.uid!);
  }

  private get seat(): Vec2 {
    const badge = roomClassics.helper.player.view?.comp_playerItem[0]?.nd_iconCheer;
    return badge ? this.node.toLocal(badge.toWorld()) : { x: 0, y: 0 };
  }

  /** Closes the dialog. During the animation, a second tap skips it. */
  private onTapAway(): void {
    if (this.shown === 0) {
      this.onClickClose();
      return;
    }
    const now = serverNow();
    if (now - this.tappedAt < DOUBLE_TAP_MS) this.moveToSeat();
    this.tappedAt = now;
  }
}

apc.defineVar('CheerDialog', CheerDialog);
