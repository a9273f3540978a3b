import { PALApplication } from '../../app-base.ts';

/** The page is visible as long as the host's view shows it. */
export class PALApplication_WebKsong extends PALApplication {
  override exit(): void {
    thirdPartyGame.main.closeWebview();
  }
  override onShow(): void {}
  override onHide(): void {}
  override offShow(): void {}
  override offHide(): void {}
}
