import { prefab, Widget } from '#engine';
import { EDGE, Figures, INK, Picture } from '#client/kit/index.ts';
import { FlyCoin2 } from '#client/src/framework/view/flycoin/FlyCoin2.ts';

export default prefab(() => (
  <node name="flyCoin" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <FlyCoin2 />
    <Picture name="coin_prefab" w={110} h={110} active={false}>
      <Figures name="num" size={44} y={-62} color={INK.white} edge={EDGE.dark} />
    </Picture>
  </node>
));
