import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('PALFunc');

/** Small services of the host. */
export class PALFunc {
  showModal(): void {
    logger.unsupport('showModal');
  }
  setCopyData(_text: string): void {
    logger.unsupport('setCopyData');
  }
  openCustomerServiceConversation(): void {
    logger.unsupport('openCustomerServiceConversation');
  }
  toTempFilePath(): void {
    logger.unsupport('toTempFilePath');
  }
  requestSubscribeMessage(): void {
    logger.unsupport('requestSubscribeMessage');
  }
}
