import { bind, bindAll, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { selectAddPropCount } from '#client/src/common/mod/functions/rooms.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { WITHOUT_SHARES } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { PrivilegeCenterDialog } from '../privilegeCenterDialog/PrivilegeCenterDialog.ts';

declare global {
  interface Doors {
    ExchangePropDialog?: typeof ExchangePropDialog;
  }
  interface HubEvents {
    /** The number of a prop has changed. */
    CONTROL_ROOM_RECORDSHOW: [];
  }
}

type Offer = WebPayload<'VizWx.exchangeRoomInit'>[number];

/** Kinds of props, as this exchange counts them. */
const COUNTER = 1;
const LOOK = 5;
const DOUBLE = 6;
const NAMES: Readonly<Record<number, string>> = { [COUNTER]: '记牌器', [LOOK]: '看底牌', [DOUBLE]: '超级加倍' };
const PICTURES = [COUNTER, LOOK, DOUBLE];
/** Props that can be had for a share, with the number of the gift. */
const SHARED: Readonly<Record<number, 1 | 2>> = { [COUNTER]: 1, [DOUBLE]: 2 };
const SCENE = '兑换道具';
const DAILY_TASK = 26;
const TAKEN = 1;
/** Y of the offers, and how much lower they are without buttons below them. */
const UPPER = 38;
const LOWER = -30;

/** Sells one kind of prop for coupons, and gives some for a share. Opened with the kind. */
export class ExchangePropDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].exchangeProp.prefab.exchangePropDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) rows!: Node;
  @bindAll(Node, 'rows') exchangeItemArr!: Node[];
  @bind(Node) btn_share!: Node;
  @bind(Node) btn_toVip!: Node;
  /** Card counter, look at the bottom cards, super double. */
  exchangeItemspf: SpriteFrame[] = [];
  _initDT: Offer[] = [];
  nowTid = COUNTER;

  private get nowKey(): 1 | 2 | undefined {
    return SHARED[this.nowTid];
  }

  override onInit(): void {
    this.nowTid = Number(this.extra ?? COUNTER);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_share, this.share, this);
    onTap(this.btn_toVip, this.openMembership, this);
    this.exchangeItemArr.forEach((row, index) => {
      row.active = false;
      onTap(row.getChildByName('btn_get'), () => this.exchange(index), this);
    });
    this.btn_share.active = false;
    this.btn_toVip.active = this.nowKey !== undefined && user.uvip < 0 && !SwitchControl.isReviewed;
    this.place();
  }

  override onOpen(): void {
    void this.loadShares();
    void this.load();
  }

  private place(): void {
    this.rows.y = this.btn_share.active || this.btn_toVip.active ? UPPER : UPPER + LOWER;
  }

  private async loadShares(): Promise<void> {
    const key = this.nowKey;
    if (!key || game.ISAPP || isThisPfid(WITHOUT_SHARES)) return;
    const gifts = await readWeb(this, () => httpSend.roomPropShareInit());
    if (!gifts) return;
    table.keepShares(gifts);
    const { status, reward } = gifts[key];
    NodeTool.setLabelForChild(this.btn_share, `分享领 ${reward[0]?.num ?? 0} 个`);
    this.btn_share.active = status !== TAKEN;
    this.place();
    if (this.btn_share.active) BiReportMgr.reportShare(SCENE, 1);
  }

  private async load(): Promise<void> {
    const offers = await readWeb(this, () => httpSend.exchangeRoomInit(this.nowTid));
    if (!offers) return;
    this._initDT = offers;
    this.exchangeItemArr.forEach((row, index) => {
      const offer = offers[index];
      row.active = offer !== undefined;
      if (!offer) return;
      const kind = Math.max(0, PICTURES.indexOf(offer.reward[0]?.tid ?? COUNTER));
      NodeTool.setLabel(row.getChildByName('reward_label'), offer.name);
      NodeTool.setLabel(row.find('btn_get/face/price'), offer.use);
      NodeTool.setSpriteFrame(row.getChildByName('icon'), this.exchangeItemspf[kind] ?? null);
    });
  }

  private async exchange(index: number): Promise<void> {
    const offer = this._initDT[index];
    if (!offer) return;
    const gains = await ask(this, () => httpSend.getExchangeReward(1, offer.id), {}, { late: true });
    if (!gains) return;
    const kind = offer.reward[0]?.tid ?? COUNTER;
    const count = gains[0]?.num ?? 0;
    this.gain(kind, count, `兑换成功，获得${NAMES[kind] ?? ''}*${count}`);
  }

  private gain(kind: number, count: number, text: string): void {
    toast.show(text);
    selectAddPropCount(kind, count);
    forceUpdateMoney();
    events.emit('CONTROL_ROOM_RECORDSHOW');
    if (this.isValid) this.onClickClose();
  }

  private share(): void {
    BiReportMgr.reportShare(SCENE, 2, '', ReportMode.next);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    ShareExtensions.share({ title, imageUrl }, (isShared, way) => {
      if (isShared) void this.claimShare(way);
    });
    BiReportMgr.reportShare(SCENE, 3);
  }

  private async claimShare(way: number): Promise<void> {
    BiReportMgr.reportShare(SCENE, 4);
    void dotDateTaskDo(way, DAILY_TASK);
    const key = this.nowKey!;
    const gains = await ask(this, () => httpSend.roomPropShareGet(key), {}, { late: true });
    if (!gains) return;
    table.takeShare(key);
    this.gain(this.nowTid, gains[0]?.num ?? 0, '领取成功');
  }

  private openMembership(): void {
    void ui.waitsOpen(PrivilegeCenterDialog);
  }
}

apc.defineVar('ExchangePropDialog', ExchangePropDialog);
