// The player's profile: portrait, name and gender; and reports about other players.

import { spend } from '../goods.ts';
import { RENAME_CARD } from '../items.ts';
import { say } from '../messages.ts';
import { throttled } from '../pace.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { refuse } from '../web.ts';
import { facesOn, firstFace, isFace, showFace } from './faces.ts';
import { infoOf, botInfo } from './info.ts';
import { complaintAbout } from './names.ts';

declare global {
  interface AccountSections {
    /** Reports about other players, the latest last. */
    complaints: { list: { uid: number; type: number; text: string; time: number }[] };
  }
}

const GENDER_CARD = 1001;
const REFUSED = 1;

const REASONS = [
  { tips: '恶意骂人', type: 1 },
  { tips: '消极游戏', type: 2 },
  { tips: '合伙作弊', type: 3 },
];
const LONGEST_REPORT = 90;
const MAX_REPORTS = 50;

const profile: Module = (server) => {
  server.keep('face', (uid) => ({ id: firstFace(uid) }));
  server.keep('complaints', () => ({ list: [] }));

  const tellOthers = throttled(server, (player: Player) => {
    const { name, face: head, sex } = player.data('profile');
    // For a player who is offline, the table keeps what it shows.
    const table = player.online ? matchmakers.get(server)!.tableOf(player) : undefined;
    table?.tellAll('common', 'S2C_AUTHORIZE', { uid: player.uid, name, head, sex });
  });

  server.web.on({
    'VizWx.getInfo'(player, [text]) {
      const uid = Number(text);
      if (server.accounts.has(uid)) return infoOf(server.player(uid));
      return botInfo(player, uid) ?? refuse('该玩家不存在');
    },
    'VizWx.face init': (player) => ({
      origin: '',
      take_id: player.data('face').id,
      list: facesOn(server.site),
    }),
    'VizWx.face change'(player, [text]) {
      const id = Number(text);
      if (!isFace(id)) return refuse('头像不存在');
      player.data('face').id = id;
      const head = showFace(player);
      tellOthers(player);
      return head;
    },
    'accusation init': () => ({ options: REASONS }),
    'accusation report'(player, [uid, type, text = '']) {
      if (!REASONS.some((reason) => reason.type === Number(type))) return refuse('请选择举报原因');
      const report = { uid: Number(uid) || 0, type: Number(type), text: text.slice(0, LONGEST_REPORT) };
      const complaints = player.data('complaints');
      complaints.list = [...complaints.list, { ...report, time: server.clock.now() }].slice(-MAX_REPORTS);
      return null;
    },
  });

  server.on('common', {
    C2S_NAME_CHECK(player, { name }) {
      const sTip = complaintAbout(player, name);
      return say('common', 'S2C_NAME_CHECK', { errCode: sTip ? REFUSED : 0, ...(sTip && { sTip }) });
    },
    C2S_CHANGE_NAME(player, { name }) {
      const sTip =
        complaintAbout(player, name) ?? (spend(player, [{ id: RENAME_CARD, num: 1 }]) ? undefined : '您的改名卡不足');
      if (sTip) return say('common', 'S2C_CHANGE_NAME', { errCode: REFUSED, sTip });
      player.data('profile').name = name;
      return say('common', 'S2C_CHANGE_NAME', { errCode: 0, name });
    },
    C2S_CHANGE_SEX(player, { sex }) {
      // In this message and on the farm 0 is male, in the profile 1 is.
      const changes = player.data('profile').sex === sex || player.data('farm').sex !== sex;
      const isDone = (sex === 0 || sex === 1) && changes && spend(player, [{ id: GENDER_CARD, num: 1 }]);
      if (isDone) {
        player.data('profile').sex = 1 - sex;
        server.happened.tell('gender', player, sex);
      }
      return say('common', 'S2C_CHANGE_SEX', { errCode: isDone ? 0 : REFUSED, sex });
    },
  });
};
export default profile;
