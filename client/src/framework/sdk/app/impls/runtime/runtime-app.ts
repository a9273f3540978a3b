import { PALApplication } from '../../app-base.ts';

type Callback = (options?: object) => void;

/** The quick games of OPPO and Huawei. */
export class PALApplication_OppoRuntime extends PALApplication {
  override exit(): void {
    qg.exitApplication({});
  }
  override onShow(callback: Callback): void {
    qg.onShow(callback as never);
  }
  override onHide(callback: Callback): void {
    qg.onHide(callback as never);
  }
  override offShow(callback: Callback): void {
    qg.offShow(callback as never);
  }
  override offHide(callback: Callback): void {
    qg.offHide(callback as never);
  }
  override getLaunchOptionsSync(): object {
    return qg.getLaunchOptionsSync?.() ?? {};
  }
  override setKeepScreenOn(keepScreenOn: boolean): void {
    qg.setKeepScreenOn({ keepScreenOn });
  }
}
export { PALApplication_OppoRuntime as PALApplication_HuaweiRuntime };
