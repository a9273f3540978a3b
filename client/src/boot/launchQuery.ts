import { apc } from '#client/framework/apc.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { loginData, type ShowOptions } from '../gameUi/login/data/LoginData.ts';

type Query = NonNullable<ShowOptions['query']>;

/** What a link does with which the game was opened. Nobody waits for the reports. */
const TAGS: Readonly<Record<string, (query: Query) => void>> = {
  invite: ({ uid }) => apc.modFun.dailyInviteToPHP(uid),
  newInvite: ({ uid }) => apc.modFun.giveBeansToPHP(uid),
  skyRedPacket({ time }) {
    void apc.modFun.skyRedPacketToPHP(time);
    SwitchControl.skyShareRedLoginClick = true;
  },
  taskinvite: ({ uid }) => apc.modFun.dateTaskInviteToPHP(uid),
  friendplay({ roomid }) {
    apc.game.VERIFYCODE = roomid ?? null;
    apc.user.verifyCode = roomid ?? 0;
  },
};

export function applyLaunchQuery(): void {
  const launch = loginData.phpDataCrl.appOpenInfo;
  if (!launch) return;
  const { query = {} } = launch;
  if (query.tag && Object.hasOwn(TAGS, query.tag)) TAGS[query.tag]!(query);
  if (query.channel) apc.user.channel = query.channel;
  apc.MeetGiftDialog?.getMeetReward(launch);
  void apc.ShareTalkDialog?.onTalkInGame(launch);
}
