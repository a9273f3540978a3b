// The pages of the farmer's dialog.

import { type Component, Prefab, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';

export interface RolePage {
  text: string;
  icon: AssetRoute<SpriteFrame>;
  prefab: AssetRoute<Prefab>;
}

/** `init` is called each time the page is shown. `leave` closes the dialog for pages that lead to other screens. */
export interface RolePageComponent extends Component {
  init?(): void;
  leave?: (() => void) | null;
}

const { items, texture } = R.common.public;
const screens = R['manor-otherPre'];
const page = (folder: string, name: string): AssetRoute<Prefab> => screens.intoRes(Prefab, folder, name);
const OWN = 'view_role/view/role_dialog/newUi';

/** In the order of the tabs. A page without a prefab has no tab. */
export const ROLE_PAGES: readonly RolePage[] = [
  { text: '庄主', icon: texture.special.face, prefab: page(OWN, 'ManorRoleInfoPage') },
  { text: '庄园收益', icon: items[50], prefab: page(OWN, 'ManorRoleEarningsPage') },
  { text: '知识', icon: items[14001], prefab: page('view_role/view/role_dialog/ability', 'AbilityInfoUI') },
  { text: '时装', icon: R['manor-res'].achievement[1041], prefab: page('view_fashionDialog/view', 'FashionPage') },
];
