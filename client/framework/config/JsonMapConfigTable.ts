import type { JsonAsset } from '#engine';
import { logger } from '#engine/log.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute, RemoteRoute } from '../res/res-route.ts';
import { isRemoteRoute } from '../res/res-utils.ts';
import { err, ok, type Result } from '../shared/task/result.ts';
import { Task } from '../shared/task/task.ts';
import { XObject } from '../x-object.ts';
import type { RowOf } from './ConfigType.ts';

const log = logger('config');

type Route = AssetRoute<JsonAsset> | RemoteRoute;

/** The table's file has the wrong content. */
export class ConfigError extends Error {
  override name = 'ConfigError';
}

/** Failed downloads are retried; a file that can't be parsed isn't, since it won't change. */
const onRetry = (error: unknown): boolean => !(error instanceof SyntaxError);

/**
 * One configuration table, its rows indexed by one column. The tables load at the start, before any screen opens, so all
 * other code reads them without waiting. The rows are shared and must not be changed.
 */
export class JsonMapConfigTable<Type extends object, Key = number> extends XObject {
  /** Rows by key, in the order of the file. The last row wins if a key occurs twice. */
  readonly datas = new Map<Key, RowOf<Type>>();
  loadTask: Task<JsonAsset | void> | undefined;
  loaded = false;

  constructor(
    readonly jsonRoute: Route,
    readonly keyPropName: keyof Type & string,
  ) {
    super();
  }

  /** The file's name, for log messages. */
  get fileName(): string {
    const route = this.jsonRoute;
    const path = isRemoteRoute(route) ? route.url : route.path;
    return path.slice(path.lastIndexOf('/') + 1);
  }

  /** Downloads the file without parsing it. */
  preload(): Task<unknown> {
    const route = this.jsonRoute;
    return isRemoteRoute(route) ? res.loadRemote(route, { preset: 'preload', ref: false }) : res.preload(route);
  }

  /**
   * Fails when the file is missing or damaged, or when the task is cancelled. The table then stays empty and can be loaded
   * again.
   */
  load(): Task<JsonAsset | void> {
    if (this.loaded) return Task.success(undefined);
    this.loadTask ??= this.retainer.task<JsonAsset | void>(async (task) => {
      const file = await task.related(this.loadFile());
      this.loadTask = undefined;
      const result = this.read(file);
      if (!result.ok && !task.isCancelCalled) log.error(`配置表加载失败：${this.fileName}`, result.err);
      task.resolve(result);
    });
    return this.loadTask;
  }

  appendConfig(rows: readonly RowOf<Type>[]): void {
    for (const row of rows) this.datas.set((row as Record<string, unknown>)[this.keyPropName] as Key, row);
  }

  get(key: Key): RowOf<Type> | undefined {
    return this.datas.get(key);
  }

  protected filter(match: (row: RowOf<Type>) => boolean): RowOf<Type>[] {
    return [...this.datas.values()].filter(match);
  }

  private loadFile(): Task<JsonAsset> {
    const route = this.jsonRoute;
    return isRemoteRoute(route)
      ? this.retainer.loadRemote<JsonAsset>(route, { onRetry })
      : this.retainer.load(route, { onRetry });
  }

  private read(result: Result<JsonAsset>): Result<JsonAsset> {
    if (!result.ok) return result;
    const rows: unknown = result.value.json;
    if (!Array.isArray(rows) || !rows.every((row) => row instanceof Object))
      return err(new ConfigError(`${this.fileName} is not a list of rows`));
    this.appendConfig(rows);
    this.loaded = true;
    return ok(result.value);
  }
}
