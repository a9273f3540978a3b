const patient = { retry: -1, retryInterval: 500, timeout: -1 };

/** Default options of each kind of load: retry every 500 ms without a limit. */
export class ResSettings {
  resPreloadDefaultOptions = { ...patient };
  resLoadDefaultOptions = { ...patient, ref: true };
  bundleLoadDefaultOptions = { ...patient, autoLoadDependencies: true };
  remoteLoadDefaultOptions = { ...patient, ref: true };
}
