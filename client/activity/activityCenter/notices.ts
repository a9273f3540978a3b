// The notices of the activity centre, by their numbers.
interface Notice {
  title: string;
  text: string;
}

const indent = (count: number): string => ' '.repeat(count);

const paragraphs = (...texts: string[]): string => texts.map((text) => `\n${indent(4)}${text}`).join('');

export const NOTICES: Readonly<Record<number, Notice>> = {
  1: {
    title: '处罚公告',
    text: `${indent(7)}为维护游戏健康环境，我们对涉赌行为进行长期专项打击，对于存在游戏内合作作弊和违规行为的玩家，将会根据情节严重情况处以对局收益、封号、情况金币的处罚并做出公示，欢迎广大玩家使用反馈系统，以及通过各个渠道进行反馈。`,
  },
  2: {
    title: '游戏充值限额公告',
    text: `${indent(6)}为了维护游戏环境，引导玩家享受健康游戏生活，游戏禁止未成年人充值，并坚持对成年人进行消费限制，每日充值上限为2000元。`,
  },
  3: {
    title: '每日输赢上限公告',
    text: `${indent(6)}为了保护游戏环境，引导玩家健康游戏生活，本游戏设置玩家每日游戏豆输赢上限为10000亿。`,
  },
  4: {
    title: '禁赌公告',
    text:
      '亲爱的玩家：' +
      paragraphs(
        '为响应有关部门净化网络游戏环境的号召，本游戏坚决反对一切形式的赌博行为。',
        '对局中的结算积分只用来记录每局成绩，房间对局结束后即清零，不具有任何货币价值；开设房间不收取任何费用。',
        '本游戏不提供钻石等虚拟物品的回购、兑换现金或实物，也不支持玩家之间相互赠送、转让。请理性娱乐，远离赌博。',
      ),
  },
};
