import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { GameJsonMgr } from '#client/src/gameJson/main/GameJsonManager.ts';
import { logger } from '#engine/log.ts';
import { PHRASES } from '#protocol/phrases.ts';

const log = logger('table');

declare global {
  interface Doors {
    roomChatDataCfg?: ChatTextConfig;
  }
  interface HubEvents {
    /** The list of phrases has changed. */
    UPDATE_CHATINFO: [];
  }
}

export interface PhraseEntry {
  text: string;
  /** Addresses of the recordings; "" for none. */
  audioUrl: { man: string; woMan: string };
  /** Seconds that the chat bubble stays. */
  duration: number;
}

const ATTEMPTS = 3;

/** Phrases of the table's chat: a built-in list until the remote settings arrive. */
class ChatTextConfig {
  _cfg: PhraseEntry[] = PHRASES.map(([text, duration]) => ({ text, audioUrl: { man: '', woMan: '' }, duration }));
  /** True once the remote list has loaded. */
  _isUpdateCfg = false;

  getCfg(): readonly PhraseEntry[] {
    if (!this._isUpdateCfg) void this.loadRemoteJson();
    return this._cfg;
  }

  async loadRemoteJson(): Promise<void> {
    const { cfgNew } = ConfigMgr.serverCfg;
    for (let tries = 0; cfgNew && tries < ATTEMPTS && !this._isUpdateCfg; tries++) {
      const file = await GameJsonMgr.loadRemoteJsonData(cfgNew, 'gameCommonJson');
      if (file) {
        this.take(file.json as { chatCfg?: { magcfg?: PhraseEntry[] } } | null);
        return;
      }
    }
  }

  private take(settings: { chatCfg?: { magcfg?: PhraseEntry[] } } | null): void {
    if (!settings?.chatCfg) {
      log.info('配置文件没有chatCfg对象');
      return;
    }
    const { magcfg } = settings.chatCfg;
    if (!Array.isArray(magcfg)) return;
    this._cfg = magcfg;
    this._isUpdateCfg = true;
    events.emit('UPDATE_CHATINFO');
  }
}

export const roomChatDataCfg = new ChatTextConfig();
apc.defineVar('roomChatDataCfg', roomChatDataCfg);
