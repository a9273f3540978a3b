import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALVoice } from './voice-base.ts';

class VoiceEntry extends SdkEntryStandard<PALVoice> {
  createBaseIns(): PALVoice {
    return new PALVoice();
  }
}
export const voice = new VoiceEntry();
