/*
 * Builds the membership page: tabs for three grades on top, the chosen grade's logo and remaining
 * time on the left, its description and benefits on the right, and the purchase buttons at the
 * bottom. The `VipPage` component on the root receives the logos, and the tabs and lists name
 * their handlers as strings. The claim button lies on the same spot as the buy button and starts
 * inactive.
 */
import { type Element, Layout, prefab, RichText, ToggleGroup } from '#engine';
import { VipPage } from '#client/activity/vipPage/VipPage.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  SectionTitle,
  Sheet,
  Tab,
  TextButton,
  Well,
} from '#client/kit/index.ts';

/**
 * The three `member` logos are passed in the order free, gold, diamond, the same order as the tab
 * captions. A tab's `data` is its index as a string, so the gold tab carries "1" and matches the
 * logo at index 1. Reordering one list means reordering the other.
 */
const { ui, member } = R.common;
/**
 * Node name and caption of each countdown box, from left to right. The names become node names, so
 * they are also the keys by which a box can be found.
 */
const DATE = [
  ['days', '天'],
  ['hours', '时'],
  ['minutes', '分'],
  ['seconds', '秒'],
] as const;

/**
 * One countdown box. Its x comes from (index - 1.5) * 67, which centres four boxes at -100.5,
 * -33.5, 33.5 and 100.5; at 62 wide they leave gaps of 5. The number node is called `txt` in all
 * four, so it has to be looked up through its named box.
 */
const Time = ({ name, unit, x }: { name: string; unit: string; x: number }): Element => (
  <Well name={name} w={62} h={62} x={x}>
    <Figures name="txt" text="0" size={27} y={8} w={58} />
    <Note text={unit} size={18} y={-18} />
  </Well>
);

/**
 * A purchase button with a fixed caption and a separate `price` line, which has no text until it
 * is filled in. At 280 wide, the two buttons at x 0 and 294 stand 14 apart.
 */
const Price = ({ name, text, x }: { name: string; text: string; x: number }): Element => (
  <PictureButton name={name} face={ui.btn_coral_l} down={ui.btn_coral_l_down} w={280} h={88} x={x} y={-208}>
    <ButtonText text={text} size={30} y={16} edge={EDGE.coral} />
    <Note name="price" size={18} color={INK.white} y={-18} />
  </PictureButton>
);

/** The membership page, which its parent dialog opens. */
export default prefab(() => (
  <node name="vipPage" w={810} h={522}>
    <VipPage spf_logoArr={[member.vip_free, member.vip_gold, member.vip_diamond] as never} />
    <node name="nd_selectContaniner" x={-397} y={239} anchorX={0}>
      <ToggleGroup />
      <Layout spacingX={6} resize="container" />
      {['体验VIP', '黄金VIP', '钻石VIP'].map((text, index) => (
        <Tab text={text} data={String(index)} on="onTab" />
      ))}
    </node>
    <Sheet w={286} h={360} x={-262} y={34}>
      <Picture src={ui.rays} w={216} h={216} y={74} opacity={150} />
      <Picture name="nd_logo" w={130} h={130} y={74} />
      <Note name="txt_surplusTime" size={20} bold y={-40} w={260} />
      <node name="nd_dateArr" y={-104}>
        {DATE.map(([name, unit], index) => (
          <Time name={name} unit={unit} x={(index - 1.5) * 67} />
        ))}
      </node>
    </Sheet>
    <Sheet w={508} h={360} x={147} y={34}>
      <SectionTitle text="会员说明" x={-234} y={152} />
      <ListView name="sv_vipFun" render="onTip" w={470} h={104} y={84} gap={4}>
        <node w={470} h={32}>
          <node name="write">
            <RichText fontSize={20} maxWidth={460} />
          </node>
        </node>
      </ListView>
      <SectionTitle text="会员权益" x={-234} y={10} />
      <ListView name="privilegeFun" render="onBenefit" w={470} h={150} y={-90} columns={4} gap={{ x: 6, y: 6 }}>
        <node w={112} h={104}>
          <Picture name="icon" w={56} h={56} y={18} />
          <node name="write" y={-32}>
            <RichText fontSize={18} maxWidth={110} />
          </node>
        </node>
      </ListView>
    </Sheet>
    <TextButton name="btn_getReward" text="领取奖励" size="l" w={280} y={-208} active={false} />
    <Note name="getBean" size={20} bold x={260} y={-208} color={INK.gain} active={false} />
    <Price name="btn_buy" text="立即购买" x={0} />
    <Price name="btn_continue" text="开通连续包月" x={294} />
    <Note name="btn_servers" text="会员服务协议" size={18} x={-330} y={-208} w={130} h={40} color={INK.link} />
  </node>
));
