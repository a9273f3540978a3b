import { bind, bindAll, Node, type Prefab, Widget } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { hear } from '../hear.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame, isWildSkyfloorGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { HandPokerOther } from './HandPokerOther.ts';
import { HandPokerSelf } from './HandPokerSelf.ts';
import type { PokerAreaBase } from './PokerAreaBase.ts';

/** Values of `postState`. */
const DEALING = 1;
const STOPPED = 2;
/** Time in which all batches leave. */
const ALL_BATCHES_SECONDS = 2;

/** Deals the cards to all hands. */
export class PostPoker extends XComponent {
  @bind(HandPokerSelf) nd_selfArea!: HandPokerSelf;
  @bindAll(HandPokerOther) nd_otherArea!: HandPokerOther[];
  @bind(Node) nd_postCenter!: Node;
  @bind(Widget) poker_my!: Widget;

  pre_postView: Prefab | null = null;
  /** The other players' hands that take part. */
  _runPokerOther: HandPokerOther[] = [];

  override onLoad(): void {
    super.onLoad();
    hear(this, this.startPost, 'S2C_START_GAME', 'REP_S2C_START_GAME');
    hear(this, this.afterSkyWild, 'WILDSKY_TO_POST');
    hear(this, this.startCallDz, 'S2C_WHO_FIRST');
    hear(this, this.recoverStop, 'S2C_RECOVER_GAME');
    hear(this, this.stopPost, 'S2C_END_GAME', 'REP_STOPPOST');
    this.poker_my.bottom = 62;
    this.poker_my.updateAlignment();
    this.placeAreas();
  }

  private placeAreas(): void {
    const { poker } = roomClassics.helper;
    const place = (area: PokerAreaBase, seat: number): void => {
      const { x, y } = poker.getHandPokerItemPos(seat);
      area.node.scale = poker.getScale();
      area.node.setPosition(x, y);
    };
    place(this.nd_selfArea, 0);
    this.nd_otherArea.forEach((area, index) => {
      area.node.active = index < roomClassics.getSeatLen() - 1;
      if (!area.node.active) return;
      place(area, index + 1);
      area.SeatIndex = index + 1;
      area.adpaterUiPos();
      this._runPokerOther.push(area);
    });
  }

  override start(): void {
    if (TabelState.getMainStatus() === GameState.StartGame) this.startPost();
  }

  /** With a sky wild card, the deal waits until that card has been shown. */
  private startPost(): void {
    const pattern = rData.isReplay ? rpData.reGamePattern : rData.gamePattern;
    if (!isWildSkyfloorGame(pattern)) this._newPost();
    else (roomClassics.rootView?.node.getComponent('RoomUIControl') as RoomUI | null)?.showWildSky();
  }

  private afterSkyWild(): void {
    if (rData.isReplay || TabelState.getMainStatus() === GameState.StartGame) this._newPost();
  }

  private _newPost(): void {
    if (!rData.isReplay && rData.postState !== 0) return;
    rData.setDealing(DEALING);
    const total = (rData.isReplay ? rpData.getSelfReSeatInfo() : rData.getSelfSeat())?.handPoker.total ?? 0;
    const size = isFourGame(rData.gamePattern) ? 10 : 6;
    const batches = Math.ceil(total / size);
    const center = this.nd_postCenter.toWorld();
    this.nd_postCenter.active = true;
    for (let batch = 0; batch < batches; batch++) {
      const indexInterval = { start: batch * size, end: Math.min(total, (batch + 1) * size) - 1 };
      const deal = (): void => {
        if (batch === batches - 1) this.nd_postCenter.active = false;
        for (const area of [this.nd_selfArea, ...this._runPokerOther]) {
          area.pokerTotal = total;
          area.PrePostView = this.pre_postView!;
          area.post(center, { indexInterval });
        }
      };
      this.scheduleOnce(deal, batch * (ALL_BATCHES_SECONDS / batches - 0.25));
    }
  }

  private stopPost(): void {
    rData.setDealing(STOPPED);
    this.unscheduleAllCallbacks();
    for (const area of [this.nd_selfArea, ...this._runPokerOther]) area.deletePoker();
    this.nd_postCenter.active = false;
  }

  private startCallDz(): void {
    if (rData.isReplay || rData.postState === STOPPED || TabelState.getMainStatus() <= GameState.StartGame) return;
    this.stopPost();
    events.emit('ROOM_ON_GAEM_SHOW');
  }

  /** After a reconnect, the whole hand is shown at once. */
  private recoverStop(): void {
    if (rData.postState !== STOPPED) this.stopPost();
  }
}

interface RoomUI {
  showWildSky(): void;
}
