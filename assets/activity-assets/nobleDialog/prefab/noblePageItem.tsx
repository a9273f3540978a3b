/*
 * Builds one page of the noble dialog, with the level's privileges on the left and its upgrade
 * rewards on the right. Both sides are lists with their own render handlers, and the row inside
 * each serves as the pattern for its entries.
 */
import { type Element, prefab } from '#engine';
import { NoblePageItem } from '#client/activity/nobleDialog/NoblePageItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Reading,
  SectionTitle,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { NOBLE_PAGE } from '../../parts/noble.tsx';

const { ui } = R.common;

/**
 * A one-colour square turned by 45 degrees gives a small diamond, tinted by the colour passed in.
 */
const Point = ({ name, color }: { name: string; color: number }): Element => (
  <Picture name={name} src={ui.pixel} w={9} h={9} x={-206} angle={45} color={color} />
);

/**
 * The up and add variants overlap in point and tag, so a row should show one pair. The three
 * reward buttons also share a place, with btn_get the one not disabled. Privilege rows take 36 + 2
 * = 38 each, so six fit the height of 228.
 */
export default prefab(() => (
  <node name="noblePageItem" {...NOBLE_PAGE}>
    <NoblePageItem />
    <Sheet w={474} h={300} x={-244}>
      <Heading name="lbl_title" size={26} y={122} />
      <ListView name="sv_privallege" render="onPrivilege" w={450} h={228} y={-20} gap={2}>
        <node w={450} h={36}>
          <Point name="nd_up_point" color={0xf84f6f} />
          <Point name="nd_add_point" color={0x344089} />
          <Reading name="lbl_privallege" size={20} align="left" x={-190} w={300} h={30} />
          <Tag name="nd_up" text="提升" tone="coral" w={56} x={180} />
          <Tag name="nd_add" text="新增" tone="sky" w={56} x={180} />
        </node>
      </ListView>
    </Sheet>
    <Sheet tone="amber" w={470} h={300} x={246}>
      <SectionTitle text="升级奖励" size={23} align="center" y={122} color={INK.main} />
      <Well w={440} h={124} y={32} />
      <ListView name="sv_reward" render="onReward" across w={420} h={112} y={32} gap={8}>
        <node w={78} h={112}>
          <Picture name="sp_icon" w={62} h={62} y={14} />
          <Note name="lbl_cnt" size={18} bold y={-38} w={80} h={26} />
        </node>
      </ListView>
      <TextButton name="btn_get" text="立即领取" y={-92} />
      <TextButton name="btn_arealy" text="已领取" y={-92} disable />
      <TextButton name="btn_no" text="升级后解锁" w={220} y={-92} disable />
    </Sheet>
  </node>
));
