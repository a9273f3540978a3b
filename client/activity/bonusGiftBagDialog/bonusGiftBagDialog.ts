import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { type TipsOptions, tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { showRewards } from '../shared/showRewards.ts';

declare global {
  interface Doors {
    bonusGiftBagDialog?: typeof bonusGiftBagDialog;
  }
}

type Offer = Message<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'>['rInfo'][number];

const BAG = 103;
const BOTH: TipsOptions['btnData'] = {
  sureActive: true,
  canelActive: true,
  sureBtnX: 150,
  canelBtnX: -150,
  sureBtnText: 'sure',
  canelBtnText: 'canel',
};

/** Packs of title-score cards for diamonds. Opened with the shop's offers. */
export class bonusGiftBagDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].bonusGiftBagDialog.prefab.bonusGiftBagDialog;

  declare extra: Offer[] | null;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_go!: Node;
  @bindAll(Node) propList!: Node[];
  data: Offer | null = null;

  override onInit(): void {
    this.data = ((this.extra ?? []) as Offer[]).find(({ shopId }) => shopId === BAG) ?? null;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_go, this.ask, this);
    this.retainer.on('S2C_EXCHANGE_INFO', this.onBought, this);
    NodeTool.setLabel(this.btn_go.find('face/price'), this.data?.needDiamond ?? '');
    this.propList.forEach((cell, index) => {
      const good = this.data?.rewards?.[index];
      cell.active = good !== undefined;
      if (!good) return;
      showGood(cell.getChildByName('icon')!, good, this.retainer);
      const { name = '' } = ConfigMgr.getConfigInfo(GoodKind.Item, good.id);
      NodeTool.setLabel(cell.getChildByName('name'), good.cnt > 1 ? `${name}x${good.cnt}` : name);
    });
  }

  private ask(): void {
    if (!this.data) return;
    const sureCb = (): void => void this.buy();
    tipsUI.show({ txt: '是否确认购买?', needSureClose: true, needCanelClose: true, sureCb, btnData: BOTH }, true);
  }

  private async buy(): Promise<void> {
    const { id, needDiamond } = this.data!;
    if (!canPay(needDiamond)) {
      askForDiamonds(() => this.onClickClose());
      return;
    }
    if (!(await ask(this, () => socketSend.getExchangeProp(id, 1), {}, { failure: '', late: true }))) return;
    void socketSend.getPowerInfo();
    toast.show('购买成功');
  }

  /** Shows the bought props, or that the purchase failed. */
  private onBought({ errCode, pInfo }: Message<'exchange', 'S2C_EXCHANGE_INFO'>): void {
    if (errCode !== 0) toast.show('购买失败');
    else
      showRewards(
        '获得道具',
        pInfo.map(({ id, count }) => ({ id, num: count })),
      );
  }
}

apc.defineVar('bonusGiftBagDialog', bonusGiftBagDialog);
