// The client's remote settings, which operators can change without a new build.

import fs from 'node:fs';
import path from 'node:path';
import { PHRASES, type Phrase } from '#protocol/phrases.ts';
import { wheelRules } from './wheel/prizes.ts';

const MORE: readonly Phrase[] = [
  ['别急，让我想一想。', 2.2],
  ['这一局看我的！', 1.8],
  ['手气真好，再来一局！', 2.4],
];
/** The phrases that players can send with one tap, in the order of their lists. */
export const SAYINGS = [...PHRASES, ...MORE];
const COUPON_RULES = {
  1: '1、观看一次视频，可以免费领取一份福券。',
  2: '2、每天可以领取的次数有限，零点重新计算。',
  3: '3、福券可以在商城兑换道具和游戏豆。',
};
const VOICES = 'art/gameSound/sound/chat';

/** The addresses of the recorded phrases, in order. Their names change with each build. */
function voicesOf(files: string, who: 'man' | 'woman'): string[] {
  const folder = `${VOICES}/chat_${who}`;
  const all = fs.existsSync(path.join(files, folder)) ? fs.readdirSync(path.join(files, folder)) : [];
  const sounds = all.filter((name) => name.endsWith('.mp3')).toSorted();
  return sounds.map((name) => `${folder}/${name}`);
}

/** `files`: folder of the built client. The result returns the settings as JSON for a client that uses this host name. */
export function settingsOf(files: string): (host: string) => string {
  return (host) => {
    const [men, women] = [voicesOf(files, 'man'), voicesOf(files, 'woman')];
    const at = (file = ''): string => file && `http://${host}/${file}`;
    const magcfg = SAYINGS.map(([text, duration], i) => ({
      text,
      audioUrl: { man: at(men[i]), woMan: at(women[i]) },
      duration,
    }));
    return JSON.stringify({ chatCfg: { magcfg }, luckyTurn: wheelRules(), freeFuQuan: COUPON_RULES });
  };
}
