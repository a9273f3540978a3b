import type { ResBundle } from './res-bundle.ts';
import type { ResOptions } from './res-options.ts';
import type { AnyRoute } from './res-route.ts';

export enum ResErrorCode {
  Unknow = '未知错误',
  PipelineError = '加载管线发生错误',
  OnRetryInterceptError = 'onRetry 回调函数阻止加载继续重试',
  OnRetryThrowError = 'onRetry 回调函数发生错误',
  Timeout = '加载超时',
  DepBundleFailed = '资源包的依赖包加载失败',
  Cancelled = '加载任务被取消',
}

export class ResError extends Error {
  override name = 'ResError';

  constructor(
    readonly code: ResErrorCode,
    cause?: unknown,
  ) {
    super(code, { cause });
  }
}

export class ResLoadError extends ResError {
  override name = 'ResLoadError';

  constructor(
    code: ResErrorCode,
    readonly route: AnyRoute,
    readonly opts?: ResOptions,
    readonly bundle?: ResBundle,
    cause?: unknown,
  ) {
    super(code, cause);
  }
}

/** True if the bundle has no asset of that name: a retry can't help. */
export const isMissing = (cause: unknown): boolean => (cause as { missing?: boolean } | null)?.missing === true;

/** True if the download failed, so that a retry may succeed. */
export const mayComeLater = (error: unknown): boolean =>
  error instanceof ResLoadError && error.code === ResErrorCode.PipelineError && !isMissing(error.cause);
