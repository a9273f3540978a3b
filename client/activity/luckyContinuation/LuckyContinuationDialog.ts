import { bind, bindAll, bindOptional, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio, playDraw, playTick } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { HubPage } from '../preferentialDialog/HubPage.ts';
import { LuckyContinuationRulesDialog } from './LuckyContinuationRulesDialog.ts';
import { LuckyCountinuationRewadItem } from './LuckyCountinuationRewadItem.ts';
import { captionOf, isPack, kindOf, type Prize } from './prizes.ts';
import { delayOf, stepsOf } from './run.ts';
import { blink, glimmer } from './starLights.ts';

declare global {
  interface StoredValues {
    /** Whether the player skips the running light. */
    luckyContinueAni: boolean;
  }
}

type Drawn = Message<'dayActivity', 'S2C_HYLL_OPEN_REWARD'>['list'];
/** The dialog that is locked during a draw: this one, or the hub around it. */
interface Lockable {
  isLock: boolean;
  lockClick?: boolean;
}

const TEN = 10;
const FIRST_OTHER_KIND = 5;
const RETRY_MS = 500;
const SHORT = 1;
const OVER = 2;
const NONE_LEFT = 3;
const ALREADY_OWNED = '已拥有的表情包自动转换为钻石';

/** A draw for diamonds: a light runs along the prizes. */
export class LuckyContinuationDialog extends HubPage {
  static override PrefabRoute = R['activity-assets'].luckyContinuation.prefab.luckyContinuationDialog;
  @bindOptional(Node) btn_close: Node | null = null;
  @bind(Node) btn_rules!: Node;
  @bind(Node) btn_drawOne!: Node;
  @bind(Node) btn_drawTen!: Node;
  @bind(Label, 'btn_drawOne/row/lbl_drawPrice') priceOne!: Label;
  @bind(Label, 'btn_drawTen/row/lbl_drawPrice') priceTen!: Label;
  @bind(Toggle) btn_aniContinue!: Toggle;
  @bindAll(LuckyCountinuationRewadItem, 'nd_rewardArea') board!: LuckyCountinuationRewadItem[];
  @bindAll(Node, 'nd_starLightArea') stars!: Node[];
  data: Message<'dayActivity', 'S2C_HYLL_ACTIVITY_INFO'> | null = null;
  _isCallDraw = false;
  _isDrawing = false;
  _lastSelectId = -1;
  private root: Lockable = this;

