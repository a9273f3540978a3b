import { BlockInput, type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Avatar,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { EasyPlayerInfoPanel } from '#client/room/main/player/EasyPlayerInfoPanel.ts';
import { PropCell } from '#client/room/main/player/PropCell.ts';

const { member, public: common, ui } = R.common;

const W = 560;
/** Size of the picture behind the face. */
const HEAD = 92;
/** Distance from the middle of the player's face to the middle of the panel. */
const ASIDE = W / 2 + 66;
const CELL = { w: 98, h: 104 };

const Badges = ({ size, ...place }: Place & { size: number }): Element => (
  <node {...place} w={size}>
    {[member.vip_free, member.vip_gold, member.vip_diamond].map((badge) => (
      <Picture src={badge} w={size} h={size} active={false} />
    ))}
  </node>
);

const Prop = (): Element => (
  <PictureButton face={ui.cell_common} {...CELL}>
    <PropCell />
    <Picture name="img" w={60} h={60} y={16} />
    <node name="nd_lock" active={false}>
      <Picture src={ui.shade} w={90} h={66} y={15} />
      <Picture src={ui.sign_lock} w={32} h={32} y={16} />
    </node>
    <Tag name="nd_super" text="x10" tone="coral" w={42} x={24} y={38} />
    <node name="nd_price" y={-32}>
      <Layout spacingX={3} resize="container" />
      <Picture name="icon_bean" src={common.items[50]} w={22} h={22} />
      <Picture name="icon_diamond" src={common.items[5]} w={22} h={22} />
      <Figures name="lbl_price" size={18} />
    </node>
    <Badges name="nd_badges" size={28} x={-32} y={38} />
  </PictureButton>
);

/** Stands beside the player's face, with its upper edge at the node. */
export default prefab(() => (
  <node name="easyPlayerInfoPanel">
    <EasyPlayerInfoPanel />
    <Picture name="maskNode" src={ui.pixel} color={0x0a1c24} opacity={0} w={1334} h={750} />
    <node name="content" x={ASIDE} w={W} h={510} anchorY={1}>
      <Sheet name="body" w={W} h={510} anchorY={1}>
        <BlockInput />
      </Sheet>
      <PictureButton name="vipTips" face={ui.sheet_amber} w={516} h={36} y={-149}>
        <Note name="vipTipsText" size={18} color={INK.main} y={1} />
      </PictureButton>
      <node y={-72}>
        <Avatar size={HEAD} x={-206} />
        <Picture name="headImg" src={common.texture.special.face} w={HEAD} h={HEAD} x={-206} />
        <Picture name="border" w={HEAD * 1.7} h={HEAD * 1.7} x={-206} active={false} />
        <Heading name="playerName" size={26} align="left" x={-138} y={24} w={210} />
        <node x={-138} y={-20} anchorX={0}>
          <Layout spacingX={8} resize="container" />
          <node name="sex" w={36}>
            <Tag text="女" tone="coral" w={36} active={false} />
            <Tag text="男" tone="sky" w={36} active={false} />
          </node>
          <Badges name="vipArea" size={36} />
          <Picture name="nd_coin" src={common.items[50]} w={30} h={30} />
          <Picture name="nd_bloodCoin" src={common.items[119]} w={30} h={30} active={false} />
          <Figures name="bean" size={24} color={INK.gold} />
        </node>
        <TextButton name="btn_playerInfo" text="玩家信息" size="s" tone="sky" x={190} w={140} />
      </node>
      <ListView name="list" w={W - 24} h={334} y={-338} columns={5} gap={7} render="onProp">
        <Prop />
      </ListView>
    </node>
  </node>
));
