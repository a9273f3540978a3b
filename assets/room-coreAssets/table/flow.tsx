import type { Element } from '#engine';
import { Layer } from './layer.tsx';

/** What passes over the seats: amounts, the landlord's hat, skills, expressions, thrown things. */
export const Flow = (): Element => (
  <Layer name="layer_playerFlow">
    <Layer name="nd_gameFlowLayer" />
    <Layer name="nd_bloodPressureLayer" />
    <Layer name="nd_cardSkillsLayer" />
    <Layer name="comp_chatExpression" />
    <Layer name="comp_roominterActive" />
  </Layer>
);
