import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';

/** Shows a text with a button to close it. */
export const notice = (txt: string): void =>
  tipsUI.show({
    txt,
    needSureClose: true,
    btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'sure' },
  });
