import { BlockInput, type Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, type SurfaceProps } from '#client/kit/index.ts';

/** A board over the map, around a sheet of this size. */
export const Tray = ({ w, h, children, ...place }: SurfaceProps): Element => (
  <node {...place}>
    <Picture src={R.common.ui.dialog} w={w + 20} h={h + 28} y={-4}>
      <BlockInput />
    </Picture>
    {children}
  </node>
);
