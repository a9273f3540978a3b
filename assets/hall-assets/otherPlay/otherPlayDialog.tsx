import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { OtherPlayDialog } from '#client/hall/activity/otherPlayDialog/OtherPlayDialog.ts';
import { DialogFrame, Picture } from '#client/kit/index.ts';

const SLOTS = [0, 1, 2, 3, 4, 5];

export default prefab(() => (
  <node name="OtherPlayDialog">
    <OtherPlayDialog />
    <DialogFrame size="m" title="Tovrak娱乐馆">
      <node name="nd_showArea" w={648}>
        <Layout type="grid" spacingX={24} spacingY={20} resize="container" />
        {SLOTS.map(() => (
          <node w={200} h={190}>
            <Button tween_transition />
            <Picture name="nd_img" src={R['hall-assets'].otherPlay.btn_hope} w={180} h={180} />
          </node>
        ))}
      </node>
    </DialogFrame>
  </node>
));
