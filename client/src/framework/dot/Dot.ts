import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { logger } from '#engine/log.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { device } from '../sdk/device/device-entry.ts';
import { SwitchControl } from '../utils/SwitchControl.ts';
import DotData, { type DotEntry, type DotRecord } from './DotData.ts';

const log = logger('reports');

interface DotOptions {
  gameType?: number;
  baseScore?: number;
  /** Sent at once, by itself. */
  nowDot?: boolean;
}

/** Records tracking points and sends them in batches, without waiting for a reply. */
class Dot {
  async pickDot(entry: DotEntry, data: string | null = '', options: DotOptions = {}): Promise<void> {
    if (Number(SwitchControl.dotSwitch) === 0) return;
    const { networkType } = await device.ins.getNetWorkType();
    const screen = numberOf(entry);
    if (!screen) return;
    const record: DotRecord = {
      screen,
      lasttime: DotData.lastTime || Number(storage.get('DotLastTime')),
      network: networkType || 'unkown',
      time: Date.now(),
      data,
      gametype: options.gameType || 0,
      basescore: options.baseScore || 0,
      os: device.ins.os,
    };
    DotData.lastTime = record.time;
    if (options.nowDot) {
      this.send([record]);
      return;
    }
    DotData.data.push(record);
    if (DotData.data.length >= user.dotLength) this.sendAll();
  }

  /** Sends all queued records, for example when the page is hidden. */
  sendAll(): void {
    this.send(DotData.data.splice(0));
  }

  private send(records: DotRecord[]): void {
    storage.set('DotLastTime', String(DotData.lastTime));
    void httpSend.sendDot(records);
  }
}

function numberOf(entry: DotEntry): string {
  try {
    return String(entry[0] ?? '');
  } catch (error) {
    log.info('打点去0索引出错', error);
    return '';
  }
}

export default new Dot();
