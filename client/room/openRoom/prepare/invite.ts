import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { linkTo, ShareExtensions, SHARING_APPS } from '#client/src/framework/profit/share-extensions.ts';
import { ChannelType, WITHOUT_SHARES } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { share } from '#client/src/framework/sdk/share/share-entry.ts';
import { GamePattern } from '#protocol/cards.ts';
import { SUCCESS } from '#protocol/numbers.ts';

const SILENT: readonly number[] = WITHOUT_SHARES.filter((channel) => channel !== ChannelType.Ksong);
const SCENE = '好友房邀请好友';
const MOST_GUESTS = 3;

export function mayInvite(): boolean {
  const { ISAPP, PFID } = game;
  return (ISAPP !== 1 || SHARING_APPS.includes(PFID)) && !SILENT.includes(PFID);
}

/** Shares a card that leads into the room. */
export async function inviteFriends(): Promise<void> {
  BiReportMgr.reportShare(SCENE, 2, '', ReportMode.next);
  const { verifyCode } = user;
  if (game.PFID === ChannelType.WechatGame) await announceRoom(Number(verifyCode));
  const { text, path: imageUrl } = shareCfg.getTargetCfg({ key: 'friendRoom', gamePattern: GamePattern.FRIEND });
  const { pCount, heightMultiple: top } = rData.readRoomObj;
  const rules = `经典玩法，叫抢，${pCount}局，${top > 0 ? `${top}倍封顶` : '不封顶'}，`;
  const query = `&roomid=${verifyCode}&tag=friendplay`;
  // A web page can't send cards to friends, so the player copies its address.
  if (isWebDeveloper()) func.ins.setCopyData(linkTo(query), '链接已复制，发给好友即可加入');
  ShareExtensions.share({ title: text.replace('{ZWF}', rules), query, imageUrl }, (isDone, way) => {
    if (!isDone) return;
    BiReportMgr.reportShare(SCENE, 4);
    void dotDateTaskDo(way, DotDateTask.friendplay);
  });
  BiReportMgr.reportShare(SCENE, 3);
}

/** Lets the host show on the card how many players are in the room. */
async function announceRoom(number: number): Promise<void> {
  const { code, dt } = await TovrakHttp.send('request', { request: 'VizWx.createActivityId' }, { param: [number] });
  const activity = dt.res as { code?: number } | null;
  if (code !== SUCCESS || activity?.code !== SUCCESS) return;
  await new Promise<void>((done) =>
    share.ins.updateShareMenu({
      withShareTicket: true,
      activityId: activity,
      limitCount: MOST_GUESTS,
      memberCount: rData.getNowCountInSeat(),
      success: done,
      fail: done,
    }),
  );
}
