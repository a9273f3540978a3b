import { isWechatGame } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALVoice_WechatGame } from './impls/wechat/wechat-voice.ts';
import { PALVoice } from './voice-base.ts';

class VoiceEntry extends SdkEntryStandard<PALVoice> {
  createReadyIns(): PALVoice {
    return this.first([isWechatGame, PALVoice_WechatGame]);
  }
  createBaseIns(): PALVoice {
    return new PALVoice();
  }
  initAndroid(): PALVoice {
    return new PALVoice();
  }
}
export const voice = new VoiceEntry();
