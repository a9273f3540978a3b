import { Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { R } from '#client/core/common/reference/R.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';

declare global {
  interface ApcMembers {
    RoomControl: typeof RoomControl;
  }
}

/** The card room. */
export class RoomControl extends UIScene {
  static override PrefabRoute = R['room-coreAssets'].intoRes(Prefab, 'prefab', 'newRoom');
}

apc.defineVar('RoomControl', RoomControl);
