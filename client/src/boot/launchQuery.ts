import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import {
  dailyInviteToPHP,
  dateTaskInviteToPHP,
  giveBeansToPHP,
  skyRedPacketToPHP,
} from '../common/mod/functions/reports.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { loginData, type ShowOptions } from '../gameUi/login/data/LoginData.ts';

type Query = NonNullable<ShowOptions['query']>;

/** Actions for the link that opened the game, by its tag. Nothing waits for the requests. */
const TAGS: Readonly<Record<string, (query: Query) => void>> = {
  invite: ({ uid }) => dailyInviteToPHP(uid),
  newInvite: ({ uid }) => giveBeansToPHP(uid),
  skyRedPacket({ time }) {
    void skyRedPacketToPHP(time);
    SwitchControl.skyShareRedLoginClick = true;
  },
  taskinvite: ({ uid }) => dateTaskInviteToPHP(uid),
  friendplay({ roomid }) {
    game.VERIFYCODE = roomid ?? null;
    user.verifyCode = roomid ?? 0;
  },
};

export function applyLaunchQuery(): void {
  const launch = loginData.phpDataCrl.appOpenInfo;
  if (!launch) return;
  const { query = {} } = launch;
  if (query.tag && Object.hasOwn(TAGS, query.tag)) TAGS[query.tag]!(query);
  if (query.channel) user.channel = query.channel;
  apc.MeetGiftDialog?.getMeetReward(launch);
  void apc.ShareTalkDialog?.onTalkInGame(launch);
}
