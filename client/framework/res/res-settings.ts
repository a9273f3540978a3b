const patient = { retry: -1, retryInterval: 500, timeout: -1 };

/** What a load does unless its caller says otherwise. */
export class ResSettings {
  resPreloadDefaultOptions = { ...patient };
  resLoadDefaultOptions = { ...patient, ref: true };
  bundleLoadDefaultOptions = { ...patient, autoLoadDependencies: true };
  remoteLoadDefaultOptions = { ...patient, ref: true };
}
