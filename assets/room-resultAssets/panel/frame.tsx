import { type Element, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Cover, Hint, Picture } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { ui } = R.common;
const { result } = R['room-resultAssets'].texture;
const { mark } = R['room-coreAssets'].texture;

/** Pictures for a win, a loss and a kept streak, in the order that the panels expect. */
export const LOOKS = {
  info_bg_sprite: [
    result.band_win,
    result.band_lose,
    result.own_row_win,
    result.own_row_lose,
    ui.ribbon_coral,
    result.title_win,
    ui.ribbon_sky,
    result.title_lose,
    result.title_kept,
  ],
  person_tag_spf: [mark.tag_bankrupt, mark.tag_capped],
};

/** Hides the table behind the result. While it is held down, the table is visible. */
export const Fade = ({ name }: { name: string }): Element => (
  <>
    <node name="nd_cover" w={1334} h={750}>
      <Sprite />
      <Cover />
    </node>
    <Picture name={name} src={ui.pixel} color={0x0a1c24} opacity={173}>
      <Widget left={0} right={0} top={0} bottom={0} />
    </Picture>
  </>
);

/** A band of paper across the window, below the title. `behind` is drawn below both. */
export const Paper = ({ behind, children }: { behind?: Children; children?: Children }): Element => (
  <node name="adpateArea">
    {behind}
    <Picture name="nd_infobg" src={result.band_win} h={392} y={3} anchorX={0} />
    <node name="nd_heading" y={240}>
      <Picture name="title_bg" src={ui.ribbon_coral} w={430} h={92} scale={1.12} x={-87} active={false} />
      <Picture name="title_text" src={result.title_win} x={-87} y={18} active={false} />
    </node>
    <node name="box">
      {children}
      <Hint name="lookdesktop" text="长按屏幕查看桌面" w={420} y={-352} active={false} />
    </node>
  </node>
);
