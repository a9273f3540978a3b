import { logger } from '#engine/log.ts';
import { android, ios } from '../../../../app/shell.ts';
import { PALFunc } from '../../func-base.ts';
import { showContact, tellCopied } from '../customer-service.ts';

const log = logger('host');

const COPIED = 1;

export class PALFunc_Android extends PALFunc {
  protected copy(text: string): number {
    return android.number('copyToClipboard', text);
  }
  override setCopyData(text: string): void {
    const result = this.copy(text);
    log.info('复制结果：', result);
    tellCopied(result === COPIED);
  }
  override openCustomerServiceConversation(): void {
    showContact();
  }
}

export class PALFunc_IOS extends PALFunc_Android {
  protected override copy(text: string): number {
    return Number(ios('iOSBridge', 'copyToClipboard:', text));
  }
}
