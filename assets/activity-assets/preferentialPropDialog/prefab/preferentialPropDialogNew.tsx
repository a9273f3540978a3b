/*
 * Puts the special offers in a titled frame of their own, driven by the same
 * PreferentialPropDialog component as the frameless hub page.
 */
import { prefab } from '#engine';
import { preferentialPropDialog as PreferentialPropDialog } from '#client/activity/preferentialPropDialog/preferentialPropDialog.ts';
import { DialogFrame } from '#client/kit/index.ts';
import { SpecialProps } from '../../parts/specialProps.tsx';

export default prefab(() => (
  <node name="preferentialPropDialogNew">
    <PreferentialPropDialog />
    <DialogFrame w={800} h={570} title="特惠道具">
      <SpecialProps y={-36} />
    </DialogFrame>
  </node>
));
