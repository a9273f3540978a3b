/** Folder of the share pictures on the content server. */
export const SHARE_FOLDER = 'https://cdn.village.example/share/';

const pictures = (name: string, count: number): string[] =>
  Array.from({ length: count }, (_, i) => `${SHARE_FOLDER}${name}_${i + 1}.png`);

/** Pictures and titles of the host's share cards, by kind of share. */
export const ShareMessage = {
  ImagePath_moneyTree: pictures('moneyTree', 2),
  ImagePath_normal: pictures('normal', 8),
  ImagePath_continuewin: pictures('continuewin', 3),
  ImagePath_dailyinvite: pictures('dailyinvite', 2),
  ImagePath_dailyshare: pictures('dailyshare', 3),
  ImagePath_dailysign: pictures('dailysign', 2),
  ImagePath_dailywatch: pictures('dailywatch', 2),
  ImagePath_goodpoker: pictures('goodpoker', 2),
  ImagePath_gradeprotect: pictures('gradeprotect', 2),
  ImagePath_luckybox: pictures('luckybox', 2),
  ImagePath_ranklist: pictures('ranklist', 2),
  ImagePath_upright: pictures('upright', 2),
  ImagePath_upstar: pictures('upstar', 4),
  ImagePath_thecard: pictures('thecard', 5),
  ImagePath_redEnvelopeShare: pictures('redEnvelope', 1),
  ImagePath_friendBoots: pictures('friendBoots', 1),
  ImagePath_skyRedPacekt: pictures('skyRedPacket', 1),
  /** Name of the picture list for each kind of share. */
  ImageName: {
    moneytree: 'ImagePath_moneyTree',
    normal: 'ImagePath_normal',
    continuewin: 'ImagePath_continuewin',
    dailyinvite: 'ImagePath_dailyinvite',
    dailyshare: 'ImagePath_dailyshare',
    dailysign: 'ImagePath_dailysign',
    dailywatch: 'ImagePath_dailywatch',
    goodpoker: 'ImagePath_goodpoker',
    gradeprotect: 'ImagePath_gradeprotect',
    luckybox: 'ImagePath_luckybox',
    ranklist: 'ImagePath_ranklist',
    upright: 'ImagePath_upright',
    upstar: 'ImagePath_upstar',
    redEnvelopeShare_text: 'ImagePath_redEnvelopeShare',
    friendBoots: 'ImagePath_friendBoots',
  },
  rank_text: '轻松上王者，奖励领到手软!',
  MoneyTree_text: '我正在种摇钱树,点击一下帮我升级!',
  normal_text: '秒开秒玩，领海量福利！',
  poker_text: '手起四炸，太爽了！',
  result_text: '一把暴富的感觉太爽了！',
  InviteFriend_text: '小伙伴们帮帮忙，小手一点助我拿豆！',
  firstShare_text: '秒开秒玩，免费领话费和红包！',
  redEnvelopeShare_text: '给你发了个红包，快来直接提现领取!',
  skyRedPacket: '收到一个游戏豆红包，打开看一下？>>',
  friendBoots: '帮我助力领话费',
  /** Id of the picture registered with the host. */
  common_image_id: 'village-share-1',
} as const;
