import { apc } from '#client/framework/apc.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { logger } from '#engine/log.ts';
import type { ShareScene } from '#protocol/webApi.ts';
import { SHARE_FOLDER } from './mod/shareMessage.ts';

const log = logger('common');

declare global {
  interface ApcMembers {
    shareCfg: ShareCfgMgr;
  }
}

type SceneKey =
  | 'luckyDraw'
  | 'inviteFriend'
  | 'taskInvite'
  | 'skinRed'
  | 'noLoss'
  | 'normal'
  | 'skyWildPoker'
  | 'friendRoom'
  | 'meetGift';
type Key = string | number;

/** Key of a choice that applies to every game pattern. */
const ALL = '999';
const ANY = -1;

const pick = <T>(list: readonly T[]): T | undefined => list[random(0, list.length - 1)];

function textOf(texts: Record<string, string>, key: Key | undefined): string {
  const known = key ?? pick(Object.keys(texts)) ?? 0;
  return texts[known] ?? Object.values(texts)[0] ?? '';
}

/** Pictures and titles for sharing, sent with the login. */
class ShareCfgMgr {
  pic: Record<string, string> = {};
  text: Record<string, string> = {};
  cfg: Record<string, ShareScene> = {
    normal: { path: ['1'], text: ['2'], settings: { type: 1, info: { [ALL]: [{ pathIndex: 0, textIndex: 0 }] } } },
  };
  urlPrefix = SHARE_FOLDER;
  normalInfo = { path: '', text: '' };

  getTargetCfg({ key, gamePattern }: { key: SceneKey; gamePattern?: number }): { path: string; text: string } {
    const scene = Object.hasOwn(this.cfg, key) ? this.cfg[key] : undefined;
    if (!scene) {
      log.error(key, ' 无法获取正确配置');
      return this.normalInfo;
    }
    const { type, info } = scene.settings;
    const target = type === 1 ? ALL : type === 2 ? String(gamePattern ?? ALL) : '';
    const choice = pick(info[target] ?? []) ?? { pathIndex: ANY, textIndex: ANY };
    const keyOf = (index: number | undefined, list: readonly Key[]) => (index === ANY ? pick(list) : index);
    return {
      path: this.urlPrefix + textOf(this.pic, keyOf(choice.pathIndex, scene.path)),
      text: textOf(this.text, keyOf(choice.textIndex, scene.text)),
    };
  }
}

export const shareCfg = new ShareCfgMgr();

apc.defineVar('shareCfg', shareCfg);
