import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { Message } from '#protocol/messages.ts';
import { AppearanceConfigType } from '../../../generated/AppearanceConfigTable/AppearanceConfigType.ts';

export enum SkinState {
  /** Worn. */
  Use,
  /** Owned. */
  Unlocked,
  /** Not owned. */
  UnLock,
}

type Offer = NonNullable<Message<'manage_hall_cmd', 'S2C_RET_SKIN_INFO'>['skinInfo']>['showSkinInfo'][number];

/** A skin and its state for the player. */
export class ManorSkin extends AppearanceConfigType {
  @val state: SkinState = SkinState.UnLock;
  /** Seconds left; -1 for a permanent skin. */
  @val endTime = 0;
  /** The skin is currently for sale. */
  buyState = false;
  buyPrice: Offer['value'] = [];

  constructor(row: RowOf<AppearanceConfigType>) {
    super(row as never);
  }
}
