// Opens the scene where the player belongs (lobby, table or friend room) and closes the login screen.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { patternOf } from '#protocol/cards.ts';
import { RoomState } from '#protocol/numbers.ts';
import { globle } from '../common/Globle.ts';
import { wxReportScene } from '../common/mod/functions/reports.ts';
import { WxSceneReport } from '../common/mod/kinds.ts';
import BiReportMgr from '../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../framework/BI_report/BiReportName.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { HallSystem } from '../system/HallSystem.ts';
import { offerReturn, RoomSystem } from '../system/RoomSystem.ts';
import { markWaiting, type SceneDecision, STAY_MARKS } from './serverLogin.ts';

declare global {
  interface HubEvents {
    /** The first scene after the login is shown. */
    LOGIN_LEFT: [];
  }
}

const { reportName } = BiReportName;

/** Finishes the login. Returns false if the scene couldn't open or the player has returned to the login screen. */
function arrive(scene: UILayer | null, place: string): boolean {
  if (loginData.isBackToLogin) {
    if (scene) ui.close(scene);
    return false;
  }
  if (!scene) return false;
  performance.mark('arrived');
  BiReportMgr.reportEvent(reportName.open_game_event, { tips: place });
  BiReportMgr.replaceTipsReport({
    rData: reportName.login_setup,
    tipStr: ['资源加载完成'],
    reportMode: BiReportMgr.reportMode.direct,
  });
  events.emit('LOGIN_LEFT');
  events.emit('HIDE_STAGE_BG');
  return true;
}

function openHall(): void {
  globle.stayTimeReportStart('login_loadCoreSrc_time', STAY_MARKS, '大厅');
  const finishCallback = (hall: UILayer | null): void => {
    if (!arrive(hall, '游戏大厅')) return;
    globle.stayTimeReportStop('login_loadCoreSrc_time', STAY_MARKS);
    const { rid = 0, state } = loginData.roomIdInfo ?? {};
    if (rid > 0 && state === RoomState.None) offerReturn(rid);
  };
  void HallSystem.getIns().openView({ viewParam: [{ comInScene: 1 }], finishCallback });
}

/** Asks to join the friend room; the room system opens it when the server agrees. Without a reply, the lobby opens. */
async function openFriendRoom(): Promise<void> {
  BiReportMgr.reportEvent(reportName.open_game_event, { tips: '游戏房间' });
  user.verifyCode = Number(game.VERIFYCODE);
  const answer = await socketSend.friendEnterRoom(user.verifyCode);
  if (answer || loginData.isBackToLogin) return;
  game.VERIFYCODE = null;
  openHall();
}

function openRoom(roomType: number): void {
  const finishCallback = (room: UILayer | null): void => void arrive(room, '游戏房间');
  void RoomSystem.getIns().directToRoom({ pattern: patternOf(roomType), txt: '登录进入牌局', finishCallback });
}

export function enterScene(decision: SceneDecision): void {
  wxReportScene(WxSceneReport.LoadAssets);
  const stopMarking = markWaiting('loadAssetsTimeout');
  if (decision.type === 'hall') openHall();
  else if (decision.type === 'friend') void openFriendRoom();
  else if (decision.type === 'room') openRoom(decision.roomType);
  stopMarking();
}
