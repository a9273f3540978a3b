/*
 * Lays out a dialog with the ways to get an item: the item with its picture and count on the left,
 * and a list of ways on the right. Each way is a row built from one template, filled by the
 * handler that the list names in render.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  ListView,
  Note,
  Picture,
  Row,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { PathWayDialog } from '#client/src/manor/view_warehouse/PathWayDialog.ts';

const { ui, public: shared } = R.common;

/**
 * Both buttons stand at x 168 and both are active, so filling a row has to hide one of them. The
 * row carries no component of its own.
 */
const Way = (): Element => (
  <Row w={500} h={98}>
    <Picture name="icon" w={70} h={70} x={-196} />
    <Heading name="lbl_title" size={25} align="left" x={-146} y={20} w={220} />
    <Note name="lbl_desc" size={18} align="left" x={-146} y={-18} w={230} />
    <TextButton name="btn_go" text="前往" tone="sky" size="s" x={168} />
    <TextButton name="btn_buy" text="1" tone="jade" size="s" icon={shared.items[10003]} x={168} />
  </Row>
);

/**
 * The list is 24 smaller than its well both ways, which leaves a margin of 12 on each side. The
 * handler is given as a string, so renaming the method means changing it here too.
 */
export default prefab(() => (
  <node name="PathWayDialog">
    <PathWayDialog />
    <DialogFrame size="m" title="获取途径">
      <Sheet tone="amber" w={210} h={390} x={-268} y={-18} />
      <Picture src={ui.rays} w={206} h={206} x={-268} y={30} opacity={170} />
      <node name="nd_item" x={-268} y={30}>
        <Heading name="lbl_name" size={27} y={112} w={190} />
        <Picture src={ui.cell_common} w={140} h={140} />
        <Picture name="sp_icon" w={96} h={96} y={4} />
      </node>
      <Figures name="lbl_num" size={30} x={-268} y={-92} w={190} />
      <Well w={530} h={390} x={112} y={-18} />
      <ListView name="list" w={506} h={366} x={112} y={-18} render="onIteListRender">
        <Way />
      </ListView>
    </DialogFrame>
  </node>
));
