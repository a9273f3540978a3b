import { PALSystemInfo_QQGame } from '../wechat/wechat-sysInfo.ts';

export class PALSystemInfo_HuaweiRuntime extends PALSystemInfo_QQGame {
  protected override askHost(): Record<string, unknown> | undefined {
    return qg.getSystemInfoSync();
  }

  override getMenuButton(): null {
    return null;
  }
}

export class PALSystemInfo_OppoRuntime extends PALSystemInfo_HuaweiRuntime {}
