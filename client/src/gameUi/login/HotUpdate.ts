// Updates scripts and pictures of a native app before the login. If that fails, the player continues with the installed
// version.

import { bind, game, JsonAsset, Label, Node, ProgressBar, sys } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { AppSpecialFunc } from '../../framework/app/AppSpecialFunc.ts';
import { type UpdateAsset, UpdateEvent, type UpdateNews, type Updater } from '../../framework/app/updater.ts';
import { DotFunction } from '../../framework/dot/DotFunction.ts';
import { isIOS } from '../../framework/sdk/base/utils/guard.ts';
import { LoginProgress } from './LoginProgress.ts';

export enum UpdateState {
  IDLE = 0,
  CHECKING = 1,
  UPDATING = 2,
  FAILED = 3,
  COMPLETED = 4,
}

const MAX_RETRY_COUNT = 3;
const LOAD_RETRY_COUNT = 100;
const RESTART_DELAY_SECONDS = 1;
/** Timeouts without any progress. */
const CHECK_TIMEOUT_SECONDS = 15;
const PROGRESS_TIMEOUT_SECONDS = 25;
const HOT_UPDATE_ROOT = 'vizHotUpdate';
const MANIFEST = 'project.manifest';

/** Steps that are reported. */
const Step = { preparing: 3, broken: 4, ready: 5, started: 6, failed: 15, done: 16 } as const;

/** For each event that ends the update: the message, the reported step and what follows. */
const ENDS: Readonly<
  Partial<Record<UpdateEvent, readonly [step: number, text: string, then: 'end' | 'retry' | 'done']>>
> = {
  [UpdateEvent.NoLocalManifest]: [7, '找不到本地清单文件，热更新失败', 'end'],
  [UpdateEvent.ManifestDownloadFailed]: [8, '下载清单文件失败，热更新失败', 'end'],
  [UpdateEvent.ManifestParseFailed]: [9, '解析清单文件失败，热更新失败', 'end'],
  [UpdateEvent.UpToDate]: [10, '已经是最新的版本', 'end'],
  [UpdateEvent.Finished]: [11, '更新完成', 'done'],
  [UpdateEvent.Failed]: [12, '更新失败: ', 'retry'],
};
/** Errors of single files. The update continues, and fails at the end. */
const TROUBLES: Readonly<Partial<Record<UpdateEvent, readonly [step: number, text: string]>>> = {
  [UpdateEvent.AssetFailed]: [13, '资源更新异常: '],
  [UpdateEvent.DecompressFailed]: [14, '解压资源异常: '],
};

const log = logger('热更新');

/** -1 for any difference, because an older version on the server is an intended downgrade. */
export function compareVersions(local: string, server: string): number {
  if (!local || !server) return -1;
  const [own, other] = [local.split('.'), server.split('.')];
  const part = (parts: readonly string[], index: number): number => Number.parseInt(parts[index] ?? '0', 10) || 0;
  const isSame = Array.from({ length: Math.max(own.length, other.length) }, (_, i) => part(own, i) === part(other, i));
  return isSame.every(Boolean) ? 0 : -1;
}

/** Packed files are checked when they are unpacked. */
export function isWhole(path: string, { compressed, size }: UpdateAsset): boolean {
  if (compressed) return true;
  const found = nativeFiles.exists(path) ? nativeFiles.sizeOf(path) : -1;
  if (found !== size) log.error(found < 0 ? '文件不存在：' : '文件大小不匹配：', path);
  return found === size;
}

export class HotUpdate extends XComponent {
  @bind(Node) progress_node!: Node;
  @bind(Node) repair_node!: Node;
  @bind(Label) txt_node!: Label;
  @bind(ProgressBar) pg_component!: ProgressBar;
  @bind(Label) pg_label!: Label;

  _state = UpdateState.IDLE;
  _retryCount = 0;
  private _am: Updater | null = null;
  private manifestFile = '';
  private addresses: object = {};
  private updateOver: () => void = () => {};

  override onLoad(): void {
    onTap(this.repair_node, this.retry, this);
  }
  override onDestroy(): void {
    this._am?.listen(null);
    this._am = null;
    super.onDestroy();
  }

  setUpdateOverCb(callback: () => void): void {
    // Files that arrive later are used at the next start.
    this.updateOver = () => {
      this._am?.listen(null);
      this.unschedule(this.stall);
      this.view('hidden');
      callback();
    };
  }

  async init(packageUrl: string): Promise<void> {
    const manifest = await this.retainer.load(R.RLogin.intoRes(JsonAsset, 'update', 'project'), {
      retry: LOAD_RETRY_COUNT,
    });
    if (!this.isValid) return;
    this._retryCount = 0;
    if (manifest.value) this.prepare(packageUrl, JSON.stringify(manifest.value.json));
    else this.updateOver();
  }

  /** Prepares the list of installed files, with the addresses for new ones. */
  private prepare(packageUrl: string, original: string): void {
    DotFunction.hotUpdateDot(Step.preparing);
    try {
      const folder = `${nativeFiles.writablePath}${HOT_UPDATE_ROOT}`;
      this.manifestFile = `${folder}/${MANIFEST}`;
      const isCached = nativeFiles.exists(this.manifestFile);
      if (!isCached) nativeFiles.createFolder(folder);
      this.addresses = {
        packageUrl,
        remoteManifestUrl: `${packageUrl}${MANIFEST}`,
        remoteVersionUrl: `${packageUrl}version.manifest`,
      };
      this.readdress(isCached ? nativeFiles.read(this.manifestFile) : original);
      this._am = nativeFiles.createUpdater(folder, compareVersions, isWhole);
      this._am.loadLocalManifest(this.manifestFile);
    } catch (error) {
      log.error('读写manifest文件错误，取消当次更新', error);
      DotFunction.hotUpdateDot(Step.broken);
      this.updateOver();
      return;
    }
    this.check();
  }

