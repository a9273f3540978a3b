import { bind, Node, type SpriteFrame } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { NO_BOX_LEFT } from '#client/core/data/table/LuckBoxInfo.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { rData } from '../../main/tableinfo/RData.ts';
import { LuckyBoxDialog } from './LuckyBoxDialog.ts';

/** Patterns whose tables have no lucky box, and patterns that offer none after a hand. */
const WITHOUT = [2, 5, 7, 10];
const NEVER_AFTER = [6, 10];
const NEXT_HAND = '下局开始可抽';
const BUBBLE_SECONDS = 3;
const FAILED = 2;

/** Button of the lucky box at the table. */
export class RoomLuckyboxControl extends XComponent {
  @bind(Node) bubble!: Node;
  /** Pictures of the box: ready to open, and closed. */
  box_sp: SpriteFrame[] = [];
  private isLit = false;
  private hasBubble = false;

  private get isOver(): boolean {
    return !rData.isReplaying && rData.isBetweenHands;
  }

  private get hasStarted(): boolean {
    return TabelState.getMainStatus() >= GameState.StartGame;
  }

  override onLoad(): void {
    this.bubble.active = false;
    this.retainer.on('S2C_SHOW_LUCKY_REWARD', this.onOpened, this);
    this.retainer.on('S2C_GET_LUCKY_REWARD', this.refresh, this);
    this.retainer.on('S2C_START_GAME', this.onHandStarts, this);
    this.retainer.on('S2C_END_GAME', this.showLater, this);
    this.retainer.on('S2C_ENTER_MATCH', this.showLater, this);
    this.retainer.on('REP_OVERPLAY', this.showLater, this);
    onTap(this.node, this.onTap, this);
    // Runs again when the box or the number of hands played changes.
    this.echo(() => this.onCount(redDotCfg.playerinfo.playcount));
  }

  override onEnable(): void {
    this.refresh();
  }

  override start(): void {
    this.showLater();
  }

  private onCount(_played: number): void {
    const { rewardCount, dayCount } = rData.Luckybox;
    const isShown = !WITHOUT.includes(rData.gamePattern) && this.isOver;
    if (isShown) this.retainer.unschedule(this.appear);
    this.node.active = isShown;
    this.isLit = rewardCount > 0 && dayCount > 0;
    this.setPicture();
  }

  private setPicture(): void {
    const isReady = this.isLit && (this.hasStarted || rData.isClickCloseResult);
    NodeTool.setSpriteFrame(this.node, this.box_sp[isReady ? 0 : 1] ?? null);
  }

  private refresh(): void {
    const { rewardCount, dayCount } = rData.Luckybox;
    this.isLit = rewardCount > 0 && dayCount > 0;
    this.setPicture();
  }

  /** After a hand the box appears a moment later than the result. */
  private showLater(): void {
    this.retainer.unschedule(this.appear);
    if (!this.isOver || NEVER_AFTER.includes(rData.gamePattern)) this.node.active = false;
    else this.retainer.scheduleOnce(this.appear, rData.gamePattern === GamePattern.BLOOD ? 2 : 2.5);
  }

  private readonly appear = (): void => {
    this.node.active = this.isOver && rData.Luckybox.isShow === 1;
  };

  private onHandStarts(): void {
    this.retainer.unschedule(this.hideBubble);
    this.hideBubble();
    NodeTool.setSpriteFrame(this.node, this.box_sp[0] ?? null);
    if (game.ISAPP === 1) this.node.active = false;
  }

  private onTap(): void {
    if (rData.isReplay === 1) return;
    const { dayCount, rewardCount } = rData.Luckybox;
    const isEarly = !this.hasStarted && !rData.isClickCloseResult && rData.isNextGame !== 1;
    if (isEarly) this.hint(NEXT_HAND);
    else if (dayCount === 0) this.hint('当日次数已用完');
    else if (rewardCount === 0) this.hint(NEXT_HAND);
    else void socketSend.showLuckyBox(rData.gametype);
  }

  private onOpened(): void {
    const { code } = rData.Luckybox;
    if (code === NO_BOX_LEFT) this.hint(NEXT_HAND);
    else if (code === FAILED) toast.show('开启失败');
    else if (!SwitchControl.hideAllAdvert) void ui.waitsOpen(LuckyBoxDialog);
  }

  private hint(text: string): void {
    NodeTool.setLabelForChild(this.bubble, text);
    if (this.hasBubble) return;
    this.hasBubble = true;
    this.bubble.active = true;
    this.retainer.scheduleOnce(this.hideBubble, BUBBLE_SECONDS);
  }

  private readonly hideBubble = (): void => {
    this.hasBubble = false;
    this.bubble.active = false;
  };
}
