import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('file');

/** Files of the host. */
export class PALFile {
  async unZip(_zipFilePath: string, _targetPath: string): Promise<boolean> {
    logger.unsupport('unZip');
    return false;
  }
  rmdirSync(_path: string, _recursive: boolean): boolean {
    logger.unsupport('rmdirSync');
    return false;
  }
  async rmdir(_path: string, _recursive: boolean): Promise<boolean> {
    logger.unsupport('rmdir');
    return false;
  }
  /** Null if the file can't be read. */
  async readFile(_path: string, _encoding: string): Promise<unknown> {
    return undefined;
  }
  readFileSync(_path: string, _encoding: string): unknown {
    return undefined;
  }
  async writeFile(_path: string, _data: unknown, _encoding: string): Promise<boolean> {
    logger.unsupport('writeFile');
    return false;
  }
  writeFileSync(_path: string, _data: unknown, _encoding: string): boolean {
    logger.unsupport('writeFileSync');
    return false;
  }
  /** Returns the server's reply. Rejects if the upload fails. */
  async uploadFile(_url: string, _path: string): Promise<string> {
    logger.unsupport('uploadFile');
    return '';
  }
  /** Returns the path of the downloaded file. */
  async downloadFile(_url: string, _path: string, _onProgress?: (progress: unknown) => void): Promise<string | null> {
    logger.unsupport('downloadFile');
    return null;
  }
}
