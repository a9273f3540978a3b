import type { Player } from '../player.ts';

const LONGEST = 6;
/** Whoever starts on the plain web page chose his account, not a name. */
const LONGEST_FIRST = 12;
const FORBIDDEN = /系统|官方|客服|管理员|村长|admin|gm$/i;
export const isForbidden = (name: string): boolean => FORBIDDEN.test(name);
/** Marks, blanks and everything that is not to be seen. */
const ODD = /[^\p{L}\p{N}_·]/gu;

const isTaken = ({ server }: Player, name: string): boolean => server.accounts.find('profile', 'name', name).length > 0;

/** What a new player who calls himself so is called; nothing when he needs another name. */
export function firstName(player: Player, wanted: string): string | undefined {
  const name = Array.from(wanted.replaceAll(ODD, '')).slice(0, LONGEST_FIRST).join('');
  return name === '' || isForbidden(name) || isTaken(player, name) ? undefined : name;
}

/** Why nobody may be called so; nothing when the name is free. */
export function complaintAbout(player: Player, name: string): string | undefined {
  if (name.length === 0) return '请输入角色名称';
  if (Array.from(name).length > LONGEST) return '角色名称长度不可超过6个字';
  if (name.search(ODD) >= 0) return '名称中含有特殊字符，请重新输入';
  if (isForbidden(name)) return '名称中含有敏感词，请重新输入';
  if (name === player.data('profile').name) return '新名称与当前名称相同';
  return isTaken(player, name) ? '该名称已被使用' : undefined;
}
