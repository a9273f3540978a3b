/*
 * Lays out one expandable income entry: a header with icon, name and earnings per minute, and an
 * empty nd_content for the tier lines. AddDescItem gets the IncomeTier prefab to fill it.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, Note, Picture, Row } from '#client/kit/index.ts';
import { AddDescItem } from '#client/src/manor/view_role/AddDescItem.ts';

const { IncomeTier } = R['manor-otherPre'].view_role.view.role_dialog.newUi;

/**
 * The top anchor keeps the header in place when the entry gets taller. The header ends at -76 and
 * the content starts at -80, leaving a gap of 4.
 */
export default prefab(() => (
  <node name="AddDescItem" w={740} h={76} anchorY={1}>
    <AddDescItem pfb_items={IncomeTier} />
    <Row name="nd_header" w={740} h={76} y={-38}>
      <Picture name="icon" w={50} h={50} x={-326} />
      <Heading name="lbl_name" size={25} align="left" x={-286} w={330} />
      <Heading name="lbl_earnings" size={26} align="right" x={234} w={170} />
      <Note text="/分钟" size={19} align="left" x={242} w={70} />
      <Picture name="btn_drop" src={R.common.ui.sign_down} w={32} h={32} x={336} color={INK.soft} />
    </Row>
    <node name="nd_content" y={-80} />
  </node>
));
