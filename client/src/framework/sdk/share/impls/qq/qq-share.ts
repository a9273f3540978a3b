import { logger } from '#engine/log.ts';
import { succeeds } from '../../../hosts/hosts.ts';
import { PALShare_WechatGame } from '../wechat/wechat-share.ts';

const log = logger('host');

const MENUS = ['qq', 'qzone', 'wechatFriends', 'wechatMoment'];

export class PALShare_QQGame extends PALShare_WechatGame {
  override showShareMenu(withShareTicket: boolean): Promise<boolean> {
    return succeeds((ends) => qq.showShareMenu({ withShareTicket, menus: MENUS, ...ends }));
  }
  override updateShareMenu(): void {
    log.info('qqminigame 没有这个接口');
  }
}
