import { getChannelInit } from './guard.ts';

export type Hosts<Service> = readonly (readonly [is: () => boolean, implementation: new () => Service])[];

/** One capability of the host. Callers always go through `ins`. */
export abstract class SdkEntryStandard<Service> {
  /** The first one that it is counts. The program's own page knows itself; the others come with `otherHosts`. */
  hosts: Hosts<Service> = [];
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

  createReadyIns(): Service {
    const found = this.hosts.find(([is]) => is());
    return found ? new found[1]() : this.createBaseIns();
  }

  abstract createBaseIns(): Service;
}
