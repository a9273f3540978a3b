/*
 * Lays out a prize wheel with eight sectors. The disc and the prizes are both inside nd_wheel, so
 * turning that node moves them together, while the rims, the chosen frame and the hub stay still.
 * Of the two rims only the first is visible at the start.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PrizeWheel } from '#client/hall/turnplate/PrizeWheel.ts';
import { TurnplateItem } from '#client/hall/turnplate/TurnplateItem.ts';
import { Alternating } from '#client/kit/Alternating.ts';
import { ButtonText, EDGE, INK, Note, Picture, PictureButton } from '#client/kit/index.ts';

const { prize } = R['activity-assets'].texture;
const { ui } = R.common;

const WHEEL = 460;
const SECTORS = 8;
/** Distance of the prizes from the centre of the wheel. */
const RADIUS = 138;

/**
 * Prizes run clockwise from the top, and each is turned so that its upper side points outwards.
 */
const Sector = ({ at }: { at: number }): Element => {
  // Negative because positive angles run anticlockwise. For at = 2 this is -π / 2, which puts the
  // prize at x 138, y 0 with an angle of -90, on the right of the wheel.
  const turn = (-at * 2 * Math.PI) / SECTORS;
  return (
    <node x={-Math.sin(turn) * RADIUS} y={Math.cos(turn) * RADIUS} angle={(-360 * at) / SECTORS}>
      <TurnplateItem />
      <Picture name="icon" y={-14} />
      <Note name="label" size={18} bold color={INK.main} y={36} w={112} h={22} />
    </node>
  );
};

/** Eight prizes on a disc. */
export const Wheel = ({ x, y = 0 }: { x: number; y?: number }): Element => (
  <node name="nd_prizes" x={x} y={y}>
    <PrizeWheel />
    <node name="nd_wheel" w={WHEEL} h={WHEEL}>
      <Picture src={prize.wheel_disc} w={WHEEL} h={WHEEL} />
      <node name="nd_items">
        {Array.from({ length: SECTORS }, (_, at) => (
          <Sector at={at} />
        ))}
      </node>
    </node>
    <node>
      <Alternating />
      <Picture src={prize.wheel_rim_0} w={WHEEL} h={WHEEL} />
      <Picture src={prize.wheel_rim_1} w={WHEEL} h={WHEEL} opacity={0} />
    </node>
    <Picture name="nd_chosen" src={ui.cell_chosen} w={112} h={112} y={RADIUS + 8} active={false} />
    <PictureButton name="btn_hub" face={prize.wheel_hub} w={112} h={127} y={8}>
      <ButtonText text="抽奖" size={27} y={-6} edge={EDGE.coral} />
    </PictureButton>
    <Picture name="nd_burst" src={ui.rays} w={420} h={420} active={false} />
  </node>
);
