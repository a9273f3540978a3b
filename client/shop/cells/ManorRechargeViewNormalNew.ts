import { bind, Label, Node } from '#engine';
import { canPay } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds, GO_SHOPPING } from '#client/src/common/askForDiamonds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { loadMoneyHeap } from '#client/src/common/visual/moneyHeap.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { DiamondOffer } from '#protocol/webApi.ts';

declare global {
  interface ApcMembers {
    ManorRechargeViewNormalNew: typeof ManorRechargeViewNormalNew;
  }
}

const MONEY = 10000;
enum Kind {
  gold = 1,
  money = 2,
}

/** Gold bars or banknotes of the farm, for diamonds. */
export class ManorRechargeViewNormalNew extends XComponent {
  @bind(Node, 'itemicon') sp_normalIcon!: Node;
  @bind(Label) ltxt_currencyNums!: Label;
  @bind(Label) ltxt_currencyNum2!: Label;
  @bind(Label, 'price_label') ltxt_purchaseText!: Label;
  _normalData: DiamondOffer | null = null;

  override onLoad(): void {
    onTap(this.node, this.onBuy, this);
  }

  initUi(offer: DiamondOffer, rank: number): void {
    this._normalData = offer;
    const { tid, num, diamond } = offer;
    this.ltxt_currencyNums.string = `${calcValueZh(num)} `;
    this.ltxt_currencyNum2.string = tid === MONEY ? '纸币' : '金条';
    this.ltxt_purchaseText.string = String(diamond);
    void showPicture(this.sp_normalIcon, loadMoneyHeap(tid, rank, this.retainer), 100);
  }

  private onBuy(): void {
    const offer = this._normalData;
    if (!offer) return;
    if (!canPay(offer.diamond)) {
      askForDiamonds(undefined, undefined, GO_SHOPPING);
      return;
    }
    const name = offer.tid === WarehouseID.Gold ? '金条' : '纸币';
    tipsUI.show({
      txt: `确定要花费${offer.diamond}钻石兑换${offer.num}${name}吗？`,
      sureCb: () => void this.exchange(offer),
      needSureClose: true,
      btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'sure' },
    });
  }

  private async exchange({ tid, id }: DiamondOffer): Promise<void> {
    const reply = await ask(
      this,
      () => httpSend.mnExchange(tid === WarehouseID.Gold ? Kind.gold : Kind.money, id),
      {},
      { late: true },
    );
    if (!reply) return;
    const dialogData = { title: '兑换道具', btnType: BtnType.COMMON };
    ManorRewardDialog.showUI({ propInfo: [{ id: reply.tid, num: reply.num }], dialogData });
  }
}

apc.defineVar('ManorRechargeViewNormalNew', ManorRechargeViewNormalNew);
