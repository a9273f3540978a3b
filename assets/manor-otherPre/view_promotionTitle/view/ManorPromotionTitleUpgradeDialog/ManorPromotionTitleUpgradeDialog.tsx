/*
 * Lays out the dialog for moving up a title: the old title, an arrow and the new title on top, a
 * list of conditions in the middle and the promotion button below.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, INK, ListView, Note, Picture, TextButton, Well } from '#client/kit/index.ts';
import {
  ManorPromotionTitleUpgradeDialog,
  PromotionConditionItem,
} from '#client/src/manor/view_promotionTitle/ManorPromotionTitleUpgradeDialog.ts';

const { ui } = R.common;

/**
 * Two pictures of one size on top of each other. They have no names or sources here, so their
 * order is all that tells the lower from the upper one.
 */
const Board = ({ name, x }: { name: string; x: number }): Element => (
  <node name={name} x={x} y={128}>
    <Picture w={250} h={72} />
    <Picture w={250} h={72} />
  </node>
);

/**
 * The word for "none" lies on the old board's place, for the case without an old title. In a
 * condition row the three signs share x 254 and are all active, so filling the row has to leave
 * just one. Four rows take 4 * 34 + 3 * 4 = 148 of the list's 150.
 */
export default prefab(() => (
  <node name="ManorPromotionTitleUpgradeDialog">
    <ManorPromotionTitleUpgradeDialog />
    <DialogFrame title="身份晋升" w={720} h={500}>
      <Board name="sp_titleOld" x={-180} />
      <Heading name="lbl_no" text="无" size={40} color={INK.faint} x={-180} y={128} />
      <Picture src={ui.sign_next} w={52} h={52} y={128} color={INK.gold} />
      <Board name="sp_titleNew" x={180} />
      <Note text="晋升条件" size={22} bold y={66} w={200} />
      <Well w={600} h={170} y={-38} />
      <ListView name="sv_conditions" w={560} h={150} y={-38} gap={4} render="onConditionListRender">
        <node w={560} h={34}>
          <PromotionConditionItem />
          <Heading name="lbl_condition" size={24} align="left" x={-260} w={470} />
          <Picture name="nd_yes" src={ui.sign_check} w={30} h={30} x={254} color={INK.good} />
          <Picture name="nd_no" src={ui.sign_close} w={26} h={26} x={254} color={INK.gain} />
          <Picture name="nd_skip" src={ui.sign_next} w={28} h={28} x={254} color={INK.gold} />
        </node>
      </ListView>
      <TextButton name="btn_promotion" text="晋升" y={-180} />
    </DialogFrame>
  </node>
));
