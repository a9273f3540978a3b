import { R } from '#client/core/common/reference/R.ts';
import { TeachDialog } from '../shared/TeachDialog.ts';

const { gift } = R['activity-assets'].texture;

export class MeetGiftTeachDialog extends TeachDialog {
  protected override readonly steps = [
    ['1、点击右上角圆圈', gift.circle],
    ['2、找到刚刚分享的群聊，并点击刚刚分享的卡片再次进入', gift.friend],
    ['3、获得奖励', gift.welfare],
  ] as const;
}
