import { R } from '#client/core/common/reference/R.ts';
import { TeachDialog } from '../shared/TeachDialog.ts';

const { gift } = R['activity-assets'].texture;

export class ShareTalkTeachDialog extends TeachDialog {
  protected override readonly steps = [
    ['1、点击复制话题按钮进行复制话题', gift.record],
    ['2、关闭小程序，进入到朋友圈，长按发表朋友圈', gift.circle],
    ['3、点击粘贴复制话题内容', gift.sign],
    ['4、发表朋友圈', gift.friend],
    ['5、点击朋友圈的话题搜索到【Tovrak斗地主】', gift.spark],
    ['6、点击搜索出来的【Tovrak斗地主】小游戏进入到游戏内', gift.welfare],
  ] as const;
}
