/*
 * Builds the window for getting props: room for a set of prop cells, two notes below them and a
 * button for more props.
 */
import { Layout, prefab } from '#engine';
import { RoomBuyPropDialog } from '#client/activity/buyPropDialog/RoomBuyPropDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Note, TextButton } from '#client/kit/index.ts';

/**
 * node_prop starts empty and the cell is handed over as a prefab, so the cells are made at run
 * time. Its height of 260 fits a cell of 256, and the Layout makes the node follow the size of its
 * contents.
 */
export default prefab(() => (
  <node name="roomBuyPropDialog">
    <RoomBuyPropDialog item_preb={R['room-activityAssets'].buyPropDialog.prefab.roomPropItem as never} />
    <DialogFrame size="m" w={1010} title="获取道具">
      <node name="node_prop" h={260} y={46}>
        <Layout resize="container" />
      </node>
      <node name="node_label" y={-118}>
        <Note name="label_count" size={22} bold x={-150} />
        <Note name="label_day" size={22} bold x={150} />
      </node>
      <TextButton name="btn_more" text="更多道具" tone="jade" y={-182} />
    </DialogFrame>
  </node>
));
