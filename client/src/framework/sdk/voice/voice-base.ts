import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('voice');

/** Records and plays voice messages. */
export class PALVoice {
  /** If false, the button to speak is hidden. */
  readonly canRecord: boolean = false;

  startRecord(): void {
    logger.unsupport('startRecord');
  }
  stopRecord(): void {
    logger.unsupport('stopRecord');
  }
  onStartRecord(_listener: () => void): void {
    logger.unsupport('onStartRecord');
  }
  onStopRecord(_listener: (clip: { tempFilePath: string; duration: number }) => void): void {
    logger.unsupport('onStopRecord');
  }
  onErrorRecord(_listener: (error: unknown) => void): void {
    logger.unsupport('onErrorRecord');
  }
  /** The listener gets 1 for a pause and 2 for the end. */
  playRecord(_source: string, _listener: (state: 1 | 2) => void): void {
    logger.unsupport('playRecord');
  }
  recordDataInit(): void {
    logger.unsupport('RecordDataInit');
  }
  recordDataDestory(): void {
    logger.unsupport('RecordDataDestory');
  }
}
