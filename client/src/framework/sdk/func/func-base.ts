import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('PALFunc');

export interface ModalOptions {
  title: string;
  content: string;
  confirmText?: string;
  showCancel?: boolean;
  success?: () => void;
  fail?: () => void;
}

/** Small services of the host. */
export class PALFunc {
  showModal(_options: ModalOptions): void {
    logger.unsupport('showModal');
  }
  setCopyData(_text: string): void {
    logger.unsupport('setCopyData');
  }
  /** With a card that carries the text. */
  openCustomerServiceConversation(_withCard = false, _text = ''): void {
    logger.unsupport('openCustomerServiceConversation');
  }
  toTempFilePath(): void {
    logger.unsupport('toTempFilePath');
  }
  requestSubscribeMessage(): void {
    logger.unsupport('requestSubscribeMessage');
  }
}
