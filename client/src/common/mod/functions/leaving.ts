// Leaving the game, and what to offer when money runs out.

import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { Scene } from '#protocol/numbers.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { ChannelType } from '../../../framework/sdk/base/enums/type.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { askForDiamonds, GO_SHOPPING } from '../../askForDiamonds.ts';
import { maySell } from '../../selling.ts';
import { tipsUI } from '../TipsDialog.ts';
import { mathSurplusFlower } from './flowers.ts';
import { isKSong, isThisPfid } from './screens.ts';

/** On these channels, the game quits without asking. */
const QUIT_AT_ONCE = [
  ChannelType.Xiaomi,
  ChannelType.OppoShop,
  ChannelType.OppoAd,
  ChannelType.VivoShop,
  ChannelType.VivoAd,
];

export async function onClickQuitGame(): Promise<void> {
  playClickAudio();
  if (isThisPfid(QUIT_AT_ONCE)) application.ins.exit();
  else if (isKSong()) {
    const flowers = SwitchControl.isHaveFlower ? await mathSurplusFlower() : 0;
    void (flowers > 0 ? ui.waitsOpen(apc.KsongQuitDialog2) : ui.waitsOpen(apc.KsongQuitDialog));
  } else tipsUI.ask('您确定退出游戏吗？', () => application.ins.exit());
}

/** @outside */
export const noDiamondToBuyTips = (onLeave?: () => void): void => askForDiamonds(onLeave, undefined, GO_SHOPPING);

/** Makes an offer for too few beans, if offers are allowed. @outside */
export async function specialRechargeShow(gameType: number): Promise<void> {
  if (maySell()) await showNoBeansTwoDialog(gameType);
  else toast.show('豆子不足');
}

export async function showNoBeansTwoDialog(needGameType: number): Promise<void> {
  if (game.SCENE === Scene.Room) await ui.waitsOpen(apc.NoBeanTwoDialog, { needGameType, closeCb() {} });
  else await ui.waitsOpen(apc.FunPackDialog);
}
