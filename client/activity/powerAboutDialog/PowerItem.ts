import { bind, Component, Label, Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { canPay } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';

export type PowerOffer = Message<'energy', 'S2C_ENERGY_INFO'>['eInfo']['cnaBuyInfo'][number];

const SURE = '是否确认购买?';
/**
 * Stamina and the hearts of a round have the same icon, so this tells players who want to save their round that stamina
 * won't help.
 */
const NOT_FOR_THIS_ROUND = '体力用来开始新的一轮，不会补充本轮的爱心';

/** The player goes to the shop, so all dialogs that sell stamina close. */
export const leaveForShop = (): void => events.emit('CLOSE_POWER_BUY_DIALOG');

export function buyPower(offer: PowerOffer): void {
  if (!canPay(offer.cnt)) {
    askForDiamonds(leaveForShop);
    return;
  }
  // At a table, this only opens after a round.
  const isInRound = game.SCENE === Scene.Lobby && Boolean(ModData.energyInfo?.eyInfo);
  // The question stays open until the reply, so that the player doesn't buy twice.
  tipsUI.ask(isInRound ? `${SURE}\n${NOT_FOR_THIS_ROUND}` : SURE, async () => {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力不足购买'] });
    await ask(offer, () => socketSend.requestBuyPower(offer.buyId, 1), {}, { failure: '' });
  });
}

/** A row of the list: an amount of stamina for diamonds. */
export class PowerItem extends Component {
  @bind(Node) btn_buy!: Node;
  @bind(Label) lab_name!: Label;
  @bind(Label) lab_price!: Label;
  index = 0;
  data: PowerOffer | null = null;

  setData(offer: PowerOffer, index: number): void {
    this.data = offer;
    this.index = index;
    this.lab_name.string = `体力x${offer.eyCnt}`;
    this.lab_price.string = String(offer.cnt);
    onTap(this.btn_buy, () => buyPower(offer), this);
  }
}
