import { apc } from '#client/framework/apc.ts';

/** A text with one button that closes it. */
export const notice = (txt: string): void =>
  apc.tipsUI.show({
    txt,
    needSureClose: true,
    btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'sure' },
  });
