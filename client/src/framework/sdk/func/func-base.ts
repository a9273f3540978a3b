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

/** Small services of the host. */
export class PALFunc {
  showModal(_options: ModalOptions): void {
    logger.unsupport('showModal');
  }
  /** The words tell what has been copied. */
  setCopyData(_text: string, _words?: string): void {
    logger.unsupport('setCopyData');
  }
  /** With a card that carries the text. */
  openCustomerServiceConversation(_withCard = false, _text = ''): void {
    logger.unsupport('openCustomerServiceConversation');
  }
  /** A picture of a part of the screen. */
  toTempFilePath(_options: Screenshot): void {
    logger.unsupport('toTempFilePath');
  }
  requestSubscribeMessage(_template: string, _answered?: SubscribeAnswer, _failed?: (code: unknown) => void): void {
    logger.unsupport('requestSubscribeMessage');
  }
}
