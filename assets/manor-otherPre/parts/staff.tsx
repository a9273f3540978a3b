import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Picture, Progress, RoundButton, Shade, TextButton } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { StaffInfo } from '#client/src/manor/view_staff/StaffInfo.ts';

/** The number of the farm's workers. */
export const Staff = (place: Place): Element => (
  <Shade name="nd_staffInfo" w={196} h={84} {...place}>
    <StaffInfo />
    <Picture src={R['manor-res'].map.bubble_population} w={40} h={45} x={-70} />
    <Progress name="pro_progress" w={130} h={26} x={22} y={20} tone="leaf" dark>
      <Figures name="lbl_staffNum" size={18} color={INK.white} />
    </Progress>
    <TextButton name="btn_recruit" text="招工" size="s" scale={0.74} x={22} y={-17} />
  </Shade>
);

/** The number of workers, on the notice board of a factory. */
export const StaffBoard = (place: Place): Element => (
  <node name="nd_staffInfo" w={316} h={88} {...place}>
    <StaffInfo />
    <Picture src={R['manor-res'].map.bubble_population} w={46} h={52} x={-128} />
    <Progress name="pro_progress" w={92} h={20} x={-50} y={-14} tone="leaf">
      <Figures name="lbl_staffNum" size={24} w={104} y={28} />
    </Progress>
    <TextButton name="btn_recruit" text="招工" tone="jade" size="s" w={88} x={50} />
    <RoundButton name="btn_feedInfoTip" sign="help" tone="sky" size={44} x={128} />
  </node>
);
