/*
 * Stacks the layers for effects that play over the seats and hands their scripts the prefabs they
 * need. The first script serves the whole layer and has three empty layers beside it, while chat
 * expressions and thrown items have a layer and a script of their own.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RoomChatExpression } from '#client/room/newMain/chatExpression/RoomChatExpression.ts';
import { RoomInterActive } from '#client/room/newMain/interActive/RoomInterActive.ts';
import { RoomPlayerFlowInfoView } from '#client/room/newMain/layer_playerFlowInfo/RoomPlayerFlowInfoView.ts';
import { Layer } from './layer.tsx';

/**
 * `interactive` holds the prefabs of the thrown items, passed on one by one under a matching
 * `prop_` name.
 */
const { interactive, prefab } = R['room-coreAssets'];
/**
 * Four of these go to `RoomPlayerFlowInfoView`; `pre_expression` goes to `RoomChatExpression`
 * alone.
 */
const { pre_bloodpressure, pre_cardSkills, pre_expression, pre_landlordCenter, pre_settleMent } = prefab;

/** Effects over the seats: amounts, the landlord's hat, skills, expressions, thrown items. */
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
    <Layer name="comp_chatExpression">
      <RoomChatExpression pre_expression={pre_expression} />
    </Layer>
    <Layer name="comp_roominterActive">
      <RoomInterActive
        prop_bomb={interactive.interactive_bomb}
        prop_brick={interactive.interactive_brick}
        prop_egg={interactive.interactive_egg}
        prop_hydraulicGiant={interactive.interactive_hydraulicGiant}
        prop_rose={interactive.interactive_rose}
        prop_slipper={interactive.interactive_slipper}
        prop_tea={interactive.interactive_tea}
      />
    </Layer>
  </Layer>
);
