import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit, calcMatchPageUnit } from '#client/src/common/mod/functions/amounts.ts';
import { getNowPatternRightType } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { showGood } from '#client/src/common/showGood.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { WarehouseID } from '#protocol/items.ts';

declare global {
  interface HubEvents {
    /** The list of rooms has stopped moving, so the recommended one can be highlighted. */
    SHOW_SECOND_HALL_SELECT_LIGHT: [];
    SAFEBOX_CHANEMONEY: [];
  }
}

export interface RoomLevel extends Omit<(typeof ModData.matchInfoObj)[number], 'redCount' | 'time'> {
  /** The entry of the stamina challenge. */
  isPower?: boolean;
}

/** Pictures of a level. */
export interface LevelLook {
  sessionName: SpriteFrame | null;
  sp: SpriteFrame | null;
  guest: SpriteFrame | null;
}

const MONEY_SIZE = 28;
const NEW_WILD_RULES = 2;

/** A room level. */
export class ScreenItem extends XComponent {
  @bind(Sprite) bg!: Sprite;
  @bind(Sprite) sp_guest!: Sprite;
  @bind(Label) label_bet!: Label;
  @bind(Label) label_enterBase!: Label;
  @bind(Sprite) lbl_sessionName!: Sprite;
  @bind(Node) icon_bet!: Node;
  @bind(Node) bg_score!: Node;
  @bind(Node) icon_bean!: Node;
  @bind(Node) select_light!: Node;
  data: RoomLevel | null = null;
  index = 0;

  override onLoad(): void {
    onTap(this.node, this._onClickSelf, this);
    this.echo(() => this.showSuitLight());
    this.retainer.on('SHOW_SECOND_HALL_SELECT_LIGHT', this.showSuitLight, this);
  }

  initData(level: RoomLevel, look: LevelLook): void {
    this.data = level;
    this.onChangeBtnInfo(level, look);
    this.select_light.active = false;
  }

  /** For the stamina challenge the picture alone is enough. */
  private onChangeBtnInfo({ gameType, bet, min, max, percent }: RoomLevel, look: LevelLook): void {
    const isRoom = gameType > 0;
    this.bg.spriteFrame = look.sp;
    this.sp_guest.spriteFrame = look.guest;
    this.lbl_sessionName.spriteFrame = look.sessionName;
    for (const part of [this.sp_guest, this.lbl_sessionName]) part.node.active = isRoom;
    this.icon_bean.active = this.icon_bet.active = isRoom;
    this.bg_score.active = isRoom && percent > 0;
    this.label_bet.string = isRoom ? calcCoinUnit(bet, 1) : '';
    this.label_enterBase.string = isRoom ? `${calcMatchPageUnit(min)} - ${calcMatchPageUnit(max)}` : '';
    if (!isRoom) return;
    const money = gameOf(patternOf(gameType)).money === 'bloodCoins' ? WarehouseID.BloodCoin : WarehouseID.Bean;
    showGood(this.icon_bean, { id: money }, this.retainer, MONEY_SIZE);
    NodeTool.setLabel(this.bg_score.children[1], `+${percent}%`);
    this.icon_bet.x = this.label_bet.node.x + this.label_bet.node.width / 2 + 5;
  }

  /** Highlights the room if it is the recommended one and the player has enough money for it. */
  showSuitLight(): void {
    const { gType } = getNowPatternRightType();
    const money = user.getFinalShowCoin(patternOf(gType));
    if (!this.data) return;
    const isBest = this.data.gameType === gType && money >= this.data.min;
    this.select_light.active = isBest;
    this.node.zIndex = isBest ? 1 : 0;
  }

  _onClickSelf(): void {
    const { data } = this;
    if (!data) return;
    if (data.isPower) {
      BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力赛房间场次入口'] });
      void ui.waitsOpen(R['hall-assets'].secondHall.prefab.powerHall);
    } else if (patternOf(data.gameType) === GamePattern.WILD_SKYFLOOR && !storage.get('isFirstSkyWild')) {
      storage.set('isFirstSkyWild', 1);
      void ui.waitsOpen(apc.PatternRulesDialog, NEW_WILD_RULES);
    } else {
      events.emit('PREPARE_TO_ROOM', { gameType: data.gameType, isFast: false });
    }
  }
}
