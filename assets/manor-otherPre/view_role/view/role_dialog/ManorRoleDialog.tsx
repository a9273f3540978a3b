/*
 * Shows the manor owner's book, a tabbed frame whose pages come from ROLE_PAGES, so tabs are
 * changed in that list and not here.
 */
import { prefab } from '#engine';
import { BookDialog } from '#client/kit/index.ts';
import { ManorRoleDialog } from '#client/src/manor/view_role/ManorRoleDialog.ts';
import { ROLE_PAGES } from '#client/src/manor/view_role/ManorRoleHelper.ts';

export default prefab(() => (
  <node name="ManorRoleDialog">
    <ManorRoleDialog />
    <BookDialog title="庄主" tabs={ROLE_PAGES} />
  </node>
));
