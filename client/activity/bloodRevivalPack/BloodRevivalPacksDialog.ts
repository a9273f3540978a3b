import { bind, instantiate, Label, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { WebPayload } from '#client/protocol/webApi.ts';
import { leaveOffer, secondsToRevive } from '../shared/leaveOffer.ts';
import { showRewards } from '../shared/showRewards.ts';
import { BloodRevivalPackItem } from './BloodRevivalPackItem.ts';

declare global {
  interface ApcMembers {
    BloodRevivalPackDialog: typeof BloodRevivalPacksDialog;
  }
}

type Packs = WebPayload<'vizShop xlBankruptGiftInit'>['info'];
export type RevivalPack = Packs[number][number];

const GRANTED = 200;
const BLOOD_COINS = 119;
const NO_ROOM = -1;

/** Blood coins for diamonds while the game waits for a bankrupt player. Whoever buys none gives up. */
export class BloodRevivalPacksDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].bloodRevivalPack.bloodRevivalPackDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_prop!: Node;
  @bind(Label) text_time!: Label;
  item_preb: Prefab | null = null;
  _packData: Packs = {};
  _nowGametype = 0;
  _isBuy = false;
  /** Until the answer is there, nobody gives up. */
  private isAsking = false;

  override async onAsync(): Promise<void> {
    const { code, dt } = await apc.httpSend.xlBankruptGiftInit();
    if (!this.isValid) return;
    if (code !== GRANTED) toast.show('获取数据失败');
    else if (dt.res?.code !== GRANTED) toast.show(dt.res?.message);
    else this._packData = dt.res.data.info;
  }

  override onInit(): void {
    NodeTool.onClickEnd(this.btn_close, this.leave, this);
    const { gametype } = apc.rData;
    this._nowGametype = gametype === NO_ROOM ? apc.modFun.getNowPatternRightType().gType : gametype;
    (this._packData[this._nowGametype] ?? []).forEach((pack, index) => {
      const row = instantiate(this.item_preb!);
      this.nd_prop.addChild(row);
      const item = row.getComponent(BloodRevivalPackItem)!;
      item.setIndex(index);
      item.init(pack);
      item.setBuyHandle((chosen) => void this.buy(chosen));
    });
    this.showTime();
  }

  override onOpen(): void {
    if (secondsToRevive() !== null) this.retainer.schedule(this.tick, 1);
  }

  private showTime(): void {
    const left = secondsToRevive();
    this.text_time.node.parent!.active = left !== null && left > 0;
    this.text_time.string = `复活剩余倒计时:${left ?? 0}`;
  }

  private readonly tick = (): void => {
    this.showTime();
    if ((secondsToRevive() ?? 0) > 0 || this.isAsking) return;
    this.retainer.unschedule(this.tick);
    this.leave();
  };

  private async buy({ id, diamond, xlcoin }: RevivalPack): Promise<void> {
    if (apc.user.updateNewRich.diamond < diamond) {
      toast.show('钻石不足');
      return;
    }
    if (this.isAsking) return;
    this.isAsking = true;
    const { code, dt } = await apc.httpSend.xlBankruptGift(this._nowGametype, id);
    this.isAsking = false;
    if (!this.isValid) return;
    if (code !== GRANTED || dt.res?.code !== GRANTED) {
      toast.show(code === GRANTED ? dt.res?.message : '购买失败');
      return;
    }
    this._isBuy = true;
    showRewards('复活礼包', [{ id: BLOOD_COINS, num: xlcoin }]);
    apc.modFun.forceUpdateMoney();
    this.leave();
  }

  private leave(): void {
    if (this.isAsking) return;
    leaveOffer(this._isBuy);
    this.onClickClose();
  }

  override onClickMask(): void {
    this.leave();
  }
}

apc.defineVar('BloodRevivalPackDialog', BloodRevivalPacksDialog);
