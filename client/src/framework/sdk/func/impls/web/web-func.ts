import { type ModalOptions, PALFunc } from '../../func-base.ts';
import { showContact, tellCopied } from '../customer-service.ts';

/** All builds that run in a browser. */
export class PALFunc_Web extends PALFunc {
  /** Confirms without asking. */
  override showModal({ success }: ModalOptions): void {
    success?.();
  }

  override setCopyData(text: string, words?: string): void {
    const area = document.createElement('textarea');
    area.value = String(text);
    area.readOnly = true;
    Object.assign(area.style, { contain: 'strict', position: 'absolute', left: '-9999px', fontSize: '12pt' });
    const selection = document.getSelection();
    const selected = selection?.rangeCount ? selection.getRangeAt(0) : null;
    document.body.append(area);
    area.select();
    let isCopied = true;
    try {
      isCopied = document.execCommand('copy');
    } catch {
      isCopied = false;
    }
    tellCopied(isCopied, words);
    area.remove();
    if (!selected) return;
    selection?.removeAllRanges();
    selection?.addRange(selected);
  }

  override toTempFilePath(): void {}
  override requestSubscribeMessage(): void {}

  override openCustomerServiceConversation(): void {
    showContact();
  }
}
