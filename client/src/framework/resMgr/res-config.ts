// The sounds of the card room by key. A list has alternatives, of which one is chosen.

import { AudioClip } from '#engine';
import { R } from '../../../core/common/reference/R.ts';
import type { AssetRoute } from '../../../framework/res/res-route.ts';

export type SoundRoute = AssetRoute<AudioClip>;
type Sounds = Record<string, SoundRoute | readonly SoundRoute[]>;

const { sound } = R.gameSound;
const sounds: Sounds = {};

/** Adds files of a folder. Alternatives are separated by spaces. */
function add(folder: string, files: Readonly<Record<string, string>>): void {
  for (const [key, names] of Object.entries(files)) {
    const routes = names.split(' ').map((name) => sound.intoRes(AudioClip, folder, name));
    sounds[key] = routes.length > 1 ? routes : routes[0]!;
  }
}

/** Three alternatives: the name alone, and with "_1" and "_2". */
const three = (name: string): string => `${name} ${name}_1 ${name}_2`;

add('public', { btn_click: 'btn_click_new', btn_close: 'btn_close', btn_draw: 'btn_draw' });

for (const who of ['man', 'woman'])
  for (let phrase = 1; phrase <= 14; phrase++) {
    const number = String(phrase).padStart(2, '0');
    add(`chat/chat_${who}`, { [`chat_${number}_${who}`]: `${who}_chat_${number}` });
  }

add('snatch_stage/man/jdz', {
  snatch_man_noCall: three('call_bujiao'),
  snatch_man_Call: three('call_jiaodizhu'),
  snatch_man_noSnatch: three('call_buqiang'),
  snatch_man_snatch: three('call_qiangdizhu'),
});
add('snatch_stage/man/jiabei', {
  snatch_man_multiple: three('call_jiabei'),
  snatch_man_noMultiple: 'call_bujiabei call_bujiabei_2 call_bujiabei_1',
  snatch_man_superMultiple: three('call_chaojijiabei'),
});
add('snatch_stage/man/jiaofen', {
  snatch_man_score1: three('nan_jiaofen_1'),
  snatch_man_score2: three('nan_jiaofen_2'),
  snatch_man_score3: three('nan_jiaofen_3'),
});
add('snatch_stage/man', { snatch_man_barePoker: 'call_mingpai' });

add('snatch_stage/woman/jdz', {
  snatch_woman_noCall: 'call_bujiao',
  snatch_woman_call: 'call_jiaodizhu',
  snatch_woman_noSnatch: 'call_buqiang',
  snatch_woman_snatch: 'call_qiangdizhu call_qiangdizhu2',
});
add('snatch_stage/woman/jiaofen', {
  snatch_woman_score1: 'nv_jiaofen_1',
  snatch_woman_score2: 'nv_jiaofen_2',
  snatch_woman_score3: 'nv_jiaofen_3',
});
add('snatch_stage/woman/jiabei', {
  snatch_woman_multiple: 'call_jiabei',
  snatch_woman_noMultiple: 'call_bujiabei',
  snatch_woman_superMultiple: 'call_chaojijiabei',
});
add('snatch_stage/woman', { snatch_woman_barePoker: 'call_mingpai' });

/** Card ranks in keys, with the numbers in file names. */
const RANKS = { 3: 3, 4: 4, 5: 5, 6: 6, 7: 7, 8: 8, 9: 9, 10: 10, J: 11, Q: 12, K: 13, A: 1, 2: 2 } as const;
for (const [rank, number] of Object.entries(RANKS)) {
  add('outPoker/man/single', { [`out_man_single_${rank}`]: `nan_one_poker_${number}` });
  add('outPoker/woman/single', { [`out_woman_single_${rank}`]: `nv_one_poker_${number}` });
  add('outPoker/man/pair', { [`out_man_pair_${rank}`]: `nan_two_poker_${number}` });
  add('outPoker/woman/pair', { [`out_woman_pair_${rank}`]: `nv_two_poker_${number}` });
  add('outPoker/man/3zhang', { [`out_man_trio_${rank}`]: `Man_tuple${number}` });
  add('outPoker/woman/3zhang', { [`out_woman_trio_${rank}`]: `Woman_tuple${number}` });
}
for (const joker of ['xiaowang', 'dawang']) {
  const man = `nan_one_poker_${joker}`;
  add('outPoker/man/single', { [`out_man_single_${joker}`]: `${man} ${man}1 ${man}2` });
  add('outPoker/woman/single', { [`out_woman_single_${joker}`]: `nv_one_poker_${joker}` });
}

