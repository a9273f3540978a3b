import type { Player } from '../player.ts';

const LONGEST = 6;
/** Whoever starts on the plain web page chose his account, not a name. */
const LONGEST_FIRST = 12;
const FORBIDDEN = /系[统統]|官方|客服|管理[员員]|村[长長]|admin|gm$/i;
/** Without the alphabets in which many letters look like ours. */
const LETTERS = String.raw`\p{sc=Han}\p{sc=Hiragana}A-Za-z\u00c0-\u017eＡ-Ｚａ-ｚ0-9０-９`;
const ODD = new RegExp(`[^${LETTERS}_·]`, 'gu');
const UNSEEN = String.raw`\p{M}\p{C}\p{Z}\p{DI}\u2800`;
/** Marks and pictures are welcome where more may stand than in a player's name. */
const UNCLEAR = new RegExp(`(?![${LETTERS}])[\\p{L}\\p{N}${UNSEEN}]`, 'u');
export const isUnclear = (name: string): boolean => UNCLEAR.test(name);
const ACCENTS = new RegExp(`[${UNSEEN}]`, 'gu');

/** Two names that look alike are one: Anna, anna and Ａｎｎá, 小1 and 小l. */
export const lookOf = (name: string): string =>
  name
    .normalize('NFKD')
    .replaceAll(ACCENTS, '')
    .toUpperCase()
    .toLowerCase()
    .replaceAll(/[i1]/g, 'l')
    .replaceAll(/[〇o]/g, '0');

/** However its letters are written, and whatever stands between them. */
export const isForbidden = (name: string): boolean =>
  FORBIDDEN.test(name.normalize('NFKC').replaceAll(/[^\p{L}\p{N}]/gu, ''));

/** Who has no name of his own. */
export const numbered = (uid: number) => ({ player: `豆友${uid}`, farm: `庄园${uid}` });

/** That is what somebody else is called who has no name of his own, or will be. */
export function isNumberOfAnother({ uid }: Player, name: string): boolean {
  const look = lookOf(name);
  const number = Number(/\d{6,}$/.exec(look.replaceAll('l', '1'))?.[0] ?? uid);
  return number !== uid && Object.values(numbered(number)).some((other) => lookOf(other) === look);
}

/** On the plain web page the player calls himself something, and that is his account. */
export const DEVELOPER = 'developer';
/** Whoever reads such a name could log in with it. */
export const tellsAccount = ({ account }: AccountSections['profile'], name: string): boolean =>
  name !== '' && account.startsWith(`${DEVELOPER} `) && lookOf(account.slice(DEVELOPER.length)) === lookOf(name);

const isTaken = ({ server: { accounts } }: Player, name: string): boolean =>
  accounts.find('profile', 'name', lookOf(name)).size > 0;

/** What a new player who calls himself so is called; nothing when he needs another name. */
export function firstName(player: Player, wanted: string): string | undefined {
  const name = Array.from(wanted.replaceAll(ODD, '')).slice(0, LONGEST_FIRST).join('');
  const isFree = name !== '' && !isForbidden(name) && !isNumberOfAnother(player, name) && !isTaken(player, name);
  return isFree ? name : undefined;
}

/** Why nobody may be called so; nothing when the name is free. */
export function complaintAbout(player: Player, name: string): string | undefined {
  if (name.length === 0) return '请输入角色名称';
  if (Array.from(name).length > LONGEST) return '角色名称长度不可超过6个字';
  if (name.search(ODD) >= 0) return '名称中含有特殊字符，请重新输入';
  if (isForbidden(name)) return '名称中含有敏感词，请重新输入';
  if (name === player.data('profile').name) return '新名称与当前名称相同';
  if (player.server.isShared && tellsAccount(player.data('profile'), name)) return '为了账号安全，请不要使用登录名';
  return isTaken(player, name) ? '该名称已被使用' : undefined;
}
