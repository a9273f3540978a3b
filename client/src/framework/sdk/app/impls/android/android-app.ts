import { android } from '../../../../app/shell.ts';
import { isOppoAndroid, isVivoAndroid } from '../../../base/utils/guard.ts';
import { SdkUtil } from '../../../SdkUtil.ts';
import { PALApplication } from '../../app-base.ts';

type Callback = (options?: object) => void;

/** The shell reports when the app is shown and hidden. */
export class PALApplication_Android extends PALApplication {
  /** Two vendors show a question of their own. */
  override exit(): void {
    if (isOppoAndroid()) android.activity('exitGame');
    else if (isVivoAndroid()) android.call('thirdSdk/VivoApi', 'exitGame');
    else super.exit();
  }
  override onShow(callback: Callback): void {
    SdkUtil.onShowSet(callback);
  }
  override onHide(callback: Callback): void {
    SdkUtil.onHideSet(callback);
  }
  override offShow(callback: Callback): void {
    SdkUtil.offShowSet(callback);
  }
  override offHide(callback: Callback): void {
    SdkUtil.offHideSet(callback);
  }
}

/** The iOS app. Its shell reports the same events. */
export class PALApplication_IOS extends PALApplication_Android {}
