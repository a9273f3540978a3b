import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { SUCCESS } from '#protocol/numbers.ts';

const log = logger('lobby');

type Rules = Message<'common', 'S2C_TITLE_REWARD_INFO'>;
type Query = Message<'common', 'S2C_SEASON_TITLE_QUERY'>;
export type Title = [level: number, imprints: number];

declare global {
  interface Doors {
    TitleRulesData?: TitleRules;
  }
}

const BUSY = 303;
const NO_REPLY = 404;

/** The rules of season titles, as sent by the game server. The push handler fills the lists, highest title first. */
class TitleRules {
  titleLevelInfo: Rules['lInfo'] = [];
  /** The player's highest title so far. */
  maxLevel = 0;
  titleRewardInfo: Rules['aInfo'] = [];
  titleScoreInfo: Rules['sInfo'] = [];
  titleMultipleInfo: Rules['mInfo'] = [];
  isGeted = false;
  private isBusy = false;

  /** Loads the rules. True once they are there, false while a request is under way. */
  async getInfo(): Promise<boolean> {
    if (this.isGeted) return true;
    if (this.isBusy) return false;
    this.isBusy = true;
    const reply = await mainSocket.sendSync(
      ['common', 'C2S_TITLE_REWARD_INFO'],
      null,
      ['common', 'S2C_TITLE_REWARD_INFO'],
      { timeout: 4000 },
    );
    this.isBusy = false;
    this.isGeted = Boolean(reply);
    return this.isGeted;
  }

  /** Asks which title a player with this one will have in the next season. */
  async getSesaonInfo(title: Title): Promise<{ code: number; data: Query | null }> {
    log.info('发送的数据：', title);
    if (this.isBusy) return { code: BUSY, data: null };
    this.isBusy = true;
    const reply = await mainSocket.sendSync(
      ['common', 'C2S_SEASON_TITLE_QUERY'],
      { title },
      ['common', 'S2C_SEASON_TITLE_QUERY'],
      { timeout: 2000 },
    );
    this.isBusy = false;
    if (reply) return { code: SUCCESS, data: reply.data };
    toast.show('查询超时');
    return { code: NO_REPLY, data: null };
  }
}

export const TitleRulesData = new TitleRules();
apc.defineVar('TitleRulesData', TitleRulesData);
