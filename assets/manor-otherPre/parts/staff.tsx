import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Picture, Progress, Shade, TextButton } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { StaffInfo } from '#client/src/manor/view_staff/StaffInfo.ts';

/** The people of the farm, beside whatever needs their hands. */
export const Staff = (place: Place): Element => (
  <Shade name="nd_staffInfo" w={250} h={96} {...place}>
    <StaffInfo />
    <Picture src={R['manor-res'].map.bubble_population} w={46} h={46} x={-92} y={18} />
    <Progress name="pro_progress" w={150} h={26} x={24} y={18} tone="leaf" dark>
      <Figures name="lbl_staffNum" size={18} color={INK.white} />
    </Progress>
    <TextButton name="btn_recruit" text="招工" size="s" scale={0.7} x={24} y={-22} />
  </Shade>
);
