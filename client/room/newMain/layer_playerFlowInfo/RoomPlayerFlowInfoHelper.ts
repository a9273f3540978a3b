import type { Vec2 } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { SeatMap } from '#client/room/main/SeatMap.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import type { Message } from '#protocol/messages.ts';
import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofSeat, type Place, point, type Slots } from '../core/slots.ts';
import type { RoomPlayerFlowInfoView } from './RoomPlayerFlowInfoView.ts';
import type { AmountPlace } from './RoomSettleMentItem.ts';

/** Number of plays beaten in a row that brings the first word. */
const FIRST_WORD = 2;
/** Place above the player's beans and below the cards. */
const BY_THE_BEANS: AmountPlace = { x: -499, y: -323, anchorX: 0, rise: 10, size: 0.7 };

/** Positions of amounts, words, skills and expressions over the seats, and the events that show them. */
export class RoomPlayerFlowInfoHelper extends RoomHelperBaseMod<RoomPlayerFlowInfoView> {
  readonly _gameFlowInfoCfg: Slots<Vec2 & { anchorX: number }> = [
    { x: -562, y: -254, anchorX: 0 },
    { x: 562, y: 117, anchorX: 1 },
    { x: -275, y: 190, anchorX: 1 },
    { x: -562, y: 117, anchorX: 0 },
  ];
  readonly _bloodPressureInfoCfg: Slots<Place> = [[-382, -116], [322, 180], [0, 0], [-322, 180]]; // prettier-ignore
  readonly _cardSkillsInfoCfg: Slots<Place> = [[-293, -256], [317, 73], [105, 189], [-293, 73]]; // prettier-ignore
  readonly _chatExpressionInfoCfg: Slots<Place> = [[-350, -320], [291, -21], [0, 0], [-291, -21]]; // prettier-ignore

  /** In the blood game the player still holds cards, which take the usual place. */
  getGameFlowPos(seat: number): AmountPlace {
    const isHolding = seat === 0 && rData.cardGame.paysDuringHand;
    return isHolding ? BY_THE_BEANS : ofSeat(this._gameFlowInfoCfg, seat);
  }

  getBloodPressurePos(seat: number): Vec2 {
    return point(ofSeat(this._bloodPressureInfoCfg, seat));
  }

  getCardSkillsPos(seat: number): Vec2 {
    return point(ofSeat(this._cardSkillsInfoCfg, seat));
  }

  getChatExpressionPos(seat: number): Vec2 {
    return point(ofSeat(this._chatExpressionInfoCfg, seat));
  }

  override onEvent(): void {
    const view = this.view!;
    events.on('S2C_CARDS_OUT', this.updatePressure, this);
    const showAmounts = (): void => void view.showAllSettleMent();
    events.on('S2C_END_GAME', showAmounts, this);
    events.on('REP_OVERPLAY', showAmounts, this);
    const reset = (): void => {
      view.hidePressure();
      view.hideAllBloodRank();
      view.runReset();
      view.resetCardSkill();
    };
    events.on('NEXT_GAME', reset, this);
    events.on('GO_NEXT', reset, this);
    const showSkill = (seat: number): void => view.showCardSkill(seat);
    events.on('S2C_GENERAL_USESKILL', showSkill, this);
    events.on('S2C_GROUP_SKILL_INFO', showSkill, this);
    const hideAmounts = (): void => view.hideAllSettleMent();
    events.on('S2C_CHAT', () => view.comp_chatExpression.playAni(), this);
    events.on('CLEAR_OUT', hideAmounts, this);
    events.on('REP_S2C_START_GAME', hideAmounts, this);
  }

  updatePressure({ sid, suppressCount }: Message<'common', 'S2C_CARDS_OUT'>): void {
    if (!rData.cardGame.paysDuringHand || suppressCount < FIRST_WORD) return;
    this.view?.showPressure(suppressCount - FIRST_WORD, SeatMap.getLocalSid(sid));
  }
}
