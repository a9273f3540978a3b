import { prefab, Skeleton } from '#engine';
import { Figures } from '#client/kit/index.ts';
import { TheCardAni } from '#client/room/pokerAni/TheCardAni.ts';
import { VibrateScreen } from '#client/room/pokerAni/VibrateScreen.ts';
import { backdrop, cards, flier, glow, hero, wardrobe, words } from '../table/greeting.ts';

/** A hero card greets a play, above the player's buttons, clock and cards. */
export default prefab(() => (
  <node name="theCardAni" y={158}>
    <TheCardAni />
    <VibrateScreen />
    <node name="spAni_change" active={false}>
      <Skeleton data={wardrobe} />
    </node>
    <node name="spAni_bj">
      <Skeleton data={backdrop} />
    </node>
    <node name="spAni_pk">
      <Skeleton data={cards} />
    </node>
    <node name="spAni_role">
      <Skeleton data={hero} />
    </node>
    <node name="spAni_beishu" x={340} y={6}>
      <Skeleton data={glow} />
    </node>
    <node name="node_multiple" x={340} y={6}>
      <Figures name="lab_multiple" size={58} color={0xffe27a} edge={0x701f1c} />
    </node>
    <node name="spAni_text">
      <Skeleton data={words} />
    </node>
    <node name="node_text">
      <Skeleton data={flier} />
    </node>
  </node>
));
