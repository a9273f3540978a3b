import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Hint, Picture, Veil } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { gain } = R['activity-assets'].texture;

/** Good news over the dimmed farm: turning rays "nd_light" above a golden band. A tap anywhere closes it. */
export const Triumph = ({ children }: { children: Children }): Element => (
  <>
    <Veil deep />
    <node name="nd_main">
      <Picture name="nd_light" src={R.common.ui.rays} w={820} h={820} y={226} opacity={150} />
      <Picture name="sp_dress" src={gain.band} w={1334} h={200} y={32} />
      {children}
      <Hint name="nd_tips" text="点击屏幕任意位置继续" y={-290} />
    </node>
  </>
);
