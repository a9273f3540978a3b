import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, EDGE, Figures, Note, Picture } from '#client/kit/index.ts';
import { BloodEnd } from '#client/room/main/result/BloodEnd.ts';
import { Glory, PaperRain } from '../panel/marks.tsx';

const { special } = R.common.public.texture;
const { podium, title_even, title_lose, title_win } = R['room-resultAssets'].texture.result;
const { record_result_0, record_result_1, record_result_2 } = R['room-coreAssets'].texture.mark;

const STEP = 152;
/** From the middle of the podium: the upper edges of its steps, the first place first. */
const PLACES = [
  { x: 0, top: 85, medal: record_result_0 },
  { x: -STEP, top: 51, medal: record_result_1 },
  { x: STEP, top: 24, medal: record_result_2 },
] as const;

const Place = ({ x, top, medal }: (typeof PLACES)[number]): Element => (
  <node x={x} y={top} active={false}>
    <Avatar name="nd_face" face={special.face} size={84} y={46} />
    <Picture src={medal} w={50} h={50} x={46} y={84} />
    <Note name="lbl_name" size={20} bold color={0xffffff} y={-46} w={STEP - 26} h={26} />
    <Figures name="lbl_money" size={22} color={0xffffff} edge={EDGE.dark} y={-74} w={STEP - 26} />
  </node>
);

/** Stands in the middle of the table, above the ways on and out. */
export default prefab(() => (
  <node name="bloodEnd">
    <BloodEnd won={title_win} lost={title_lose} even={title_even} />
    <Glory name="nd_glory" y={130} scale={0.65} active={false} />
    <node y={-94} scale={0.93}>
      <Picture src={podium} />
      <node name="nd_places">{PLACES.map(Place)}</node>
    </node>
    <node y={232} scale={0.85}>
      <Picture name="nd_title" />
    </node>
    <node y={150}>
      <Picture src={R.common.public.items[119]} w={50} h={50} x={-92} />
      <Figures name="lbl_total" size={50} color={0xffffff} edge={EDGE.dark} x={22} w={180} />
    </node>
    <PaperRain name="nd_rain" active={false} />
  </node>
));
