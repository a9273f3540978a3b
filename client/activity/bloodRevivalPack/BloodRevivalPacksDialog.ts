import { bind, Label } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { getNowPatternRightType } from '#client/src/common/mod/functions/rooms.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { BloodCoinPacks, type PackOf } from '../shared/BloodCoinPacks.ts';
import { secondsToRevive } from '../shared/goOnAfterOffer.ts';
import { BloodRevivalPackItem } from './BloodRevivalPackItem.ts';

declare global {
  interface Doors {
    BloodRevivalPackDialog?: typeof BloodRevivalPacksDialog;
  }
}

export type RevivalPack = PackOf<'vizShop xlBankruptGiftInit'>;

const NO_ROOM = -1;

/** Blood coins for diamonds while the game waits for a bankrupt player. Closing it without a purchase gives up the game. */
export class BloodRevivalPacksDialog extends BloodCoinPacks<'vizShop xlBankruptGiftInit'> {
  static override PrefabRoute = R['activity-assets'].bloodRevivalPack.bloodRevivalPackDialog;

  @bind(Label) text_time!: Label;
  protected readonly row = BloodRevivalPackItem;
  protected readonly headline = '复活礼包';
  /**
   * It opens by itself while the player is tapping cards, and a tap beside it gives up the game. So it ignores taps for a
   * second.
   */
  protected override freshFor = 1;

  protected askForPacks() {
    return httpSend.xlBankruptGiftInit();
  }

  protected order(id: number) {
    return httpSend.xlBankruptGift(this._nowGametype, id);
  }

  protected refusal({ diamond }: RevivalPack): string {
    return canPay(diamond) ? '' : '钻石不足';
  }

  protected onBought(): void {
    this.leave();
  }

  override onInit(): void {
    super.onInit();
    const { gametype } = table;
    this._nowGametype = gametype === NO_ROOM ? getNowPatternRightType().gType : gametype;
    this.showPacks();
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
}

apc.defineVar('BloodRevivalPackDialog', BloodRevivalPacksDialog);
