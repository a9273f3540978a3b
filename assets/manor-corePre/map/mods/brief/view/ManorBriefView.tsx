import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Figures, INK, Picture, PictureButton, Progress, Reading } from '#client/kit/index.ts';
import { ManorBriefView } from '#client/src/manor/core/map/mods/brief/view/ManorBriefView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';

const { ui, public: shared } = R.common;

const Time = (): Element => (
  <Progress name="pro_time" w={168} h={24} y={104} tone="leaf" dark>
    <Reading name="lbl_name" size={21} bold color={INK.white} edge={EDGE.dark} y={28} />
    <Figures name="speed_time" size={18} color={INK.white} edge={EDGE.leaf} />
  </Progress>
);

/** Shown over a growing field or a building under construction. */
export default prefab(() => (
  <node name="ManorBriefView">
    <ManorMapRenderable />
    <ManorBriefView />
    <Time />
    <PictureButton name="btn_speed" face={ui.btn_jade_s} down={ui.btn_jade_s_down} x={-4} y={-92} w={132} h={54}>
      <Picture name="speed_icon_price" src={shared.items[10003]} w={34} h={34} x={-36} y={3} />
      <ButtonText name="speed_label_price" size={25} x={12} y={3} edge={EDGE.jade} />
    </PictureButton>
    <PictureButton name="btn_video" face={ui.btn_jade_s} down={ui.btn_jade_s_down} x={130} y={-92} w={120} h={54}>
      <Picture src={ui.sign_play} w={30} h={30} x={-32} y={3} />
      <ButtonText name="label" size={23} x={14} y={3} edge={EDGE.jade} />
    </PictureButton>
  </node>
));
