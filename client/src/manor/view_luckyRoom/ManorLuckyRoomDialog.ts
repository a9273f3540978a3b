import { bind, bindAll, Label, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { playDraw, playTick } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { WarehouseID } from '#protocol/items.ts';
import { onNewDay } from '../../common/newDay.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { watchVideo } from '../../common/watchVideo.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { tellNoDraw } from '../core/lucky/ManorLuckyRoom.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TipUI } from '../core/tips/propTip.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { ManorLuckyRoomMoreDraw } from './ManorLuckyRoomMoreDraw.ts';
import { ManorLuckyRoomRules } from './ManorLuckyRoomRules.ts';

const TURNING = '抽奖过程中，请稍后再进行操作';
const RENEWING = '正在刷新中';
const SECTOR = 30;
/** The middle of a sector, in degrees from its edge. */
const MIDDLE = 15;
const PICTURE_SIZE = 50;
const TICKET_SIZE = 40;
const SHRINK_SECONDS = 0.3;
/** Minimum interval between two requests for new prizes. */
const REQUEST_INTERVAL_MS = 1000;

/** The wheel of the lucky house. Its pointer turns to each prize that the server has drawn. */
export class ManorLuckyRoomDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_luckyRoom.view.ManorLuckyRoomDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_wheel!: Node;
  @bind(Node, 'draw') pointer!: Node;
  /** Highlights the sector that the pointer is in. */
  @bind(Node) pitch!: Node;
  @bindAll(Node, 'nd_drawBg') cells!: Node[];
  @bind(Node) nd_top!: Node;
  @bind(Label, 'nd_top/lbl_num') lbl_num!: Label;
  @bind(Node) btn_draw!: Node;
  @bind(Label, 'btn_draw/lbl_cnt') lbl_cnt!: Label;
  @bind(Node) btn_keyDraw!: Node;
  @bind(Node) btn_freeRefresh!: Node;
  @bind(Label) lbl_vedio!: Label;
  @bind(Node) btn_refresh!: Node;
  @bind(Label) lbl_cost!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_gailv!: Node;
  @bind(ManorLuckyRoomMoreDraw) com_numDraw!: ManorLuckyRoomMoreDraw;

  /** Full turns per spin. */
  readonly roundsMin = 3;
  readonly roundsMax = 5;
  /** Seconds per degree. */
  readonly rotationTime = 0.003;
  readonly wheelSections = 12;
  /** The pointer's position: the sector, and the degrees from its edge. */
  curIndex = 0;
  lastDrawRandom = MIDDLE;
  isRotating = false;
  /** True while new prizes are requested or animated. */
  isRfreshTween = false;
  /** Price of new prizes in gold bars. */
  _refreshSpeedNums = 0;
  private asked = 0;
  /** The player has tapped to skip the animation. */
  private isHurried = false;
  private arrive: (() => void) | null = null;

  private get lucky() {
    return farm.player!.lucky;
  }
  private get tickets(): number {
    return farm.player!.warehouse.get(this.lucky.ticket.id).count;
  }

  override async onAsync(): Promise<void> {
    await this.lucky.getLuckRoomInfo();
  }

  override onInit(): void {
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_draw, () => this.drawOne()],
      [this.btn_keyDraw, () => this.drawMany()],
      [this.btn_freeRefresh, () => this.renewByVideo()],
      [this.btn_refresh, () => this.renewForGold()],
      [this.btn_gailv, () => ui.waitsOpen(ManorLuckyRoomRules)],
      [this.nd_top, () => this.explainTicket()],
    ];
    for (const [button, act] of taps) onTap(button, () => act(), this);
    onTap(this.btn_close, this.onClickClose, this);
    NodeTool.onTouchEnd(this.nd_wheel, this.hurry, this);
    this.lucky.event.showDrawTween.on(this.showDraw, this);
    this.showTickets();
    this.showCells();
    this.showButtons();
    this._startUpdateTime();
    // A new day has new free videos.
    onNewDay(this, () => this._refreshNewDraw());
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
  }

  /** During a spin, the close button only skips the animation, so that the player sees the prizes. */
  override onClickClose(): void {
    if (this.isRotating) this.hurry();
    else if (!this.lucky.isPaying) super.onClickClose();
  }

  /** Shows prizes even if the spin was interrupted. */
  override onClose(): void {
    this.lucky.event.showDrawTween.off(this.showDraw, this);
    this.showGain();
  }

  override update(): void {
    if (this.isRotating && this.lightUp()) playTick();
  }

  /** Moves the highlight. Returns true if the pointer has entered another sector. */
  private lightUp(): boolean {
    const angle = SECTOR * Math.ceil((this.pointer.angle - MIDDLE) / SECTOR);
    const isNew = angle !== this.pitch.angle;
    this.pitch.angle = angle;
    return isNew;
  }

  // ---- tickets and buttons

  private showTickets(): void {
    const { id, cnt } = this.lucky.ticket;
    void showPicture(this.nd_top.getChildByName('nd_item')!, this.lucky.getItemIcon(id), TICKET_SIZE);
    void showPicture(this.btn_draw.getChildByName('icon_gold')!, this.lucky.getItemIcon(id), 30);
    this.lbl_cnt.string = String(cnt);
    this.echo(() => (this.lbl_num.string = String(this.tickets)));
  }

  private showCells(): void {
    const { luckyRewardData, nowReward } = this.lucky;
    this.cells.forEach((cell, at) => {
      const prize = luckyRewardData[at];
      const [goods] = prize?.reward ?? [];
      cell.active = goods !== undefined;
      if (!prize || !goods) return;
      const icon = cell.getChildByName('icon')!;
      void showPicture(icon, this.lucky.getItemIcon(Number(goods.id)), PICTURE_SIZE);
      NodeTool.setLabel(cell.getChildByName('lbl_cnt'), `x${calcValueZh(Number(goods.cnt))}`);
      const isTurningThere = nowReward.includes(prize);
      this.mark(cell, !isTurningThere && this.lucky.checkItemIsGain(prize.index));
    });
  }

  private mark(cell: Node, isWon: boolean): void {
    Gray.show(cell.getChildByName('icon')!, isWon);
    cell.getChildByName('over')!.active = isWon;
  }

  private showButtons(): void {
    this.com_numDraw.hide();
    const [used = 0, allowed = 0] = this.lucky.freeCount;
    this.btn_freeRefresh.active = used < allowed;
    this.btn_refresh.active = used >= allowed;
    this.lbl_vedio.string = `${allowed - used}/${allowed}`;
  }

  private explainTicket(): void {
    this.com_numDraw.hide();
    const { id } = this.lucky.ticket;
    const effectType = warehouseConfigTable.get(id)?.effectType;
    TipUI.show({ target: this.nd_top, data: { id, ...(effectType !== undefined && { effectType }) } });
  }

  // ---- draws

  /** Returns whether a draw can start, and tells the player if not. */
  private mayDraw(): boolean {
    const { ticket, isPaying } = this.lucky;
    if (this.isRotating) toast.show(TURNING);
    else if (this.tickets < ticket.cnt) askForGoods([ticket], { target: this });
    else return !isPaying;
    return false;
  }

  private async drawOne(): Promise<void> {
    this.com_numDraw.hide();
    if (!this.mayDraw()) return;
    playDraw();
    const drawn = await this.lucky.drawReward(1);
    if (!drawn.ok) tellNoDraw(drawn);
    else if (this.isValid) this.showDraw();
    else this.showGain();
  }

  private async drawMany(): Promise<void> {
    const left = this.lucky.getDrawNum();
    if (left === 1) await this.drawOne();
    else if (this.com_numDraw.node.active) {
      if (!this.com_numDraw.isFresh) this.com_numDraw.hide();
    } else if (left > 1 && this.mayDraw()) this.com_numDraw.show();
  }

  private showDraw(): void {
    const { nowReward } = this.lucky;
    void this.startRotationFunc(nowReward.flatMap(({ index }) => this.lucky.getIndexOfLuckyRewardData(index) ?? []));
  }

  /** Turns to the sectors in order, faster from the third on. */
  async startRotationFunc(sectors: readonly number[]): Promise<void> {
    this.setRotating(true);
    this.isHurried = false;
    for (const [at, sector] of sectors.entries()) await this.turnTo(sector, Math.max(0, at - 1));
    this.setRotating(false);
    this._showReward();
  }

  /** Skips the rest of the animation. */
  private hurry(): void {
    if (!this.isRotating) return;
    this.isHurried = true;
    stopTweens(this.pointer);
    this.arrive?.();
  }

  private setRotating(isRotating: boolean): void {
    this.isRotating = this.isLock = isRotating;
    for (const button of [this.btn_draw, this.btn_keyDraw, this.btn_freeRefresh, this.btn_refresh])
      Gray.show(button, isRotating);
  }

  private turnTo(target: number, haste: number): Promise<void> {
    const turns = random(this.roundsMin, this.roundsMax);
    const offset = random(5, 24);
    const steps = (target - this.curIndex + this.wheelSections) % this.wheelSections;
    const travel = 360 * turns + steps * SECTOR + offset - this.lastDrawRandom;
    this.lastDrawRandom = offset;
    const seconds = (this.rotationTime - 0.0002 * haste) * travel;
    const angle = this.pointer.angle - travel;
    return new Promise((resolve) => {
      const arrive = (this.arrive = (): void => {
        this.pointer.angle = angle;
        this.lightUp();
        this.curIndex = target;
        this.mark(this.cells[target]!, true);
        resolve();
      });
      if (this.isHurried) arrive();
      else tween(this.pointer).to(seconds, { angle }, { easing: 'cubicInOut' }).call(arrive).start();
    });
  }

  _showReward(): void {
    this.showGain();
    if (this.lucky.getDrawNum() === 0) void this._refreshNewDraw();
  }

  private showGain(): void {
    const propInfo = this.lucky.nowReward.flatMap(({ reward }) => reward);
    this.lucky.nowReward = [];
    if (propInfo.length > 0) ManorRewardDialog.showUI({ propInfo });
  }

  // ---- new prizes

  _startUpdateTime(): void {
    this.unschedule(this.tick);
    this.schedule(this.tick, 1);
    this.tick();
  }

  private readonly tick = (): void => {
    const left = Math.max(0, this.lucky.endRefreshTime - farm.manor!.serverTime);
    this.lbl_time.string = this.lucky.secondTimestamp2TimeHM(left);
    this._refreshSpeedNums = miscellaneousConfigTable.priceOfTime(left);
    this.lbl_cost.string = String(this._refreshSpeedNums);
    if (left === 0) void this._refreshNewDraw();
  };

  /** Loads new prizes when the time is over or all are won, but not during a spin. */
  private async _refreshNewDraw(): Promise<void> {
    const now = serverNow();
    if (this.isRotating || this.isRfreshTween || this.lucky.isPaying || now - this.asked < REQUEST_INTERVAL_MS) return;
    this.asked = now;
    this.isRfreshTween = true;
    const asked = await this.lucky.getLuckRoomInfo();
    if (!this.isValid) return;
    if (asked.ok) this.showRenewal();
    else {
      this.isRfreshTween = false;
      toast.show(asked.err);
    }
  }

  private showRenewal(): void {
    this.isRfreshTween = true;
    this.showButtons();
    this._refreshDrawData();
    this._startUpdateTime();
  }

  /** The old prizes shrink and the new ones grow. */
  _refreshDrawData(): void {
    this.pointer.angle = this.pitch.angle = this.curIndex = 0;
    this.lastDrawRandom = MIDDLE;
    for (const cell of this.cells)
      tween(cell).to(SHRINK_SECONDS, { scale: 0 }).delay(0.05).to(SHRINK_SECONDS, { scale: 1 }).start();
    this.scheduleOnce(() => this.showCells(), SHRINK_SECONDS + 0.02);
    this.scheduleOnce(() => (this.isRfreshTween = false), 2 * SHRINK_SECONDS + 0.05);
  }

  /** Returns whether the prizes can be renewed, and tells the player if not. */
  private mayRenew(): boolean {
    this.com_numDraw.hide();
    if (this.isRotating) toast.show(TURNING);
    else if (this.isRfreshTween) toast.show(RENEWING);
    else return !this.lucky.isPaying;
    return false;
  }

  private async renewByVideo(): Promise<void> {
    if (!this.mayRenew()) return;
    this.isRfreshTween = true;
    if ((await watchVideo()) === null) this.isRfreshTween = false;
    else await this.renew(true);
  }

  private async renewForGold(): Promise<void> {
    if (!this.mayRenew()) return;
    if (this._refreshSpeedNums > this.lucky.goldNum) InsufficientCashDialog.showUI(WarehouseID.Gold);
    else await this.renew(false);
  }

  private async renew(free: boolean): Promise<void> {
    this.isRfreshTween = true;
    const renewed = await this.lucky.commandRefreshReward(free);
    if (!this.isValid) return;
    if (renewed.ok) this.showRenewal();
    else {
      this.isRfreshTween = false;
      toast.show(renewed.err);
    }
  }
}

skipManager.registerForUILayer(SkipID.ManorLuckyRoomDialog, ManorLuckyRoomDialog);
