// Interface and helpers shared by the pages of the pass dialog.

import type { Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { ConfigMgr } from '../../config/ConfigMgr.ts';
import { GamePayUtil } from '../../framework/sdk/pay/GamePayUtil.ts';
import type { PassReward } from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { manorPassHelper, Track } from './ManorPassHelper.ts';
import type { TipBubble } from './TipBubble.ts';

export interface PassPage {
  /** Called once, before the page opens for the first time. */
  initTipsNode(bubble: TipBubble): void;
  /** Called each time the tab is selected. */
  onOpen(): void;
}

/** Icon of privileges that have none of their own. */
const ANY_PRIVILEGE = '1001';

/** Formats a privilege's effect: +200%, -30%. */
export function effectOf(id: number): string {
  const { effectValue = 0 } = manorPassHelper.getPrivilegeDataFormId(id) ?? {};
  return `${effectValue > 0 ? '+' : ''}${manorPrivilegeHelper.getChangeNumFormPid(id, effectValue)}`;
}

export function showPrivilege(icon: Node, id: number, size: number, retainer: Retainer): void {
  const name = manorPassHelper.getPrivilegeDataFormId(id)?.effectIcon;
  void showPicture(icon, loadPrivilegeIcon(retainer, Number(name) > 0 ? name! : ANY_PRIVILEGE), size);
}

/** Shows an item's picture and amount. Items without a name show nothing. */
export function showItem(
  icon: Node,
  label: Node | null,
  { id, num, type }: PassReward,
  size: number,
  retainer: Retainer,
): void {
  const isKnown = Boolean(ConfigMgr.getConfigInfo(type, id).name);
  NodeTool.setLabel(label, isKnown ? `x${calcValueZh(num)}` : '');
  void showPicture(icon, isKnown ? ModLoadAsset.loadRes(id, retainer) : Promise.resolve(null), size);
}

const advancedPrice = () => manorPassHelper.mainInfo?.homeInfo?.priceInfo[1];

/** The button that sells the advanced pass. Hidden if the player has it. */
export function showBuyButton(button: Node): void {
  const price = advancedPrice();
  button.active = price !== undefined && !manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced);
  NodeTool.setLabelForChild(button, `${price?.price ?? ''}元`);
}

export function buyAdvanced(done: () => void): void {
  const offer = advancedPrice();
  if (!offer) return;
  const { price: use, buyId: id, iosAppBuyId: applecfg } = offer;
  const { cycle } = manorPassHelper;
  GamePayUtil.startPay({
    use,
    id,
    applecfg,
    thanks: '购买成功，已解锁高级通行证',
    sucCb() {
      playGain(R.gameSound.sound.synthesis.roleUnLock);
      // If the season has ended meanwhile, its rewards come by mail.
      if (manorPassHelper.cycle === cycle) manorPassHelper.unlockAdvanced();
      done();
    },
  });
}
