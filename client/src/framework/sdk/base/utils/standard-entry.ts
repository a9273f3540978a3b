import { getChannelInit } from './guard.ts';

/** One capability of the host. Callers always go through `ins`. */
export abstract class SdkEntryStandard<Service> {
  private _isRealInitChannel = false;
  private _ins: Service | null = null;

  /** The host's own implementation once the channel is known, the same one from then on; a plain one before. */
  get ins(): Service {
    if (!getChannelInit()) return this.createBaseIns();
    if (!this._isRealInitChannel || !this._ins) {
      this._ins = this.createReadyIns();
      this._isRealInitChannel = true;
    }
    return this._ins;
  }

  /** The class of the first host that it is, else the plain one. */
  protected first(...hosts: (readonly [is: () => boolean, implementation: new () => Service])[]): Service {
    const found = hosts.find(([is]) => is());
    return found ? new found[1]() : this.createBaseIns();
  }

  abstract createReadyIns(): Service;
  abstract createBaseIns(): Service;
  abstract initAndroid(): Service;
}
