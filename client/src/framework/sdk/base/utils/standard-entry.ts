import { getChannelInit } from './guard.ts';

export type Hosts<Service> = readonly (readonly [is: () => boolean, implementation: new () => Service])[];

/** A service of the host. Always call it through `ins`. */
export abstract class SdkEntryStandard<Service> {
  /**
   * The hosts with their classes; the first match is used. Our own web page has its class here, all others are set by
   * `otherHosts`.
   */
  hosts: Hosts<Service> = [];
  private _isRealInitChannel = false;
  private _ins: Service | null = null;

  /** The host's class, once the channel is known. Before that a default one. */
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
