import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';

/** A text with one button that closes it. */
export const notice = (txt: string): void =>
  tipsUI.show({
    txt,
    needSureClose: true,
    btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'sure' },
  });
