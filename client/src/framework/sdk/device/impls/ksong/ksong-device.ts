import { sys } from '#engine';
import { logger } from '#engine/log.ts';
import { OS } from '../../../base/enums/type.ts';
import { PALDevice } from '../../device-base.ts';

const log = logger('host');

const SYSTEMS: Readonly<Record<string, OS>> = {
  iOS: OS.IOS,
  Android: OS.Android,
  Windows: OS.Windows,
  macOS: OS.Mac,
};

export class PALDevice_WebKsong extends PALDevice {
  override get os(): OS {
    const known = SYSTEMS[sys.os];
    if (!known) log.info('识别不到正确平台,按安卓处理');
    return known ?? OS.Android;
  }
}
