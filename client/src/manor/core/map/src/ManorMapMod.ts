import { val } from '#client/framework/reactive/react-index.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { ManorBuildEditManager } from '../mods/builder/ManorBuildEditManager.ts';
import type { ManorBuildManager } from '../mods/builder/ManorBuildManager.ts';
import type { ManorLandManager } from '../mods/land/ManorLandManager.ts';
import type { ManorMap } from './ManorMap.ts';

/** Getters for the map's modules, shared by the map and the modules themselves. */
export abstract class ManorMapShortcut extends XObject {
  /** The map that the module belongs to. */
  abstract readonly map: ManorMap;

  get isSelfMap(): boolean {
    return this.map.isSelf;
  }
  get buildManager(): ManorBuildManager {
    return this.map.getMod('ManorBuildManager') as ManorBuildManager;
  }
  get land(): ManorLandManager {
    return this.map.getMod('ManorLandManager') as ManorLandManager;
  }
  get buildEditManager(): ManorBuildEditManager {
    return this.map.getMod('ManorBuildEditManager') as ManorBuildEditManager;
  }
}

/** Base class of modules that change one map. */
export abstract class ManorMapMod extends ManorMapShortcut {
  /** The name under which `getMod` finds the module. */
  static readonly Name: string = 'ManorMapMod';
  @val inited = false;

  constructor(readonly map: ManorMap) {
    super();
  }

  onInit?(): unknown;
  onDestroy?(): void;

  async init(): Promise<void> {
    if (this.inited) return;
    await this.onInit?.();
    this.inited = true;
  }

  override destroy(): void {
    this.onDestroy?.();
    super.destroy();
    this.inited = false;
  }
}
