import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { updateWxClubData } from '#client/src/common/mod/functions/reports.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus, SUCCESS } from '#protocol/numbers.ts';
import type { Task } from '#protocol/webApi.ts';
import { GameCircleTaskItem } from './GameCircleTaskItem.ts';

declare global {
  interface Doors {
    GameCircleDialog?: typeof GameCircleDialog;
  }
}

/** A refusal with the service's own field names. */
interface Refusal {
  messsage?: string;
  message: string;
}

/** Sorts tasks: claimable ones first, completed ones last. */
const PLACES = { [RewardStatus.Claimable]: 0, [RewardStatus.None]: 1, [RewardStatus.Claimed]: 2 };
const placeOf = ({ status }: Task): number => PLACES[status as keyof typeof PLACES];

/** Tasks in the game's community on the host (game circle). */
export class GameCircleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].gameCircleDialog.prefab.gameCircleDialog;

  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  private tasks: Task[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.retainer.on('ON_GAME_SHOW', () => void this.load(), this);
    this.list.numItems = 0;
    void this.load();
  }

  private async load(): Promise<void> {
    await updateWxClubData();
    const { code, dt } = await httpSend.gameCircleInit();
    if (code !== SUCCESS || !dt.res || !this.isValid) return;
    if (dt.res.code !== SUCCESS) {
      const { messsage, message } = dt.res as Refusal;
      toast.show(messsage || message);
      return;
    }
    const { task } = dt.res.data as { task: Task[] };
    this.tasks = task.toSorted((a, b) => placeOf(a) - placeOf(b));
    this.list.numItems = task.length;
    user.redPointStatus.gameCircle = task.some(({ status }) => status === RewardStatus.Claimable) ? 1 : 0;
  }

  onTask(row: Node, index: number): void {
    row.getComponent(GameCircleTaskItem)!.init(this.tasks[index]!, () => void this.load(), this.list.scrollView);
  }
}

apc.defineVar('GameCircleDialog', GameCircleDialog);
