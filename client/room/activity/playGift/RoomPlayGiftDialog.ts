import { bind, type Node, Node as NodeType, stopTweens, SpriteFrame, sys, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType, type RewardEntry } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask, claim } from '#client/src/net/ask.ts';
import { ItemID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind, isSkinKind } from '#protocol/numbers.ts';
import { ResultPlayGiftCrl } from '../../main/result/act/playGfit/ResultPlayGiftCrl.ts';
import { rData } from '../../main/tableinfo/RData.ts';

type Claim = Message<'common', 'S2C_EXTRA_ADD_REWARD'>;
type Reward = Claim['rewards'][number];

const TITLE = '对局礼盒';
const HERO = 5;
const BEANS = [1, 50];
const DAY_SECONDS = 86_400;
const FREE_LOOK = 1;
const FREE_PROP = 2;
/** Id of a prop to throw, which has no item id. */
const THROWN = -111;
/** Storage key: 1 once the dialog has been closed, 2 once it was opened again. */
const SEEN = 'firstCloseRoomPlayGift';

function noteOf({ isChange, preType, prePropId, cnt, endTime, useCount }: Reward): string {
  if (isChange === 1) {
    const { name = '' } = ConfigMgr.getConfigInfo(preType, prePropId);
    return `已拥有${ConfigMgr.getPropTypeName(preType)}${name},自动转换为${calcValueZh(cnt)}游戏豆`;
  }
  if (endTime <= 0 || useCount <= 0) return '';
  const days = Math.ceil(Math.floor(endTime - serverNow() / 1000) / DAY_SECONDS);
  return `该道具为局数限制道具，${days}天后过期`;
}

/** Gift box for a number of hands played. Opening it claims the content. */
export class RoomPlayGiftDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].playGift.prefab.playGiftDialog;

  @bind(NodeType) nd_light!: Node;
  @bind(NodeType) nd_giftBox!: Node;
  @bind(NodeType) btn_close!: Node;
  @bind(NodeType) btn_open!: Node;
  override touchMask = false;
  override needTween = false;
  private isAnimating = false;
  private boxY = 0;

  override onInit(): void {
    this.boxY = this.nd_giftBox.y;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_open, this.openBox, this);
    this.enter();
  }

  override onOpen(): void {
    playGain(R.gameSound.sound.synthesis.up);
    this.enter();
    void Dot.pickDot(DotData.dotName.playGiftAct_exposure);
    if (sys.storage.get(SEEN) !== '1') return;
    sys.storage.set(SEEN, '2');
    void Dot.pickDot(DotData.dotName.playGiftAct_clickCloseFirstToOpen);
  }

  override onClickClose(): void {
    if (this.isAnimating) return;
    void Dot.pickDot(DotData.dotName.playGiftAct_clickClose);
    super.onClickClose();
  }

  override onClose(): void {
    if (sys.storage.get(SEEN) !== '2') sys.storage.set(SEEN, '1');
  }

  // ---- the box

  private setButtons(isShown: boolean): void {
    this.btn_close.active = this.btn_open.active = isShown;
  }

  private rest(): void {
    stopTweens(this.nd_light);
    stopTweens(this.nd_giftBox);
  }

  private enter(): void {
    const { nd_giftBox: box, nd_light: light, boxY: y } = this;
    this.rest();
    this.isAnimating = true;
    this.setButtons(false);
    Object.assign(light, { scale: 0, angle: 0 });
    Object.assign(box, { scale: 0, x: 0, y });
    tween(box).to(0.2, { scaleX: 0.8, scaleY: 1.2 }).start();
    tween(box)
      .to(0.3, { y: y + 100 }, { easing: 'quadOut' })
      .to(0.2, { y })
      .to(0.1, { scaleX: 1.2, scaleY: 0.4 })
      .to(0.1, { scaleX: 1, scaleY: 1 })
      .call(() => {
        tween(light).to(0.6, { scale: 2 }).start();
        tween(light)
          .repeatForever(tween(light).by(5, { angle: -360 }))
          .start();
        this.setButtons(true);
        this.isAnimating = false;
      })
      .start();
  }

  private openBox(): void {
    if (this.isAnimating) return;
    this.isAnimating = true;
    const { nd_giftBox: box, nd_light: light } = this;
    this.rest();
    box.scale = 1;
    tween(light).to(0.7, { scale: 4 }).start();
    tween(light)
      .repeatForever(tween(light).by(1, { angle: -360 }))
      .start();
    this.setButtons(false);
    const shake = tween(box).by(0.03, { x: -10 }).by(0.03, { x: 10 }).by(0.03, { x: 10 }).by(0.03, { x: -10 });
    tween(box).repeatForever(shake).start();
    tween(box)
      .to(0.7, { scale: 1.3 })
      .call(() => void this.claim())
      .start();
  }

  private async claim(): Promise<void> {
    const names = ['C2S_EXTRA_ADD_REWARD', 'S2C_EXTRA_ADD_REWARD'] as const;
    const gift = await ask(this, claim('common', names, null, {}, { failure: '领取奖励失败' }));
    if (!this.isValid) return;
    if (!gift) {
      this.enter();
      return;
    }
    const { totalCount, unReward, rewards } = gift;
    Object.assign(ResultPlayGiftCrl, { isShow: false, isGetReward: true, totalCount });
    ResultPlayGiftCrl.SurplusCount = totalCount;
    if (unReward > 0) this.showForNextHand(unReward);
    else this.showRewards(rewards);
    ui.close(this);
  }

  // ---- what was in it

  private showRewards(rewards: readonly Reward[]): void {
    let usable: Reward | null = null;
    const propInfo = rewards.map((reward): RewardEntry => {
      const { id, type, cnt } = reward;
      const isMoney = BEANS.includes(id);
      const useCount = isMoney ? 0 : reward.useCount;
      if (isMoney) usable = null;
      else if (type === HERO || useCount > 0) usable = reward;
      const changeTips = noteOf(reward);
      return {
        id,
        type,
        num: cnt,
        additionalTag: 'headUrl',
        useCount,
        ...(changeTips && { changeTips }),
      };
    });
    showBox(propInfo, usable);
  }

  private showForNextHand(kind: number): void {
    if (kind === FREE_LOOK) {
      showBox([
        {
          id: ItemID.FirstLook,
          num: 1,
          type: GoodKind.Item,
          customName: '看底牌',
          changeTips: '下一局可免费使用一次看底牌',
        },
      ]);
      return;
    }
    rData.addTemporayProp(FREE_PROP);
    events.emit('S2C_EMOTICON_INFO');
    const customImgUrl = R.common.intoRes(SpriteFrame, 'rose');
    const changeTips = '下一局可免费使用一次互动表情';
    showBox([{ id: THROWN, num: 1, type: 0, customName: '互动表情', customImgUrl, changeTips }]);
  }
}

function showBox(propInfo: RewardEntry[], usable: Reward | null = null): void {
  const { COMMON, USING } = BtnType;
  ManorRewardDialog.showUI({
    propInfo,
    dialogData: {
      title: TITLE,
      btnType: usable ? USING : COMMON,
      ...(usable && { callBack: { useFunc: () => use(usable) } }),
    },
  });
}

/** Clothes lead to the wardrobe, a hero's card to the lobby. */
function use({ type }: Reward): void {
  if (isSkinKind(type)) {
    void ui.waitsOpen(apc.PersonalNewDialog, { uid: user.uid, index: PageIndexType.Dress, dressType: type });
  } else if (type === HERO) void rData.quitRoomFormQuitType(0);
}
