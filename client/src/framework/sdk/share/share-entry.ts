import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALShare_Ksong } from './impls/ksong/ksong-share.ts';
import { PALShare_QQGame } from './impls/qq/qq-share.ts';
import { PALShare_WebDeveloper } from './impls/web-developer/web-developer-share.ts';
import { PALShare_WechatGame } from './impls/wechat/wechat-share.ts';
import { PALShare } from './share-base.ts';

class ShareEntry extends SdkEntryStandard<PALShare> {
  createReadyIns(): PALShare {
    return this.first(
      [guard.isWechatGame, PALShare_WechatGame],
      [guard.isQQGame, PALShare_QQGame],
      [guard.isWebKsong, PALShare_Ksong],
      [guard.isWebDeveloper, PALShare_WebDeveloper],
    );
  }
  createBaseIns(): PALShare {
    return new PALShare();
  }
  initAndroid(): PALShare {
    return new PALShare();
  }
}
export const share = new ShareEntry();
