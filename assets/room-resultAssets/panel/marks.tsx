import type { Element, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Bubble, Doll, INK, Picture, Reading } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { Turning } from '#client/kit/Turning.ts';
import { Confetti, ResultDoll } from '#client/room/main/result/Festive.ts';

const { doll, ui } = R.common;
const { scrap_0, scrap_1, scrap_2, scrap_3 } = R['room-resultAssets'].texture.result;
const SCRAPS = [scrap_0, scrap_1, scrap_2, scrap_3];

/** The player's doll, as the landlord or a peasant. It leans to the right without covering the hats beside the lines. */
const Self = (looks: Record<'landlord' | 'farmer', AssetRoute<SpriteFrame>>): Element => (
  <node name="nd_doll" x={-6} y={-152}>
    <ResultDoll {...looks} />
    <Doll src={looks.farmer} scale={0.79} />
  </node>
);

/** Confetti over the whole window. */
export const PaperRain = (place: Place): Element => (
  <node {...place}>
    <Confetti />
    {Array.from({ length: 48 }, (_, i) => (
      <Picture src={SCRAPS[i % SCRAPS.length]!} opacity={0} scale={0.8 + (i % 5) * 0.12} />
    ))}
  </node>
);

/** The player's doll cheers under confetti. */
export const WinMark = (place: Place): Element => (
  <node active={false} {...place}>
    <Self landlord={doll.landlord_happy} farmer={doll.farmer_happy} />
    <PaperRain x={-(place.x ?? 0)} />
  </node>
);

/** The player's doll sighs after a defeat. */
export const LoseMark = (place: Place): Element => (
  <node active={false} {...place}>
    <Self landlord={doll.landlord_sad} farmer={doll.farmer_sad} />
    <Bubble w={150} h={44} x={8} y={150}>
      <Reading text="下局好运！" size={22} color={INK.main} />
    </Bubble>
  </node>
);

/** Light behind the title of a victory. */
export const Glory = (place: Place): Element => (
  <Picture src={ui.rays} w={1150} h={1150} opacity={110} {...place}>
    <Turning />
  </Picture>
);
