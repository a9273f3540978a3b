import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RoomPlayerFlowInfoView } from '#client/room/newMain/layer_playerFlowInfo/RoomPlayerFlowInfoView.ts';
import { Layer } from './layer.tsx';

const { pre_bloodpressure, pre_cardSkills, pre_landlordCenter, pre_settleMent } = R['room-coreAssets'].prefab;

/** What passes over the seats: amounts, the landlord's hat, skills, expressions, thrown things. */
export const Flow = (): Element => (
  <Layer name="layer_playerFlow">
    <RoomPlayerFlowInfoView
      pre_settleMent={pre_settleMent}
      pre_bloodpressure={pre_bloodpressure}
      pre_landlordCenter={pre_landlordCenter}
      pre_cardSkills={pre_cardSkills}
    />
    <Layer name="nd_gameFlowLayer" />
    <Layer name="nd_bloodPressureLayer" />
    <Layer name="nd_cardSkillsLayer" />
    <Layer name="comp_chatExpression" />
    <Layer name="comp_roominterActive" />
  </Layer>
);
