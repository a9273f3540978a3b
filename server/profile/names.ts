import { FIRST_UID } from '../accounts.ts';
import type { Player } from '../player.ts';

const MAX_LENGTH = 6;
/** On the plain web page players enter an account, not a name. It is only used as a name up to this length. */
const MAX_FIRST_LENGTH = 12;
/** Names of officials. 自带BGM and 图书管理员 contain them, but are allowed. */
const FORBIDDEN = /系[统統]|(?<![五上])官方|客服|(?<!图书|宿舍|仓库)管理[员員]|村[长長]|admin(?!ton)|(?<![a-z])gm$/i;
/** Only the worst insults: 小鸡巴士, 老妈逼婚, 饼干他妈 and 尼玛 are allowed names. */
const INSULTS =
  /傻(?:[逼屄]|b(?![a-z]))|煞笔|(?<![曹饼餅])[操草艹肏日干][你他她][妈媽娘]|[他你][妈媽]的|[妈媽](?:屄|逼(?![我婚]))|婊子|[贱賤][人货貨]|[鸡雞]巴(?!士)|狗[日杂雜][的种種]|王八蛋|全家死|死全家|[脑腦][残殘]|智障|fuck|bitch/i;
/** Letters that names can have. Scripts with many letters that look like Latin ones are left out. */
const LETTERS = String.raw`\p{sc=Han}\p{sc=Hiragana}A-Za-z\u00c0-\u017eＡ-Ｚａ-ｚ0-9０-９`;
/** Radicals that look like whole characters, such as ⻢ and 马. */
const PARTS = String.raw`\u2e80-\u2fdf`;
const ODD = new RegExp(`[^${LETTERS}_·]|[${PARTS}]`, 'gu');
const UNSEEN = String.raw`\p{M}\p{C}\p{Z}\p{DI}\u2800`;
/** Characters that a name can't have. Symbols and emoji are allowed where there is room for them. */
const UNCLEAR = new RegExp(`(?![${LETTERS}])[\\p{L}\\p{N}${UNSEEN}]|[${PARTS}]`, 'u');
export const isUnclear = (name: string): boolean => UNCLEAR.test(name);
const ACCENTS = new RegExp(`[${UNSEEN}]`, 'gu');

/** Characters that players can't tell apart at the table. */
const TWINS = new Map(
  (
    '日曰 口囗 已己巳 未末 土士 人入 千干 青靑 清淸 静靜 黄黃 黑黒 高髙 强強 温溫 真眞 内內 户戶戸 别別 教敎 没沒 每毎 步歩 悦悅 ' +
    '郎郞 丢丟 吕呂 彦彥 奥奧 虚虛 晚晩 值値 即卽 册冊 德徳 惠恵 薰薫 羡羨 查査 渴渇 尚尙 研硏'
  )
    .split(' ')
    .flatMap(([first, ...others]) => others.map((other) => [other, first!] as const)),
);
const TWIN = new RegExp(`[${[...TWINS.keys()].join('')}]`, 'g');

/** A normal form that is the same for names that look alike: Anna, anna and Ａｎｎá; 小1 and 小l; 未来 and 末来. */
export const lookOf = (name: string): string =>
  name
    .normalize('NFKD')
    .replaceAll(ACCENTS, '')
    .toUpperCase()
    .toLowerCase()
    .replaceAll(/[i1]/g, 'l')
    .replaceAll(/[〇o]/g, '0')
    .replaceAll(TWIN, (other) => TWINS.get(other)!);

/** Finds forbidden words in any spelling, and with other characters in between. */
export function isForbidden(name: string): boolean {
  const words = name.normalize('NFKC').replaceAll(/[^\p{L}\p{N}]/gu, '');
  return FORBIDDEN.test(words) || INSULTS.test(words);
}

const BEFORE_FIRST = FIRST_UID - 1;
/** Default names, until the player chooses one. They are short, as tables cut names to five characters. */
export const numbered = (uid: number) => ({
  player: `豆友${uid - BEFORE_FIRST}`,
  farm: `庄园${uid - BEFORE_FIRST}`,
});

/** Whether the name is the default name of another account, or of a future one. */
export function isNumberOfAnother({ uid }: Player, wanted: string): boolean {
  const look = lookOf(wanted);
  const other = Number(/\d+$/.exec(look.replaceAll('l', '1'))?.[0] ?? 0) + BEFORE_FIRST;
  return other !== uid && Object.values(numbered(other)).some((name) => lookOf(name) === look);
}

/** The kind of account on the plain web page, where the player types the account's name. */
export const DEVELOPER = 'developer';
/** Whether the name reveals the login: anybody who reads it could log in with it. */
export const tellsAccount = ({ account }: AccountSections['profile'], name: string): boolean =>
  name !== '' && account.startsWith(`${DEVELOPER} `) && lookOf(account.slice(DEVELOPER.length)) === lookOf(name);

/**
 * Whether another player or farm has this name. Both are searched together, so a name must be unique among them. The
 * player's own name can be spelled differently.
 */
export const isTaken = ({ uid, server }: Player, name: string): boolean =>
  (['profile', 'farm'] as const).some((of) =>
    server.accounts.find(of, 'name', lookOf(name)).some((other) => other !== uid),
  );

/** The first name of a new player who entered this one; undefined if it can't be used. */
export function firstName(player: Player, wanted: string): string | undefined {
  const name = Array.from(wanted.replaceAll(ODD, '')).slice(0, MAX_FIRST_LENGTH).join('');
  const isFree = name !== '' && !isForbidden(name) && !isNumberOfAnother(player, name) && !isTaken(player, name);
  return isFree ? name : undefined;
}

/** Why the name can't be used, or undefined. */
export function complaintAbout(player: Player, name: string): string | undefined {
  if (name.length === 0) return '请输入角色名称';
  if (Array.from(name).length > MAX_LENGTH) return '角色名称长度不可超过6个字';
  if (name.search(ODD) >= 0) return '名称中含有特殊字符，请重新输入';
  if (isForbidden(name)) return '名称中含有敏感词，请重新输入';
  if (name === player.data('profile').name) return '新名称与当前名称相同';
  if (player.server.isShared && tellsAccount(player.data('profile'), name)) return '为了账号安全，请不要使用登录名';
  return isTaken(player, name) ? '该名称已被使用' : undefined;
}
