// Claims tasks and jumps to them; shared by the pages.

import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { NO_ROOM } from '../core/task/ManorTasks.ts';
import { askForRoom } from '../core/warehouse/askForRoom.ts';

interface Claim {
  taskId: number;
  taskType: number;
}

/**
 * Claims a reward and shows it. Returns false if there was none or the server refused. `act`: the chest for this many
 * activity points.
 */
export async function claimTask({ taskId, taskType }: Claim, act?: { type: string; act: number }): Promise<boolean> {
  const claimed = await farm.player!.tasks!.commandReward(taskId, taskType);
  if (!claimed.ok) {
    if (claimed.code === NO_ROOM) askForRoom(claimed.err);
    else toast.show(claimed.err);
    return false;
  }
  const propInfo = claimed.value ?? [];
  if (propInfo.length === 0) return false;
  await ManorRewardDialog.show({ propInfo, ...(act && { actData: act }) });
  return true;
}

/** Jumps to a task. `close` is called if the jump succeeds. */
export async function goToTask(taskId: number, close?: () => void): Promise<void> {
  const gone = await farm.player!.tasks!.taskJump({ tId: taskId });
  if (gone.ok) close?.();
  else toast.show(String(gone.err));
}
