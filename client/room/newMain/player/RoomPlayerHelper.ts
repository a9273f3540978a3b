import { type Node, Prefab, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { type EventArgs, events } from '#client/framework/event/event-hub.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SeatMap } from '#client/room/main/SeatMap.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType, FILTERS_NAMES } from '#client/src/framework/sdk/base/enums/type.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofSeat, type Place, point, type Slots } from '../core/slots.ts';
import type { RoomPlayerView } from './RoomPlayerView.ts';

const log = logger('table');

const { accreditDialog, authRewardDialog, personalDialog } = R['activity-assets'];
const PERSONAL_CENTRE = personalDialog.prefab.newPersonal.personalNewDialog;
const AGREEMENT = accreditDialog.accreditDialog;
const FOLLOW_REWARD = authRewardDialog.authRewardDialog;

/** Positions of the players' boxes and their parts, and the events that update them. */
export class RoomPlayerHelper extends RoomHelperBaseMod<RoomPlayerView> {
  /** True when the boxes have been created. */
  itemIsIns = false;

  readonly _itemPosCfg: Slots<Place> = [[-551, -209], [550, 123], [0, 0], [-550, 123]]; // prettier-ignore
  readonly _fourItemPosCfg: Slots<Place> = [[-551, -209], [563, 109], [-198, 217], [-563, 109]]; // prettier-ignore
  readonly _alertPos: Slots<Place> = [[82, -67], [-199, -125], [166, -64], [199, -125]]; // prettier-ignore
  readonly _landlordHatPos: Slots<Place> = [[-55, 57], [-43, -13], [43, -13], [43, -13]]; // prettier-ignore
  /** The outer upper corner of the head, which nothing else uses. */
  readonly _bloodRankPos: Slots<Place> = [[-94, 2], [94, 2], [0, 0], [-94, 2]]; // prettier-ignore
  readonly _autoTipsPos: Slots<Place> = [[241, -49], [-233, -66], [184, -10], [233, -66]]; // prettier-ignore
  /** Above the tallest frame. */
  readonly _pressurePos: Slots<Place> = [[385, -138], [94, 53], [0, 0], [-106, 53]]; // prettier-ignore
  readonly _nobleTagPos: Slots<Place> = [[-1.6, -73], [-1.6, -73], [-1.6, -73], [-1.6, -73]]; // prettier-ignore
  readonly _headPos: Slots<Place> = [[-55, -37], [55, -37], [-55, -37], [-55, -37]]; // prettier-ignore
  readonly _doubleTagPos: Slots<Place> = [[120, -142], [-149, -70], [14.8, -70], [14.8, -70]]; // prettier-ignore
  readonly _vipTagPos: Slots<Place> = [[-92, -72], [89, -72], [-92, -72], [-92, -72]]; // prettier-ignore

  getPlayerItemPos(seat: number): Vec2 {
    return point(ofSeat(isFourGame(rData.gamePattern) ? this._fourItemPosCfg : this._itemPosCfg, seat));
  }

  getAlertPos(seat: number): Vec2 {
    return point(ofSeat(this._alertPos, seat));
  }

  getLandlordHatPos(seat: number): Vec2 {
    return point(ofSeat(this._landlordHatPos, seat));
  }

  getBloodRankPos(seat: number): Vec2 {
    return point(ofSeat(this._bloodRankPos, seat));
  }

  getAutoTipsPos(seat: number): Vec2 {
    return point(ofSeat(this._autoTipsPos, seat));
  }

  getPressurePos(seat: number): Vec2 {
    return point(ofSeat(this._pressurePos, seat));
  }

  getNoblePos(seat: number): Vec2 {
    return point(ofSeat(this._nobleTagPos, seat));
  }

  getHeadPos(seat: number): Vec2 {
    return point(ofSeat(this._headPos, seat));
  }

  getDoubleTagPos(seat: number): Vec2 {
    return point(ofSeat(this._doubleTagPos, seat));
  }

  getVipTagPos(seat: number): Vec2 {
    return point(ofSeat(this._vipTagPos, seat));
  }

  override onEvent(): void {
    const view = this.view!;
    const box = (seat: number) => view.comp_playerItem[seat];
    const boxes = () => view.comp_playerItem;
    const hear = <K extends keyof HubEvents>(act: (...args: EventArgs<HubEvents, K>) => void, ...tags: K[]): void => {
      for (const tag of tags) events.on(tag, act, this);
    };
    hear(() => view.initAllPlayer(), 'S2C_ENTER_MATCH', 'S2C_ENTER_ROOMCARD');
    hear((seat) => view.initSinglePlayer(seat), 'S2C_SOMEONE_MATCH', 'S2C_SOMEONE_ENTERROOM');
    hear((seat) => view.resetSinglePlayer(seat), 'S2C_SOMEONE_QUIT');
    hear((seat) => box(seat)?.updateAuthorizeInfo(), 'S2C_AUTHORIZE');
    hear((seat) => box(seat)?.updateDoubleTag(), 'S2C_MULTIPLE');
    hear((seat) => box(seat)?.updateAutoTips(), 'S2C_SOMEONE_AUTO');
    hear(
      () => {
        view.resetAllPlayer();
        view.runReset();
        // The hand may have changed the title.
        const { titleLevel: level } = user;
        if (level > 0) void box(0)?.updateTitleInfo({ level });
      },
      'NEXT_GAME',
      'GO_NEXT',
    );
    const beginReplay = (): void => {
      for (const each of boxes()) {
        each.updateLandlordHat(true);
        each.updateDoubleTag(true);
      }
    };
    hear(beginReplay, 'REP_S2C_START_GAME');
    hear(() => view.showlandLordHat(), 'S2C_OVER_JDZ', 'REP_S2C_OVER_JDZ', 'REP_INGAME_BOTTOMPOKER');
    // The landlord already has the hat, so it doesn't fly again.
    hear(() => boxes().forEach((each) => each.runInit()), 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(() => boxes().forEach((each) => each.endGame()), 'S2C_END_GAME', 'REP_OVERPLAY');
    hear(({ sid }) => box(SeatMap.getLocalSid(sid))?.updateAlertLight(), 'S2C_CARDS_OUT');
    hear(() => boxes().forEach((each) => each.updateFriendScore()), 'FRIENDROOM_REFLASH_DATA');
    hear((transfer) => view.updateBloodBean(transfer), 'S2C_CHANGE_MOMEY');
    hear(() => boxes().forEach((each) => each.updatePressureScore()), 'S2C_FLOWINGWATER');
    hear((seat) => {
      box(seat)?.updateBloodRank();
      box(seat)?.updateAutoTips(true);
    }, 'S2C_ONE_END_GAME');
    hear(() => boxes().forEach((each) => void each.updateTitleInfo()), 'S2C_TITLE_INFO');
    hear((seat) => box(seat)?.updateBeanCount(), 'S2C_UPDATE_MONEY');
    hear(() => {
      rData.renewVip();
      box(0)?.updateVipTag();
    }, 'UPDATE_VIP_INFO');
    hear((_id, uid) => box(rData.getIndexByUid(uid))?.updateCheer(), 'FRIENDROOM_SHOW_CHEER');
    hear(() => boxes().forEach((each) => void each.updateBorder()), 'S2C_ALL_PLAY_USE_SKIN', 'S2C_CHANGE_SKIN');
  }

  /** A tap on a box opens another player's small card, or the player's own profile. */
  async showPlayerInfo(seat: number): Promise<void> {
    const info = rData.Seat[seat]?.userInfo;
    if (!info) {
      log.error('无法获取座位号', seat, '的用户信息');
      return;
    }
    const box = this.view?.comp_playerItem[seat]?.node;
    if (!box || info.uid === 0 || rData.isEndGame) return;
    if (seat !== 0) events.emit('SHOW_PLAYER_CARD', seat, box.toWorld());
    else await this.openCentre(info.uid, 0);
  }

  /** Opens a player's profile. Some hosts ask for an authorisation first. */
  async openCentre(uid: number, seat: number): Promise<void> {
    const box = this.view!.comp_playerItem[seat]!.node;
    const host = login.ins as { getAuthStatus?(): Promise<string | undefined> };
    const status = (!user.isauth && (await host.getAuthStatus?.())) || '1';
    const { authorize, isReviewed } = SwitchControl;
    if (status === '1') {
      BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_room_function, tipStr: ['用户头像'] });
      if (authorize === 1) user.isauth = true;
      await openFrom(box, PERSONAL_CENTRE, { uid, index: PageIndexType.UserInfo, roomsid: seat });
    } else if (authorize === 0 && !isReviewed && game.PFID === ChannelType.WechatGame) {
      const { uname, uface, usex } = user;
      await openFrom(box, FOLLOW_REWARD, () => void socketSend.roomAuthorize(uname, uface, usex));
    } else await openFrom(box, AGREEMENT);
  }

  /** Replaces names that may offend by those that the web API returns. */
  async setSafeName(players: { sid: number; name: string }[]): Promise<void> {
    if (!isThisPfid(FILTERS_NAMES) || players.length === 0) return;
    const { code, dt } = await httpSend.getSafeName(players.map(({ name }) => name));
    // Without a login, the reply is a refusal instead of the list.
    const names: unknown = dt.res;
    if (code !== SUCCESS || !Array.isArray(names)) return;
    for (const [k, now] of (names as string[]).entries()) {
      const player = players[k];
      if (!player) continue;
      rData.replaceName(player.sid, player.name, now);
      this.view?.comp_playerItem[player.sid]?.updatePlayerName();
    }
  }
}

/** Opens a dialog, and shows its loading progress on the node that was tapped. */
async function openFrom(node: Node, route: AssetRoute<Prefab>, extra?: unknown): Promise<void> {
  if (await loadInGaming(node, route, 1)) await ui.waitsOpen(route, extra);
}
