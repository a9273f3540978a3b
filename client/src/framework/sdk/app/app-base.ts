import { game } from '#engine';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('app');
type Callback = (options?: object) => void;

/** The life cycle of the program on its host. */
export class PALApplication {
  event = { onError: new TinyEvent(), onMemoryWarning: new TinyEvent(), onUnhandleRejection: new TinyEvent() };

  restart(): void {
    game.restart();
  }
  exit(): void {
    game.end();
  }
  onShow(callback: Callback): void {
    game.on('show', callback);
  }
  onHide(callback: Callback): void {
    game.on('hide', callback);
  }
  offShow(callback: Callback): void {
    game.off('show', callback);
  }
  offHide(callback: Callback): void {
    game.off('hide', callback);
  }
  getLaunchOptionsSync(): object {
    logger.unsupport('getLaunchOptionsSync');
    return {};
  }
  getEnterOptionsSync(): object {
    logger.unsupport('getEnterOptionsSync');
    return {};
  }
  /** For mini-games: asks the player to restart with the new version. */
  customOnUpdateReady(_isUpdate: boolean, _restart: () => void): void {
    logger.unsupport('customOnUpdateReady');
  }
  setKeepScreenOn(_on: boolean): void {
    logger.unsupport('setKeepScreenOn');
  }
  /** "sort" is a short vibration. */
  vibrate(_kind?: string): void {
    logger.unsupport('vibrate');
  }
  /** Opens another mini-game of the host. */
  navigateToMiniProgram(_target?: { appid: string | number; path: string; callback?: () => void }): void {
    logger.unsupport('navigateToMiniProgram');
  }
}
