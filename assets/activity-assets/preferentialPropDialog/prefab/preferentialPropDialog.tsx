import { prefab } from '#engine';
import { preferentialPropDialog as PreferentialPropDialog } from '#client/activity/preferentialPropDialog/preferentialPropDialog.ts';
import { SpecialProps } from '../../parts/specialProps.tsx';

/** A page of the hub of offers. */
export default prefab(() => (
  <node name="preferentialPropDialog">
    <PreferentialPropDialog />
    <SpecialProps x={50} y={-24} />
  </node>
));
