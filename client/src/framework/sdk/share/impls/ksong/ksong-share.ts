import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { encodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { PALShare, type ShareContent } from '../../share-base.ts';

const SHARED = 1;

export class PALShare_Ksong extends PALShare {
  /** The launch query is added to the page's address. */
  override shareAppMessage({ query }: ShareContent): void {
    const { uname: nick, uface: avatar, puid: openid } = user;
    const jumpUrl = `${game.webGameUrl}&kSongParam=${encodeBase64(query)}`;
    const card = { title: '斗地主免下载，打牌不缺豆', content: '还有福利领', nick, avatar, openid, jumpUrl };
    const callback = (): void => {
      toast.show('分享成功');
      this.helper.callback?.(true, SHARED);
    };
    thirdPartyGame.ui.callShare({ data: card, callback });
  }
}
