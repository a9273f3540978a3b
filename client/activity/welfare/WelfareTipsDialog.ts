import { bind, bindAll, Label, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { showRewards } from '../shared/showRewards.ts';

interface Guide {
  /** 0 add to favourites, 1 follow, 2 floating window. */
  num: 0 | 1 | 2;
  cb: () => void;
  reward: number;
}

const ACCOUNT = 'Tovrak斗地主';
const PAGES = [
  {
    title: '收藏领福利',
    steps: ['1.点击右上角 “•••” 选择“添加到我的小程序”', '2.选择添加完毕后从收藏进入游戏即可获得'],
    /** The scene numbers with which the host starts the game from there. */
    scenes: [1089],
    reward: '授权奖励',
  },
  {
    title: '关注领福利',
    steps: [
      '1.点击右上角 “•••” 选择',
      `2.选择相关公众号 “${ACCOUNT}”`,
      `3.点击关注${ACCOUNT}，通过公众号进入游戏自动获得`,
    ],
    scenes: [1020, 1035, 1043],
    reward: '关注有礼',
  },
  {
    title: '添加领福利',
    steps: ['1.点击右上角 “•••” 选择“浮窗”', '2.从右侧浮窗进入游戏，即可自动获得'],
    scenes: [1131],
    reward: '关注有礼',
  },
] as const;

/** Explains what to do in the host app. Claims the reward at once if the game was started that way. */
export class WelfareTipsDialog extends UIDialog {
  declare extra: Guide;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_reward!: Label;
  @bindAll(Label) nd_steps!: Label[];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const { num, reward } = this.extra;
    const { title, steps } = PAGES[num];
    this.lbl_title.string = title;
    this.nd_steps.forEach((label, at) => (label.string = steps[at] ?? ''));
    this.lbl_reward.string = `${calcCoinUnit(reward)} 游戏豆`;
    void this.claim();
  }

  private async claim(): Promise<void> {
    const { num, cb } = this.extra;
    const kind = (num + 1) as 1 | 2 | 3;
    const { scenes, reward: title } = PAGES[num];
    if (!(scenes as readonly number[]).includes(user.sceneNum) || user.welfare[kind] !== 0) return;
    const gains = await ask(this, () => httpSend.guanzhuyouliGetReward(kind), {}, { late: true });
    if (!gains) return;
    showRewards(
      title,
      gains.map(({ rtp, tid, num: count }) => ({ id: calculateUnitID(rtp, tid), num: count })),
    );
    user.welfare[kind] = 1;
    cb();
  }
}
