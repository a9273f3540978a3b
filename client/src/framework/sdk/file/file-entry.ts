import { isWechatGame } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFile } from './file-base.ts';
import { PALFile_WechatGame } from './impls/wechat/wechat-file.ts';

class FileEntry extends SdkEntryStandard<PALFile> {
  createReadyIns(): PALFile {
    return this.first([isWechatGame, PALFile_WechatGame]);
  }
  createBaseIns(): PALFile {
    return new PALFile();
  }
  initAndroid(): PALFile {
    return new PALFile();
  }
}
export const file = new FileEntry();
