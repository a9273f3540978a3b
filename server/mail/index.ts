import type { Item, Mail } from '#protocol/webApi.ts';
import { award, summed, unpacked } from '../goods.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { handOver, hasNews, isPending, type Letter, lettersOf } from './box.ts';
import { deliver } from './bulletins.ts';

const flag = (is: boolean): string => (is ? '1' : '0');

const onWire = ({ id, title, text, time, read, claimed, goods }: Letter): Mail => ({
  id: String(id),
  title,
  con: text,
  time: String(Math.floor(time / 1000)),
  read: flag(read),
  isreward: flag(claimed),
  reward: goods,
});

/** The player's letters with these numbers, such as "3,4". */
function named(player: Player, ids = ''): Letter[] {
  const wanted = new Set(ids.split(',').map(Number));
  return lettersOf(player).filter(({ id }) => wanted.has(id));
}

function claim(player: Player, letters: readonly Letter[]): Item[] {
  const goods = summed(
    unpacked(
      player,
      letters.flatMap((letter) => letter.goods),
    ),
  );
  for (const letter of letters) Object.assign(letter, { read: true, claimed: true });
  award(player, goods);
  return goods;
}

const mail: Module = (server) => {
  server.keep('mail', () => ({ last: 0, letters: [], got: [] }));
  server.onEnter(handOver);
  server.greet('common', 'S2C_EMAIL_NOTICE', (player) => {
    deliver(player);
    return { count: hasNews(player) };
  });

  server.web.on({
    'VizWx.getMail': (player) => lettersOf(player).map(onWire),
    'VizWx.read'(player, [ids]) {
      for (const letter of named(player, ids)) letter.read = true;
      return null;
    },
    'VizWx.delMail'(player, [ids]) {
      const read = new Set(named(player, ids).filter((letter) => !isPending(letter)));
      const data = player.data('mail');
      data.letters = data.letters.filter((letter) => !read.has(letter));
      return null;
    },
    'VizWx.mailReward'(player, [id]) {
      const [letter] = named(player, id);
      if (!letter) return refuse('邮件已过期');
      if (letter.claimed || letter.goods.length === 0) return refuse('奖励已领取');
      return claim(player, [letter]);
    },
    'VizWx.allMailReward'(player) {
      const due = lettersOf(player).filter(({ claimed, goods }) => !claimed && goods.length > 0);
      return due.length > 0 ? claim(player, due) : refuse('没有可领取的奖励');
    },
  });
};
export default mail;
