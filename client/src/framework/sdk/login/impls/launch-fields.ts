import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { loginData } from '../../../../gameUi/login/data/LoginData.ts';
import { device } from '../../device/device-entry.ts';

interface Launch {
  scene?: number;
  query?: Record<string, unknown>;
}

/** Fields for the web login that describe how the host opened the game. `shared`: the scene numbers of friends' cards. */
export async function launchFields(shared: readonly number[]): Promise<object> {
  const { scene = 0, query = {} } = (loginData.phpDataCrl.appOpenInfo ?? {}) as Launch;
  const friend = query.uid ?? '';
  const nested = query.tag ? (query.query as { tag?: string } | undefined)?.tag : undefined;
  const { networkType: network } = await device.ins.getNetWorkType();
  return {
    fromUid: friend,
    device: sys.Model,
    ShareRedUid: friend,
    helpUid: '',
    network,
    channel: user.channel ?? '',
    shareType: shared.includes(scene) ? '1179' : (nested ?? ''),
    queryDiy: JSON.stringify(query),
  };
}
