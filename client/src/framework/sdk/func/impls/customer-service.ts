import { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';

/** For hosts without a chat of their own: shows how to reach the customer service. */
export const showContact = (): void =>
  void ui.waitsOpen(R['activity-assets'].intoRes(Prefab, 'notice', 'prefab', 'ChatToNoticeDialog'));

export const tellCopied = (isCopied: boolean, words = '复制成功'): void =>
  toast.show(isCopied ? words : '复制失败', false);
