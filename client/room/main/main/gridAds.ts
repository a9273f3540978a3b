// The ad beside the table. It hides while something else needs the room.

import type { Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { gridAd } from '#client/src/framework/sdk/ad/grid/grid-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { rData } from '../tableinfo/RData.ts';

const never = (): boolean => false;

/** Once loaded, the ad itself checks whether anything is in its way. */
export function show(): void {
  gridAd.ins.showAd();
}

/** Marks the ad's place on hosts that let the game choose it. The server's settings tell which hosts have such an ad. */
export function mark(place: Node): void {
  if (SwitchControl.adverOpen.lattice === 1) gridAd.ins.getAdIns(place);
}

export function hide(): void {
  gridAd.ins.hideAd();
}

/** The listeners belong to `room`, which ends them with `dispose`. */
export function setUp(room: object): void {
  Object.assign(gridAd.showCondition, {
    OpenDeal: () => rData.Seat[1]?.handPoker.isOpenDeal === true,
    dialogShow: () => ui.getLayers().length > 1,
    shopShow: () => apc.gameShop?.isOpened === true,
  });
  ui.event.layerOpened.on(() => ui.getLayers().length > 1 && hide(), room);
  ui.event.layerClosed.on(() => ui.getLayers().length <= 2 && show(), room);
}

export function dispose(room: object): void {
  ui.event.layerOpened.offThisArg(room);
  ui.event.layerClosed.offThisArg(room);
  Object.assign(gridAd.showCondition, { OpenDeal: never, dialogShow: never, shopShow: never, counterShow: false });
  gridAd.ins.destroyAd();
  bannerAd.ins.hideAllAd();
}

/** On some hosts the ad covers the place where the seat at the right plays its cards. */
export function leaveToCards(areThere: boolean): void {
  gridAd.showCondition.outpoker = areThere;
  if (areThere) hide();
  else show();
}

/** The card counter takes the place of the ad. */
export function leaveToCounter(isOpen: boolean): void {
  gridAd.showCondition.counterShow = isOpen;
  if (isOpen) hide();
  else show();
}

export function endHand(): void {
  Object.assign(gridAd.showCondition, { outpoker: false, counterShow: false });
}

export function startAidTips(): void {
  hide();
  gridAd.showCondition.bkTipsShow = true;
}

export function endAidTips(): void {
  gridAd.showCondition.bkTipsShow = false;
}
