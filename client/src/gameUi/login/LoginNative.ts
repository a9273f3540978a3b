import { XComponent } from '#client/framework/x-component.ts';
import type { LoginUi } from './LoginUi.ts';

/** The login of the native apps, which have yet to come. */
export class LoginNative extends XComponent {
  registerRoot(_scene: LoginUi): void {}

  init(): void {}

  loginFail(): void {}

  checkIsRead(): boolean {
    return true;
  }

  hideReadArea(): void {}
}
