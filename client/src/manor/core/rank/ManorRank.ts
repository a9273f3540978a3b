import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import type { Message } from '#client/protocol/messages.ts';

type Reply = Message<'manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO'>;
export type FarmRanking = NonNullable<Reply['rankInfos']>;
export type FarmRankEntry = FarmRanking['rlist'][number];

const CLOSED = -1;
const REPLY_WITHIN = { timeout: 4000 };
const NO_REPLY = '网络请求错误,请重试';

/** The farm's leaderboards, as they were loaded last. */
export class ManorRank {
  @react rankMap = new Map<number, FarmRanking>();

  async commandRank(rankType: number): Promise<Result<Reply>> {
    const reply = await apc.mainSocket.sendSync(
      ['manage_hall_cmd', 'C2S_MANAGE_RANKINGS_INFO'],
      { rankType },
      ['manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO'],
      REPLY_WITHIN,
    );
    const { errCode, rankInfos } = reply?.data ?? {};
    if (errCode === CLOSED) return err('功能未开启');
    if (errCode !== 0 || !rankInfos) return err(NO_REPLY);
    // Who holds a board sees its new places.
    const known = this.rankMap.get(rankType);
    if (known) Object.assign(known, rankInfos);
    else this.rankMap.set(rankType, rankInfos);
    return ok(reply!.data);
  }

  getSelfRank(rankType: number): FarmRankEntry | null | undefined {
    return this.rankMap.get(rankType)?.selfInfo;
  }
}
