import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('file');

/** The host's files. */
export class PALFile {
  unZip(): void {
    logger.unsupport('unZip');
  }
  rmdirSync(): void {
    logger.unsupport('rmdirSync');
  }
  async rmdir(): Promise<boolean> {
    logger.unsupport('rmdir');
    return false;
  }
  readFile(): void {}
  readFileSync(): void {}
  async writeFile(): Promise<boolean> {
    logger.unsupport('writeFile');
    return false;
  }
  writeFileSync(): boolean {
    logger.unsupport('writeFileSync');
    return false;
  }
  uploadFile(): void {
    logger.unsupport('uploadFile');
  }
  async downloadFile(): Promise<null> {
    logger.unsupport('downloadFile');
    return null;
  }
}
