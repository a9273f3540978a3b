import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFile } from './file-base.ts';

class FileEntry extends SdkEntryStandard<PALFile> {
  createBaseIns(): PALFile {
    return new PALFile();
  }
}
export const file = new FileEntry();
