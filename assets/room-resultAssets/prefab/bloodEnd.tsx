import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, Note, Picture } from '#client/kit/index.ts';
import { BloodEnd } from '#client/room/main/result/BloodEnd.ts';
import { Glory, PaperRain } from '../panel/marks.tsx';
import { Podium } from '../panel/podium.tsx';

const { title_even, title_lose, title_win } = R['room-resultAssets'].texture.result;

const STEP = 152;

/** Stands in the middle of the table, above the buttons. */
export default prefab(() => (
  <node name="bloodEnd">
    <BloodEnd won={title_win} lost={title_lose} even={title_even} />
    <Glory name="nd_glory" y={130} scale={0.65} active={false} />
    <Podium
      name="nd_places"
      y={-173}
      scale={0.93}
      w={STEP}
      heights={[170, 136, 109]}
      faces={[84, 84, 84]}
      lines={() => [
        <Note name="lbl_name" size={20} bold color={0xffffff} y={-46} w={STEP - 26} h={26} />,
        <Figures name="lbl_money" size={22} color={0xffffff} edge={EDGE.dark} y={-74} w={STEP - 26} />,
      ]}
    />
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
