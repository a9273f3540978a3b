import { type Element, prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  INK,
  Picture,
  PictureButton,
  Shade,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { FarmDialog } from '#client/src/manor/view_farm/FarmDialog.ts';

const { ui, public: shared } = R.common;
const { scene } = R['manor-res'];

const Tank = ({ name, x, y }: { name: string; x: number; y: number }): Element => (
  <Sheet name={name} x={x} y={y} w={322} h={204}>
    <Picture src={scene.meadow} w={170} h={180} x={-66} />
    <Picture name="nd_empty" src={ui.sign_plus} w={72} h={72} x={-66} opacity={130} />
    <node name="animal" x={-66} y={-66} active={false}>
      <Skeleton loop />
    </node>
    <Shade name="clock" w={112} h={36} x={88} y={40} active={false}>
      <Figures name="time" size={20} color={INK.white} />
    </Shade>
    <PictureButton name="btn_act" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={120} h={54} x={88} y={-24}>
      <ButtonText name="label" size={24} y={3} edge={EDGE.jade} />
      <Picture name="gold" src={shared.items[10003]} w={32} h={32} x={-18} y={-50} active={false} />
      <Figures name="price" size={22} x={18} y={-50} />
    </PictureButton>
    <PictureButton name="btn_video" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={120} h={50} x={88} y={-68}>
      <Picture src={ui.sign_play} w={28} h={28} x={-32} y={3} />
      <ButtonText name="label" size={22} x={14} y={3} edge={EDGE.jade} />
    </PictureButton>
  </Sheet>
);

export default prefab(() => (
  <node name="FarmDialog" w={1334} h={750}>
    <FarmDialog />
    <DialogFrame title=" " h={620}>
      <node name="nd_tanks">
        {[0, 1, 2, 3, 4, 5].map((i) => (
          <Tank name={`tank${i}`} x={((i % 3) - 1) * 336} y={134 - Math.floor(i / 3) * 216} />
        ))}
      </node>
      <Picture name="sp_fodder" w={64} h={64} x={-456} y={-248} />
      <Figures name="lbl_fodder" size={28} align="left" x={-416} y={-248} />
      <TextButton name="btn_harvest" text="一键收取" x={390} y={-250} w={210} />
    </DialogFrame>
  </node>
));
