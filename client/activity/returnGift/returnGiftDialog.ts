import { bind, Label, type Node, Node as NodeType } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { lobby } from '#client/core/data/lobby.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import {
  DAY_SECONDS,
  HOUR_SECONDS,
  MINUTE_SECONDS,
  secondTimestamp2TimeDH,
} from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { showRewards } from '../shared/showRewards.ts';
import { type DayGift, giftItem } from './giftItem.ts';

declare global {
  interface Doors {
    ReturnGiftDialog?: typeof returnGiftDialog;
  }
}

const OPEN = 1;

const now = (): number => serverNow() / 1000;

/** Rewards for returning players, one for each of seven login days. */
export class returnGiftDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].returnGift.returnGiftDialog;

  @bind(Label) lbl_time!: Label;
  @bind(List) list_gift!: List;
  @bind(NodeType) btn_quit!: Node;
  @bind(NodeType) btn_help!: Node;
  @bind(NodeType) btn_get!: Node;
  @bind(NodeType) btn_play!: Node;
  _giftData: DayGift[] = [];
  _rewardState = 0;
  _surplusTime = 0;
  _endTime = 0;
  _timeSum = 0;

  override onInit(): void {
    onTap(this.btn_quit, this.onClickClose, this);
    onTap(this.btn_help, this.openRules, this);
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_play, this.goPlay, this);
    this.btn_get.active = this.btn_play.active = false;
    onNewDay(this, () => this.load());
  }

  override onOpen(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    this.btn_get.active = this.btn_play.active = false;
    let isAnswered = false;
    const gift = await readWeb(this, async () => {
      const reply = await httpSend.returnGiftInit();
      isAnswered = Boolean(reply.dt.res);
      return reply;
    });
    if (!gift) {
      if (!this.isValid || !isAnswered) return;
      SwitchControl.returnGift = 0;
      this.onClickClose();
      return;
    }
    const { surplusTime, status, reward } = gift;
    this.setTime(surplusTime);
    this._giftData = reward;
    this._rewardState = status;
    user.redPointStatus.returnGift = status === OPEN ? 1 : 0;
    this.list_gift.numItems = reward.length;
    this.btn_get.active = status === OPEN;
    this.btn_play.active = status !== OPEN;
  }

  onRenderGiftList(cell: Node, index: number): void {
    cell.getComponent(giftItem)!.init(index, this._giftData[index]!);
  }

  // ---- the time left

  private setTime(seconds: number): void {
    this._surplusTime = seconds;
    this.lbl_time.string = secondTimestamp2TimeDH(seconds, '天', '小时', '分');
    this._endTime = now() + seconds;
    this.retainer.unschedule(this.tick);
    this.retainer.schedule(this.tick, 1);
  }

  /** On the last day the countdown is updated every minute. Before that, an hourly update of the data is enough. */
  private readonly tick = (): void => {
    if (now() >= this._endTime) {
      this.onClickClose();
      return;
    }
    this._timeSum++;
    if (this._surplusTime < DAY_SECONDS && this._timeSum >= MINUTE_SECONDS) {
      this.setTime(this._surplusTime - MINUTE_SECONDS);
      this._timeSum = 0;
    } else if (this._timeSum >= HOUR_SECONDS) {
      this._timeSum = 0;
      void this.load();
    }
  };

  // ---- taps

  private async claim(): Promise<void> {
    const rewards = await ask(this, () => httpSend.returnGiftGet(), {}, { late: true });
    if (!rewards) return;
    showRewards(
      '回归大礼',
      Object.values(rewards).map(({ tid, num }) => ({ id: tid, num })),
    );
    if (this.isValid) void this.load();
  }

  private goPlay(): void {
    this.onClickClose();
    const hall = ui.get(apc.newHall!);
    if (game.SCENE === Scene.Farm) void farm.manor?.exit?.();
    else if (game.SCENE === Scene.Lobby && hall) {
      lobby.secondhallType = GamePattern.CLASSIC;
      hall.setIntoHall();
    }
  }

  private openRules(): void {
    void ui.waitsOpen(Rules_Dialog, { actType: 'returnGift' });
  }
}

apc.defineVar('ReturnGiftDialog', returnGiftDialog);
