import { ask, succeeds, type WechatHost } from '../../../hosts/hosts.ts';
import { PALFile } from '../../file-base.ts';

type Files = ReturnType<WechatHost['getFileSystemManager']>;
/** The game's number for uploads. */
const UPLOADS = { gameid: 35 };

/** Returns the result of `work`, or null if it throws. */
function attempt<T>(work: () => T): T | null {
  try {
    return work();
  } catch {
    return null;
  }
}

export class PALFile_WechatGame extends PALFile {
  private files: Files | null = null;

  get fs(): Files {
    return (this.files ??= wx.getFileSystemManager());
  }

  override unZip(zipFilePath: string, targetPath: string): Promise<boolean> {
    return succeeds((ends) => this.fs.unzip({ zipFilePath, targetPath, ...ends }));
  }
  override rmdirSync(path: string, recursive: boolean): boolean {
    return attempt(() => (this.fs.rmdirSync(path, recursive), true)) ?? false;
  }
  override rmdir(dirPath: string, recursive: boolean): Promise<boolean> {
    return succeeds((ends) => this.fs.rmdir({ dirPath, recursive, ...ends }));
  }
  override async readFile(filePath: string, encoding: string): Promise<unknown> {
    const read = await ask<{ data: unknown }>((ends) => this.fs.readFile({ filePath, encoding, ...ends }));
    return read?.data ?? null;
  }
  override readFileSync(path: string, encoding: string): unknown {
    return attempt(() => this.fs.readFileSync(path, encoding));
  }
  override writeFile(filePath: string, data: unknown, encoding: string): Promise<boolean> {
    return succeeds((ends) => this.fs.writeFile({ filePath, data, encoding, ...ends }));
  }
  override writeFileSync(path: string, data: unknown, encoding: string): boolean {
    return attempt(() => (this.fs.writeFileSync(path, data, encoding), true)) ?? false;
  }

  override uploadFile(url: string, filePath: string): Promise<string> {
    return new Promise((resolve, reject) =>
      wx.uploadFile({
        url,
        filePath,
        name: 'file',
        formData: UPLOADS,
        success: ({ data }) => resolve(data),
        fail: () => reject(new Error('upload failed')),
      }),
    );
  }
  override downloadFile(url: string, filePath: string, onProgress?: (progress: unknown) => void): Promise<string> {
    return new Promise((resolve, reject) => {
      const stopListening = (): void => {
        if (onProgress) task.offProgressUpdate(onProgress);
      };
      const task = wx.downloadFile({
        url,
        filePath,
        success({ tempFilePath }) {
          stopListening();
          resolve(tempFilePath);
        },
        fail() {
          stopListening();
          reject(new Error('download failed'));
        },
      });
      if (onProgress) task.onProgressUpdate(onProgress);
    });
  }
}
