/*
 * Wraps the shared Fashion part in a titled dialog frame, passing it the node name "page" and a
 * slight downward shift.
 */
import { prefab } from '#engine';
import { DialogFrame } from '#client/kit/index.ts';
import { FashionDialog } from '#client/src/manor/view_fashionDialog/FashionDialog.ts';
import { Fashion } from '../../parts/fashion.tsx';

export default prefab(() => (
  <node name="FashionDialog">
    <FashionDialog />
    <DialogFrame title="时装" w={870}>
      <Fashion name="page" y={-8} />
    </DialogFrame>
  </node>
));
