// What the leaderboards need of the farm's models.
import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { Message } from '#client/protocol/messages.ts';

export type FarmRanking = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO'>['rankInfos']>;
export type FarmRankEntry = FarmRanking['rlist'][number];

interface FarmRankService {
  rankMap: ReadonlyMap<number, FarmRanking>;
  commandRank(board: number): Promise<Result<unknown>>;
  getSelfRank(board: number): FarmRankEntry | null | undefined;
}
interface FarmMap {
  view: { enterOtherMap(map: unknown): unknown };
}
type Farm = { map?: FarmMap } | undefined;
interface Services {
  rank?: FarmRankService;
  friend?: {
    commandLookFriend(uid: number): Promise<Result<{ manageInfo: unknown }>>;
    changeAccessPlayer(farm: unknown): unknown;
  };
}
/** `accessPlayer` is being visited, `lastAccessPlayer` was before. */
type Visits = { accessPlayer?: Farm; lastAccessPlayer?: Farm };

const own = (): Services => (apc.manorPlayer ?? {}) as Services;

/** Null while the farm has no leaderboards. */
export const farmRanks = (): FarmRankService | null => own().rank ?? null;

/** Goes to see another player's farm; the leaderboards close. `scene`: where the player was before they opened. */
export function visitFarm(uid: number, scene: number): Promise<unknown> {
  return apc.moduleDispatcher.toManorDoSomething(async () => {
    const { friend } = own();
    const result = await friend?.commandLookFriend(uid);
    if (!result?.ok) {
      toast.show(result ? String(result.err) : '敬请期待');
      return;
    }
    const view = ui.get(apc.NewRankView);
    if (view) ui.close(view);
    const visits = apc.manor as unknown as Visits;
    visits.lastAccessPlayer = visits.accessPlayer;
    friend!.changeAccessPlayer(result.value.manageInfo);
    const shown = visits.lastAccessPlayer?.map ?? (apc as { manorMap?: FarmMap }).manorMap;
    shown?.view.enterOtherMap(visits.accessPlayer?.map);
  }, scene);
}
