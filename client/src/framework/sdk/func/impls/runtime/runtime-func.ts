import { succeeds } from '../../../hosts/hosts.ts';
import { type ModalOptions, PALFunc } from '../../func-base.ts';
import { showContact, tellCopied } from '../customer-service.ts';

/** The quick games of Huawei and OPPO. */
export class PALFunc_HuaweiRuntime extends PALFunc {
  override showModal(options: ModalOptions): void {
    const { title, content: message, confirmText: confirmButtonText, showCancel = false, success, fail } = options;
    qg.showModal({
      title,
      message,
      confirmButtonText,
      showCancel,
      success({ confirm, cancel }) {
        if (confirm) success?.();
        else if (cancel) fail?.();
      },
    });
  }
  override setCopyData(data: string): void {
    void succeeds((ends) => qg.setClipboardData({ data, ...ends })).then(tellCopied);
  }
  override openCustomerServiceConversation(): void {
    showContact();
  }
}
