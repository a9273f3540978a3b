/*
 * Lays out the dialog for enlarging the land: the number of people, three required materials, and
 * two ways to pay, with materials or with gold bars.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, EDGE, Figures, Note, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { LandExpandDialog } from '#client/src/manor/view_expand/LandExpandDialog.ts';
import { Material } from '../../parts/material.tsx';

const { items } = R.common.public;

/**
 * The disabled btn_condition has the same place and size as btn_increase and comes later, so it
 * covers it while shown; the script has to hide one of the two. The gold button mirrors them at x
 * 170. The layout centres the materials again when one is hidden, as its container shrinks with
 * them. The notice nd_tips starts hidden.
 */
export default prefab(() => (
  <node name="LandExpandDialog" w={1334} h={750}>
    <LandExpandDialog />
    <DialogFrame title="扩建条件" w={860} h={540}>
      <Reading name="nd_tips" text="暂未开放！" size={28} active={false} />
      <node name="nd_people" x={-330} y={190} h={40}>
        <Picture src={R['manor-res'].map.bubble_population} w={40} h={45} />
        <Figures name="lbl_people" size={22} align="left" x={28} />
      </node>
      <node name="list_expandItem" y={62}>
        <Layout type="horizontal" spacingX={24} resize="container" />
        <Material />
        <Material />
        <Material />
      </node>
      <TextButton name="btn_increase" text="扩大" x={-170} y={-140} w={220} />
      <TextButton name="btn_condition" text="" tone="wood" disable x={-170} y={-140} w={220}>
        <ButtonText name="lbl_condition" size={28} y={4} edge={EDGE.wood} />
      </TextButton>
      <TextButton name="btn_payIncrease" text="" tone="jade" x={170} y={-140} w={220}>
        <Picture src={items[10003]} w={44} h={44} x={-40} y={4} />
        <ButtonText name="lbl_increase" size={30} x={22} y={4} edge={EDGE.jade} />
      </TextButton>
      <Note text="使用金条扩建不消耗材料，无条件限制" size={20} y={-206} />
    </DialogFrame>
  </node>
));
