interface PropText {
  readonly text: string;
  /** Name of the picture. */
  readonly spfUrl: string;
}

/** Short texts for the card game's items. "{ZWF}" is replaced by a number. @outside */
export const propCfg: Readonly<Record<number, PropText>> = {
  1: { text: '游戏豆', spfUrl: 'icon_beans02' },
  2: { text: '福券', spfUrl: 'icon_fuquan' },
  5: { text: '钻石', spfUrl: 'icon_diamonds02' },
  6: { text: '比赛场门票', spfUrl: 'icon_tick' },
  50: { text: '游戏豆', spfUrl: 'icon_beans05' },
  51: { text: '记牌器', spfUrl: 'icon_record' },
  52: { text: '超级加倍', spfUrl: 'icon_superDouble' },
  53: { text: '看底牌', spfUrl: 'icon_lookpoker' },
  55: { text: '元宝', spfUrl: 'icon_gold' },
  58: { text: '名人阁抽奖券', spfUrl: 'icon_prop' },
  59: { text: '名人阁钻石抽奖券', spfUrl: 'icon_cj_dia' },
  60: { text: '传说万能碎片', spfUrl: 'chip_60' },
  61: { text: '极品万能碎片', spfUrl: 'chip_61' },
  62: { text: '稀有万能碎片', spfUrl: 'chip_62' },
  63: { text: '精锐万能碎片', spfUrl: 'chip_63' },
  64: { text: '寻常万能碎片', spfUrl: 'chip_64' },
  70: { text: '惊喜礼盒', spfUrl: 'icon_supriseBox' },
  71: { text: '碎片自选礼包', spfUrl: 'icon_sur' },
  72: { text: '积分', spfUrl: 'TODO' },
  73: { text: '通行证经验', spfUrl: 'icon_expCard2' },
  74: { text: '惊喜礼盒碎片', spfUrl: 'icon_suprisefragment' },
  75: { text: '头衔降段保护卡', spfUrl: 'icon_titleProtected' },
  76: { text: '头衔分保护卡', spfUrl: 'icon_scoreProtected' },
  77: { text: '双倍头衔分卡', spfUrl: 'icon_scoreDouble' },
  78: { text: '记牌器(限时)', spfUrl: 'icon_record' },
  79: { text: '头衔分保护卡', spfUrl: 'icon_scoreProtected' },
  80: { text: '头衔分保护卡', spfUrl: 'icon_scoreProtected' },
  81: { text: '双倍头衔分加成卡', spfUrl: 'icon_scoreDouble' },
  82: { text: '双倍头衔分加成卡', spfUrl: 'icon_scoreDouble' },
  83: { text: '50%头衔分减免卡', spfUrl: 'icon_scoreReduction' },
  84: { text: '50%头衔分减免卡', spfUrl: 'icon_scoreReduction' },
  85: { text: '50%头衔分加成卡', spfUrl: 'icon_scoreAddCard' },
  86: { text: '50%头衔分加成卡', spfUrl: 'icon_scoreAddCard' },
  87: { text: '通行证直升{ZWF}级', spfUrl: 'icon_up' },
  88: { text: '周经验', spfUrl: 'icon_expCard2' },
  89: { text: '尊贵的黄色昵称({ZWF}个月)', spfUrl: 'icon_nameRed' },
  90: { text: '尊贵的黄色昵称({ZWF}个月)', spfUrl: 'icon_nameYellow' },
  91: { text: '通行证任务经验加成{ZWF}%', spfUrl: 'icon_expCard2' },
  92: { text: '每日任务活跃度', spfUrl: 'icon_active' },
};
