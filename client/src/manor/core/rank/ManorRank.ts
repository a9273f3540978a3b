import { react } from '#client/framework/reactive/react-index.ts';
import { err, type Result } from '#client/framework/shared/task/result.ts';
import type { Message } from '#protocol/messages.ts';
import { read, NO_REPLY } from '../../../net/ask.ts';

type Reply = Message<'manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO'>;
export type FarmRanking = NonNullable<Reply['rankInfos']>;
export type FarmRankEntry = FarmRanking['rlist'][number];

/** The farm's leaderboards, as last loaded. */
export class ManorRank {
  @react rankMap = new Map<number, FarmRanking>();

  async commandRank(rankType: number): Promise<Result<Reply>> {
    const names = ['C2S_MANAGE_RANKINGS_INFO', 'S2C_MANAGE_RANKINGS_INFO'] as const;
    const reply = await read('manage_hall_cmd', names, { rankType });
    if (!reply.ok) return reply;
    const { rankInfos } = reply.value;
    if (!rankInfos) return err(NO_REPLY);
    // Updates the existing object, so that screens which hold it see the new ranks.
    const known = this.rankMap.get(rankType);
    if (known) Object.assign(known, rankInfos);
    else this.rankMap.set(rankType, rankInfos);
    return reply;
  }

  getSelfRank(rankType: number): FarmRankEntry | null | undefined {
    return this.rankMap.get(rankType)?.selfInfo;
  }
}