  private readdress(text: string): void {
    const manifest = JSON.stringify({ ...(JSON.parse(text) as object), ...this.addresses });
    if (!nativeFiles.write(this.manifestFile, manifest)) throw new Error('no room for the list of files');
  }

  private check(): void {
    if (!this._am?.isLoaded) {
      log.info('无法解析本地Manifest文件');
      this.updateOver();
      return;
    }
    this._state = UpdateState.CHECKING;
    this._am.listen(({ event }) => this.onChecked(event));
    this.showProgress();
    this.txt_node.string = '正在检查更新';
    this.scheduleOnce(this.goOnAsItIs, CHECK_TIMEOUT_SECONDS);
    this._am.checkUpdate();
  }
  private readonly goOnAsItIs = (): void => {
    this._state = UpdateState.IDLE;
    this.updateOver();
  };

  private onChecked(event: UpdateEvent): void {
    const isOver = event in ENDS && event !== UpdateEvent.Finished && event !== UpdateEvent.Failed;
    if (!isOver && event !== UpdateEvent.NewVersion) return;
    this.unschedule(this.goOnAsItIs);
    this._state = UpdateState.IDLE;
    if (isOver) this.updateOver();
    else this.fetchFiles();
  }

  private fetchFiles(): void {
    DotFunction.hotUpdateDot(Step.ready);
    this._state = UpdateState.UPDATING;
    this.view('progress');
    this._am!.listen((news) => this.onNews(news));
    this.waitForNews();
    this._am!.update();
    DotFunction.hotUpdateDot(Step.started);
  }

  private readonly stall = (): void => {
    log.info('没有进展');
    this.fail(true);
  };
  private waitForNews(): void {
    this.unschedule(this.stall);
    this.scheduleOnce(this.stall, PROGRESS_TIMEOUT_SECONDS);
  }

  private onNews(news: UpdateNews): void {
    this.waitForNews();
    if (news.event === UpdateEvent.Progress) {
      this.showHowFar(news);
      return;
    }
    const [step, text, then] = ENDS[news.event] ?? TROUBLES[news.event] ?? [];
    if (step === undefined) return;
    DotFunction.hotUpdateDot(step);
    log.info(text, news.assetId, news.message);
    if (then === 'done') this.finish();
    else if (then) this.fail(then === 'retry');
  }

  private showHowFar({ downloadedBytes, totalBytes }: UpdateNews): void {
    const ratio = totalBytes > 0 ? downloadedBytes / totalBytes : 0;
    this.txt_node.string = '下载文件中...';
    this.pg_component.progress = ratio;
    this.pg_label.string = `${Math.floor(100 * ratio)}%`;
  }

  private fail(mayRetry: boolean): void {
    this.unschedule(this.stall);
    DotFunction.hotUpdateDot(Step.failed);
    this._state = mayRetry ? UpdateState.FAILED : UpdateState.IDLE;
    if (mayRetry && this._retryCount <= MAX_RETRY_COUNT) {
      this.showRetry();
      return;
    }
    log.info('失败后结束流程');
    this.updateOver();
    sys.storage.set('appHotUpdateUrl', '');
  }

  retry(): void {
    if (this._state !== UpdateState.FAILED) {
      this.updateOver();
      return;
    }
    this.view('progress');
    this._state = UpdateState.UPDATING;
    this._retryCount++;
    this.waitForNews();
    this._am!.downloadFailedAssets();
  }

  /** Restarts the program, which then uses the new files. */
  private finish(): void {
    this.unschedule(this.stall);
    this._state = UpdateState.COMPLETED;
    try {
      // The updater has saved the server's list, which has the server's addresses.
      this.readdress(nativeFiles.read(this.manifestFile));
    } catch (error) {
      log.error('写入新manifest文件失败', error); // the files are there all the same
    }
    const searchPaths = [...this._am!.searchPaths, ...nativeFiles.searchPaths];
    const version = isIOS() ? AppSpecialFunc.iosGetVersion() : AppSpecialFunc.androidGetVersion();
    sys.storage.set(`HotUpdateSearchPaths${version}`, JSON.stringify(searchPaths));
    nativeFiles.searchPaths = searchPaths;
    audio.stopAll();
    DotFunction.hotUpdateDot(Step.done);
    storage.set('hotUpdateTimes', 1);
    storage.set('fastKey', '');
    this.scheduleOnce(() => game.restart(), RESTART_DELAY_SECONDS);
  }

  // Display

  private view(which: 'hidden' | 'progress' | 'retry'): void {
    // Hides the login's own progress, which has the same position.
    if (which !== 'hidden') this.getComponent(LoginProgress)?.stop();
    NodeTool.setActivity(this.progress_node, which === 'progress');
    NodeTool.setActivity(this.repair_node, which === 'retry');
  }
  showProgress(): void {
    this.view('progress');
    this.pg_component.progress = 0;
  }
  showRetry(): void {
    this.view('retry');
  }
  hideRetry(): void {
    NodeTool.setActivity(this.repair_node, false);
  }
}
