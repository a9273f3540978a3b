// Gift codes, which each player can use once.

import { API_SALT, encodeUtils } from '#client/forServer/signatures.ts';
import { award } from '../goods.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    giftCodes: { used: string[] };
  }
}

const CODES: Readonly<Record<string, readonly { id: number; num: number }[]>> = {
  DOUDOU666: [
    { id: 50, num: 200_000 },
    { id: 51, num: 5 },
  ],
  XINNIAN2027: [
    { id: 50, num: 500_000 },
    { id: 5, num: 50 },
  ],
  CUNKOU888: [
    { id: 50, num: 300_000 },
    { id: 52, num: 3 },
    { id: 53, num: 3 },
  ],
};

export const giftCodes: Module = (server) => {
  server.keep('giftCodes', () => ({ used: [] }));

  server.web.on({
    'cdk reward'(player, [code = '', time = '', sign = '']) {
      const proof = encodeUtils.encodeMD5([player.uid, code, time, API_SALT].join('|'));
      if (sign.toLowerCase() !== proof.toLowerCase()) return refuse('请求无效，请重试');
      const name = code.trim().toUpperCase();
      if (name === '') return refuse('请输入兑换码');
      const gifts = Object.hasOwn(CODES, name) ? CODES[name] : undefined;
      if (!gifts) return refuse('兑换码不存在');
      const { used } = player.data('giftCodes');
      if (used.includes(name)) return refuse('该兑换码已使用');
      used.push(name);
      award(player, gifts);
      return gifts.map(({ id, num }) => ({ rtp: id, num }));
    },
  });
};
