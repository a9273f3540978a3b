import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { HallBtnEndTime } from '#client/hall/hall_left/EndTimes.ts';
import { HallLeftActivityArea } from '#client/hall/hall_left/HallLeftActivityArea.ts';
import { HallLeftNew } from '#client/hall/hall_left/HallLeftNew.ts';
import { IconButton, Picture, Reading, Shade } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { ManorPassCrl } from '#client/src/manor/core/pass/ManorPassCrl.ts';
import { Dot } from '../../parts/dot.tsx';

const { icon } = R['hall-coreAssets'].texture;
const SIZE = 54;

interface EntryProps {
  picture: keyof typeof icon;
  caption: string;
  children?: Children;
}
const Entry = ({ picture, caption, children }: EntryProps): Element => (
  <IconButton name={`btn_${picture}`} icon={icon[picture] as never} caption={caption} size={SIZE} disc active={false}>
    <Dot size={SIZE} />
    {children}
  </IconButton>
);

export const HallLeftNode = (): Element => (
  <node name="hall_left_node_new" w={104} h={530}>
    <Widget top={116} />
    <HallLeftNew />
    <node name="comp_hallLeftAct" h={530}>
      <HallLeftActivityArea />
      <Shade name="nd_bg_black" w={88} h={530} active={false} />
      <node name="nd_layoutArea" w={88} y={265} anchorY={1}>
        <Layout type="vertical" spacingY={7} resize="container" />
        <Entry picture="flashSale" caption="限时抢购" />
        <Entry picture="vip" caption="会员特权" />
        <Entry picture="pass" caption="通行证">
          <ManorPassCrl />
          <Dot name="icon_point" size={SIZE} />
        </Entry>
        <Entry picture="returnGift" caption="回归大礼">
          <HallBtnEndTime />
          <Dot name="tips" size={SIZE} />
        </Entry>
        <Entry picture="dailyGive" caption="每日赠送" />
        <Entry picture="dailyOffer" caption="每日特惠" />
        <Entry picture="invest" caption="投资好礼" />
      </node>
      <Shade name="btn_openAndClose" w={40} h={92} active={false}>
        <Reading size={18} color={0xffffff} />
        <Picture name="btn_arrow" src={R.common.ui.sign_back} w={20} h={20} y={-34} />
      </Shade>
    </node>
  </node>
);

export default prefab(HallLeftNode);
