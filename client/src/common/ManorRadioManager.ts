import { apc } from '#client/framework/apc.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { isObject } from '#client/framework/shared/utils/type-tests.ts';
import { logger } from '#engine/log.ts';

const log = logger('common');

declare global {
  interface Doors {
    manorRadioManager?: ManorRadioManager;
  }
}

export enum RadioSceneType {
  Manor = 0,
  Hall = 1,
}

const REMINDER = '本游戏禁止赌博，一经发现立即封停账号';
const REMINDER_SECONDS = 600;

/** Texts for the banners of the lobby and the farm. Each is shown once. */
export class ManorRadioManager {
  readonly radioList: Record<RadioSceneType, string[]> = { [RadioSceneType.Manor]: [], [RadioSceneType.Hall]: [] };
  /** Templates for the server's broadcasts, by kind: for the lobby and for the farm. */
  readonly contentText: Readonly<Record<number, readonly [hall: string, manor: string]>> = {
    1: ['恭喜{ZWF}的{ZWF}成功提升至{ZWF}级！', '恭喜{ZWF}成功提升至{ZWF}级！'],
    2: ['恭喜{ZWF}在Ambervale庄园中的个人成就达到{ZWF}星！', '恭喜{ZWF}个人成就达到{ZWF}星！'],
    3: ['恭喜{ZWF}在Ambervale庄园中取得{ZWF}周榜第{ZWF}的好成绩！', '恭喜{ZWF}取得{ZWF}周榜第{ZWF}的好成绩！'],
  };
  private reminderDue = 0;
  readonly event = { onReceived: new TinyEvent() };

  addRadio(texts: readonly string[] | Record<string, string>, scene: RadioSceneType): void {
    if (!isObject(texts)) {
      log.warn('请检查传入广播数据格式，适当修改函数', texts);
      return;
    }
    this.radioList[scene].push(...Object.values(texts));
    this.event.onReceived.emit();
  }

  /** Shows the required warning in the lobby if it is due. Returns the seconds until it is due again. */
  remind(): number {
    const now = performance.now();
    if (now >= this.reminderDue) {
      this.reminderDue = now + REMINDER_SECONDS * 1000;
      this.addRadio([REMINDER], RadioSceneType.Hall);
    }
    return (this.reminderDue - now) / 1000;
  }

  getFirstRadio(scene: RadioSceneType): string | undefined {
    if (this.radioList[scene].length === 0) log.info('暂无广播数据');
    return this.radioList[scene].shift();
  }

  getRadioListLen(scene: RadioSceneType): number {
    return this.radioList[scene].length;
  }
}

export const manorRadioManager = new ManorRadioManager();
apc.defineVar('manorRadioManager', manorRadioManager);