  private get isBusy(): boolean {
    return this._isCallDraw || this._isDrawing;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_rules, this.openRules, this);
    onTap(this.btn_drawOne, () => this.draw(1), this);
    onTap(this.btn_drawTen, () => this.draw(TEN), this);
    this.btn_aniContinue.isChecked = Boolean(storage.get('luckyContinueAni'));
    glimmer(this.stars);
  }

  override onOpen(): void {
    if (this.isDialog) void this.init(null);
  }

  /** `hub`: the dialog around the page, whose tabs and close button are disabled during a draw. */
  async init(hub: Lockable | null): Promise<void> {
    this.root = hub ?? this;
    const reply = await socketSend.getLuckyContinuationInfo();
    if (!this.isValid) return;
    if (!reply) {
      toast.show('获取数据超时');
      return;
    }
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_exposure, tipStr: ['好运连连'] });
    this.fill(reply);
  }

  private fill(data: Message<'dayActivity', 'S2C_HYLL_ACTIVITY_INFO'>): void {
    this.data = data;
    data.rewadPool.forEach((prize, index) => this.board[index]?.initRender(prize, index, this._lastSelectId));
    this.priceOne.string = calcValueZh(data.pirce[0]);
    this.priceTen.string = calcValueZh(data.pirce[1]);
  }

  private lock(isLocked: boolean): void {
    this.root.isLock = isLocked;
    if ('lockClick' in this.root) this.root.lockClick = isLocked;
    this.btn_aniContinue.interactable = !isLocked;
  }

  // Drawing

  private async draw(count: 1 | typeof TEN): Promise<void> {
    if (this.isBusy || !this.data) return;
    const price = this.data.pirce[count === TEN ? 1 : 0] ?? 0;
    if (!canPay(price)) {
      askForDiamonds();
      return;
    }
    playDraw();
    this._isCallDraw = true;
    this.lock(true);
    const reply = await socketSend.getLuckyContinuationReward(count);
    this._isCallDraw = false;
    if (!this.isValid) {
      if (reply?.errCode === 0) showPrizes(reply.list, this.data.rewadPool);
      return;
    }
    this.lock(false);
    if (!reply) toast.show('请求抽奖超时，请重试');
    else if (reply.errCode === SHORT) askForDiamonds();
    else if (reply.errCode === OVER) toast.show('活动时间已过');
    else if (reply.errCode === NONE_LEFT) toast.show('今日剩余次数不足，凌晨0点刷新');
    else this.run(reply.list);
  }

  private run(drawn: Drawn): void {
    const pool = this.data!.rewadPool;
    const cells = drawn
      .map(({ pIndex }) => pool.findIndex((prize) => prize.pIndex === pIndex))
      .filter((cell) => cell >= 0 && cell < this.board.length);
    if (this.btn_aniContinue.isChecked || cells.length === 0) {
      this._lastSelectId = cells.at(-1) ?? this._lastSelectId;
      this.end(drawn);
      return;
    }
    this._lastSelectId = Math.max(0, this._lastSelectId);
    this._isDrawing = true;
    this.lock(true);
    blink(this.stars);
    this.runTo(cells, 0, drawn);
  }

  private runTo(cells: number[], prize: number, drawn: Drawn): void {
    const count = this.board.length;
    const start = this._lastSelectId;
    const steps = stepsOf(start, cells[prize]!, count, prize === 0);
    const go = (step: number): void => {
      const cell = this.board[(start + step) % count]!;
      if (step < steps) {
        playTick();
        cell.passByTween();
        this.scheduleOnce(() => go(step + 1), delayOf(step + 1, steps, drawn.length === 1));
        return;
      }
      this._lastSelectId = cells[prize]!;
      const isLast = prize === cells.length - 1;
      cell.selectTween(isLast, () => (isLast ? this.stop(drawn) : this.runTo(cells, prize + 1, drawn)));
    };
    this.scheduleOnce(() => go(0), delayOf(0, steps, drawn.length === 1));
  }

  private stop(drawn: Drawn): void {
    this._isDrawing = false;
    this.lock(false);
    glimmer(this.stars);
    this.end(drawn);
  }

  private end(drawn: Drawn): void {
    showPrizes(drawn, this.data!.rewadPool);
    void this.refresh();
  }

  private async refresh(): Promise<void> {
    const reply = await socketSend.getLuckyContinuationInfo();
    if (!this.isValid) return;
    if (reply) this.fill(reply);
    else this.retainer.setTimeout(() => void this.refresh(), RETRY_MS);
  }

  // Buttons

  onSkip(): void {
    playClickAudio();
    storage.set('luckyContinueAni', this.btn_aniContinue.isChecked);
  }

  private openRules(): void {
    if (this.data) void ui.waitsOpen(LuckyContinuationRulesDialog, { data: this.data.rewadPool });
  }

  override onClickClose(): void {
    if (!this._isDrawing && this.isDialog) super.onClickClose();
  }
}

function showPrizes(drawn: Drawn, pool: readonly Prize[]): void {
  const packs = new Set(pool.filter(isPack).map(({ pIndex }) => pIndex));
  const prizes = drawn.flatMap(({ pIndex, rewards }) => rewards.slice(0, 1).map((prize) => ({ ...prize, pIndex })));
  const propInfo = prizes.map((prize) => {
    const { id, cnt: num } = prize;
    const type = kindOf(prize);
    const additionalTag = type >= FIRST_OTHER_KIND ? 'headUrl' : '';
    const entry = { id, num, type, additionalTag };
    if (isPack(prize)) return { ...entry, customName: captionOf(prize) };
    return packs.has(prize.pIndex) ? { ...entry, changeTips: ALREADY_OWNED } : entry;
  });
  if (prizes.some(isPack)) void socketSend.getTheCardInfo(user.uid!);
  ManorRewardDialog.showUI({ propInfo, dialogData: { title: '好运连连奖励', btnType: BtnType.COMMON } });
}
