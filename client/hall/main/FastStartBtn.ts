import { bind, bindOptional, Label } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { getNowPatternRightType, selectquickType } from '#client/src/common/mod/functions/rooms.ts';
import { isKSong } from '#client/src/common/mod/functions/screens.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern, patternOf, RANKED_MATCH } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { HallBottomKsongBubble } from '../hall_bottom/HallBottomKsongBubble.ts';
import { hasLevels } from './levels.ts';
import { PowerSelectHall } from './sceneChange/PowerSelectHall.ts';

/** Whether the last game was a stamina challenge. */
const isStamina = (): boolean => cloudMgr.setting.isEyMode === '1' && SwitchControl.powerShow === 1;

/** The quick-start button. */
export class FastStartBtn extends XComponent {
  @bind(Label) btn_txt!: Label;
  @bindOptional(HallBottomKsongBubble, 'bubble') bubble?: HallBottomKsongBubble | null;
  private isStarting = false;

  override onLoad(): void {
    this.retainer.on('S2C_QUICK_ALLINFO', this.setBtntxt, this);
    onTap(this.node, () => this.noviceClickSelf(), this);
    if (!this.bubble) return;
    if (isKSong() && SwitchControl.isHaveFlower) this.bubble.init();
    else this.bubble.node.active = false;
  }

  /** `isFresh`: names the recommended room instead of the last one. */
  setBtntxt(isFresh: boolean): void {
    let { gType, baseScore } = getNowPatternRightType();
    if (isStamina()) {
      this.btn_txt.string = `${this.nameOf(gType)} 底注: ${calcCoinUnit(baseScore, 1)}`;
      return;
    }
    const last = cloudMgr.setting.lastGameType.gt;
    if (!isFresh && patternOf(gType) !== patternOf(last)) {
      gType = last;
      const played = user.quickInfo.findLast((room) => patternOf(room.gType) === patternOf(last));
      baseScore = played?.baseScore ?? baseScore;
    }
    this.btn_txt.string =
      gType === RANKED_MATCH ? this.nameOf(gType) : `${this.nameOf(gType)}/${calcCoinUnit(baseScore, 1)}`;
  }

  /** The caption. It names what a tap will start. */
  private nameOf(gameType: number): string {
    user.curFastBtnType = gameType;
    const pattern = patternOf(gameType);
    return pattern === GamePattern.CLASSIC && isStamina() ? '体力' : gameOf(pattern).name;
  }

  async noviceClickSelf(): Promise<void> {
    if (isStamina()) await this.openStaminaHall();
    else this.play(user.curFastBtnType);
    user.isNewPlayerNovice = false;
  }

  private play(gameType: number): void {
    if (gameType === RANKED_MATCH) events.emit('PREPARE_TO_ROOM', { gameType, isFast: false });
    else events.emit('PREPARE_TO_ROOM', { gameType: selectquickType(gameType), isFast: true });
  }

  private async openStaminaHall(): Promise<void> {
    if (this.isStarting) return;
    this.isStarting = true;
    const isThere = await waits.for(hasLevels());
    this.isStarting = false;
    if (!this.isValid) return;
    if (!isThere) {
      toast.show('获取数据超时，请重试');
      return;
    }
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力赛快速开始入口'] });
    await ui.waitsOpen(PowerSelectHall);
  }
}
