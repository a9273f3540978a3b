import { instantiate, type Prefab } from '#engine';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import type { Message } from '#protocol/messages.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomElementView } from '../core/RoomElementView.ts';
import { RoomPlayerItem } from './RoomPlayerItem.ts';

/** State of the landlord's hat in this hand. */
enum Hat {
  None = 0,
  Flying = 1,
  Placed = 2,
}

const TRANSFER_TIMES = { showTime: 0.2, hideTime: 4 };

/** Layer with the players' boxes. */
export class RoomPlayerView extends RoomElementView {
  pre_playerItem: Prefab | null = null;

  /** By view seat. */
  comp_playerItem: RoomPlayerItem[] = [];
  _landlordAniState = Hat.None;

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
  }

  override start(): void {
    this.runInit();
  }

  override onDestroy(): void {
    super.onDestroy();
    roomClassics.helper.player.cancelView(this);
  }

  staticInit(): void {
    roomClassics.helper.player.resigerView(this);
    this.insPlayer();
  }

  runInit(): void {
    this.initAllPlayer();
  }

  runReset(): void {
    this._landlordAniState = Hat.None;
  }

  insPlayer(): void {
    const { player } = roomClassics.helper;
    for (let seat = 0; seat < roomClassics.getSeatLen(); seat++) {
      const node = instantiate(this.pre_playerItem!);
      this.node.addChild(node);
      const item = node.getComponent(RoomPlayerItem)!;
      this.comp_playerItem.push(item);
      item.seatIndex = seat;
      item.changeScale();
      const { x, y } = player.getPlayerItemPos(seat);
      node.setPosition(x, y);
      item.insInit();
      item.adpaterUiPos();
      node.active = false;
    }
    player.itemIsIns = true;
  }

  initAllPlayer(): void {
    if (this.comp_playerItem.length === 0) this.insPlayer();
    const seats = roomClassics.getSeat();
    const players: { sid: number; name: string }[] = [];
    for (const [sid, item] of this.comp_playerItem.entries()) {
      const info = seats[sid]?.userInfo;
      item.node.active = Boolean(info?.uid);
      if (!info?.uid) continue;
      item.runInit();
      players.push({ sid, name: info.name });
    }
    void roomClassics.helper.player.setSafeName(players);
  }

  initSinglePlayer(seat: number): void {
    const item = this.comp_playerItem[seat];
    if (!item) return;
    item.runInit();
    item.node.active = true;
    const name = roomClassics.getSeat()[seat]?.userInfo.name ?? '';
    void roomClassics.helper.player.setSafeName([{ sid: seat, name }]);
  }

  /** Between two hands only the player's own box stays; in a friend room all boxes do. */
  resetAllPlayer(): void {
    for (const [seat, item] of this.comp_playerItem.entries()) {
      item.runReset();
      if (seat > 0 && !isFriendGame(rData.gamePattern)) item.node.active = false;
    }
  }

  resetSinglePlayer(seat: number): void {
    const item = this.comp_playerItem[seat];
    if (!item) return;
    item.runReset();
    if (seat > 0) item.node.active = false;
  }

  /** Lets the hat fly from the middle to the landlord. In a running hand it shows at once. */
  showlandLordHat(): void {
    const state = rData.isReplay === 0 ? TabelState.getMainStatus() : TabelState.getReplayMainStatus();
    if (state < GameState.ShowBottomPoker || this._landlordAniState === Hat.Flying) return;
    const place = (): void => {
      for (const item of this.comp_playerItem) item.updateLandlordHat();
      this._landlordAniState = Hat.Placed;
    };
    const flow = roomClassics.helper.playerFlow.view;
    if (state >= GameState.InGame || !flow || !this.comp_playerItem[rData.landLordIndex]) return place();
    this._landlordAniState = Hat.Flying;
    flow.showLandlordCenter(rData.landLordIndex, place);
  }

  /** Blood game: one player has paid another. */
  updateBloodBean({ uid, sUid, money }: Message<'xl', 'S2C_CHANGE_MONEY'>): void {
    const payer = rData.getIndexByUid(uid);
    const receiver = rData.getIndexByUid(sUid);
    if (payer === 0) changeOwnMoney(-money);
    else if (receiver === 0) changeOwnMoney(money);
    this.comp_playerItem[receiver]?.updatePressureScore();
    this.comp_playerItem[receiver]?.updateBeanCount();
    this.comp_playerItem[payer]?.updateBeanCount();
    const amount = utils.calcValueZh(money);
    const flow = roomClassics.helper.playerFlow.view;
    flow?.showSingleSettleMent({ index: receiver, bean: `+${amount}`, isWin: true, ...TRANSFER_TIMES });
    flow?.showSingleSettleMent({ index: payer, bean: `-${amount}`, isWin: false, ...TRANSFER_TIMES });
  }

  /** Calls this method of every box, in the order of the seats. @outside */
  updateAllPlayerSomething(operation: string, ...args: unknown[]): void {
    for (const seat of this.comp_playerItem.keys()) this.updateSinglePlayerSomething(seat, operation, ...args);
  }

  updateSinglePlayerSomething(seat: number, operation: string, ...args: unknown[]): void {
    const item = this.comp_playerItem[seat] as unknown as Record<string, unknown> | undefined;
    const call = item?.[operation];
    if (typeof call === 'function') call.apply(item, args);
  }
}

function changeOwnMoney(change: number): void {
  const purse = user.updateNewRich;
  const kind = rData.cardGame.money === 'bloodCoins' ? 'bloodCoin' : 'coin';
  purse[kind] = Math.max(0, Number(purse[kind]) + change);
  forceUpdateMoney();
}
