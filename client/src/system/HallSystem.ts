import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene, HandReward } from '#protocol/numbers.ts';
import { roomRewardGetTypeDot } from '../common/mod/functions/reports.ts';
import { GameSystemBase } from './base/GameSystemBase.ts';

declare global {
  interface ApcMembers {
    HallSystem: typeof HallSystem;
  }
}

/** Opens and closes the lobby. */
export class HallSystem extends GameSystemBase {
  /** Pop-ups that open with the lobby. */
  popQueueMgr!: InstanceType<NonNullable<typeof apc.HallPopQueueControl>>;

  override onCreate(): void {
    super.onCreate();
    this.viewType = apc.newHall;
    this.popQueueMgr = new apc.HallPopQueueControl!();
    events.on('S2C_ADD_REWARD', this.onAddReward, this);
  }

  onAddReward({ type }: Message<'common', 'S2C_ADD_REWARD'>): void {
    if (type !== HandReward.Beans || game.SCENE !== Scene.Lobby) return;
    roomRewardGetTypeDot(type);
    forceUpdateMoney();
    toast.show('领取成功');
    this.specialToGame(false);
  }

  specialToGame(showBankrupt = true): void {
    if (!showBankrupt || !tableModel.bankruptinfo.showBankrupt) return;
    tableModel.bankruptIsGet = false;
    tableModel.bankruptinfo.showBankrupt = false;
    void ui.waitsOpen(R['activity-assets'].bankUpDialog.prefab.bankUpDialog);
  }

  override onDestroy(): void {
    events.offThisArg(this);
    super.onDestroy();
  }
}

apc.defineVar('HallSystem', HallSystem);