add('outPoker/man', {
  out_man_trio_with_one: three('nan_3dai1'),
  out_man_trio_with_two: three('nan_3dai2'),
  out_man_four_with_two: three('nan_4dai2'),
  out_man_four_with_twoPair: three('nan_4dai2dui'),
  out_man_trioStraight: 'nan_feiji',
  out_man_singleStraight: 'nan_shunzi',
  out_man_bomb: 'nan_zhadan nan_zhadan1 nan_zhadan2 nan_zhadan3',
  out_man_joker: 'nan_rocket',
});
add('outPoker/man/liandui', { out_man_pairStraight: three('nan_liandui') });
add('outPoker/man/yaobuqi', {
  out_man_pass: 'nd_nan_buyao_1 nd_nan_buyao_2 nd_nan_guo_1 nd_nan_guo_2 nd_nan_yaobuqi_1 nd_nan_yaobuqi_2',
});
add('outPoker/man/dani', { out_man_lager: 'd_nan_dani d_nan_guanshang d_nan_yasi' });
add('outPoker/man/baodan', {
  out_man_prompt_onePoker: three('man_onePoker'),
  out_man_prompt_twoPoker: three('man_twoPoker'),
});

add('outPoker/woman', {
  out_woman_trio_with_one: 'nv_3dai1',
  out_woman_trio_with_two: 'nv_3dai2',
  out_woman_four_with_two: 'nv_4dai2',
  out_woman_four_with_twoPair: 'nv_4dai2dui',
  out_woman_trioStraight: 'nv_feiji',
  out_woman_singleStraight: 'nv_shunzi',
  out_woman_pairStraight: 'nv_liandui',
  out_woman_joker1: 'nv_rocket',
});
add('outPoker/woman/zhadan', { out_woman_bomb1: 'nv_zhadan nv_wozhani nv_zhadan_fanbei' });
add('outPoker/woman/wangzha', { out_woman_joker2: 'nv_rocket_come' });
add('outPoker/woman/yaobuqi', { out_woman_pass: 'nd_nv_buyao nd_nv_guo nd_nv_yaobuqi' });
add('outPoker/woman/dani', { out_woman_lager: 'd_nv_dani d_nv_guanshang d_nv_yasi' });
add('outPoker/woman/baodan', {
  out_woman_prompt_onePoker: 'nv_onePoker',
  out_woman_prompt_twoPoker: 'nv_twoPoker',
});

add('poker_effect', {
  effect_dealPokerNew: 'fapainew',
  effect_showPoker: 'specialGiveSound',
  effect_selectPoker: 'selectCardSound',
  effect_residuePoker: 'specialAlertSound',
  effect_countDown: 'timeoutWarmingSound',
  effect_pairStraight: 'pairStraightSound',
  effect_trioStraight: 'planeSound',
  effect_bomb: 'bombSound',
  effect_jokerFly: 'rocketFlySound',
  effect_jokerBomb: 'rocketBombSound',
  limitPokerMusic: 'Effect_limitPoker',
  rocketMusic: 'Effect_rocket',
});
add('settle', {
  settle_spring: 'spring',
  settle_win: 'settle_win',
  settle_lose: 'settle_fail',
  settle_grade_win: 'grade_win',
  settle_grade_lose: 'grade_lose',
  settle_grade_starUp: 'grade_star_increase',
  settle_grade_starDrop: 'grade_star_drop',
  res_win: 'res_win',
  res_fail: 'res_fail',
});
add('test', { coin_fail: 'coin_fail' });
// The callers use this spelling.
add('interactive', {
  interacitve_egg: 'one_egg',
  interacitve_slipper: 'one_slipper',
  interacitve_bomb: 'one_bomb',
  interacitve_rose: 'one_rose',
  interactive_tea: 'one_tea',
  interactive_brick: 'one_brick',
  interactive_hydraulicGiant: 'one_hydraulicGiant',
});
add('synthesis', {
  addYuanbao: 'addYuanbao02',
  getReward: 'getReward',
  roleMerge: 'roleMerge',
  roleUnLock: 'roleUnLock',
  darenin: 'darenin',
  shenrenin: 'shenrenin',
  up: 'up',
});

export const resCfg: { readonly sound: Readonly<Sounds> } = { sound: sounds };
