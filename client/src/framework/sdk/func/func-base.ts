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

export interface Screenshot {
  x: number;
  y: number;
  width: number;
  height: number;
  destWidth: number;
  destHeight: number;
  fileType: string;
  quality: number;
  callback: (result: { tempFilePath?: string }) => void;
}
export type SubscribeAnswer = (template: string, isAccepted: boolean) => void;

/** Various small functions of the host. */
export class PALFunc {
  showModal(_options: ModalOptions): void {
    logger.unsupport('showModal');
  }
  /** Copies a text and shows a message. */
  setCopyData(_text: string, _words?: string): void {
    logger.unsupport('setCopyData');
  }
  /** `withCard` adds a card with the text. */
  openCustomerServiceConversation(_withCard = false, _text = ''): void {
    logger.unsupport('openCustomerServiceConversation');
  }
  /** Saves a part of the screen as a picture. */
  toTempFilePath(_options: Screenshot): void {
    logger.unsupport('toTempFilePath');
  }
  requestSubscribeMessage(_template: string, _answered?: SubscribeAnswer, _failed?: (code: unknown) => void): void {
    logger.unsupport('requestSubscribeMessage');
  }
}
