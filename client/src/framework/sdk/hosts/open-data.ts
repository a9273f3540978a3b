// The player's data for the host's friend rankings.

import { apc } from '#client/framework/apc.ts';
import { logger } from '#engine/log.ts';
import { ask, type HostFriend, succeeds } from './hosts.ts';

const log = logger('host');

declare global {
  interface ApcMembers {
    openDataControler: typeof openDataControler;
  }
}

export const openDataType = { GRADE_KEY: 'GRADEDATA', BEAN_KEY: 'BEANDATA' } as const;

export interface OpenDataGrade {
  grade: number;
  subgrade: number;
  star: number;
  /** Milliseconds since 1970. */
  updateTime: string;
  v_type: number;
  version: string;
  wxgame: { score: number; update_time: number };
  qqgame: { score: number; update_time: number };
}

interface UserData extends Pick<HostFriend, 'avatarUrl' | 'nickname' | 'openid'> {
  Data: unknown;
}

const store = (key: string, value: string): Promise<boolean> =>
  succeeds((ends) => wx.setUserCloudStorage({ KVDataList: [{ key, value }], ...ends }));

async function told(what: string, stored: Promise<boolean>): Promise<boolean> {
  const isStored = await stored;
  log.info(`${what}数据上报${isStored ? '成功' : '失败'}`);
  return isStored;
}

/** Null if it is missing or no JSON. */
function valueOf(entries: readonly { value: string }[] | undefined): unknown {
  try {
    return JSON.parse(entries?.[0]?.value ?? 'null');
  } catch {
    return null;
  }
}

export const openDataControler = {
  uploadOpenData: (key: string, value: unknown): Promise<boolean> => told('段位', store(key, JSON.stringify(value))),
  /** Stores the text unchanged. */
  uploadOpenDataForQQRank: (key: string, value: string): Promise<boolean> => told('游戏豆', store(key, value)),
  /** @outside */
  uploadHuDongOpenData: (key: string, value: unknown): Promise<boolean> => store(key, JSON.stringify(value)),

  /** @outside */
  async getSelfOpenData(key: string): Promise<unknown> {
    const reply = await ask<{ KVDataList: { value: string }[] }>(
      (ends) => wx.getUserCloudStorage({ keyList: [key], ...ends }),
      () => log.info('获取自己的开放数据失败'),
    );
    return valueOf(reply?.KVDataList);
  },

  /** @outside */
  async getFriendOpenData(key: string): Promise<UserData[]> {
    const reply = await ask<{ data: HostFriend[] }>(
      (ends) => wx.getFriendCloudStorage({ keyList: [key], ...ends }),
      () => log.info('获取好友的开放数据失败'),
    );
    return (reply?.data ?? []).map(({ KVDataList, avatarUrl, nickname, openid }) => ({
      avatarUrl,
      nickname,
      openid,
      Data: valueOf(KVDataList),
    }));
  },
};

apc.defineVar('openDataControler', openDataControler);
