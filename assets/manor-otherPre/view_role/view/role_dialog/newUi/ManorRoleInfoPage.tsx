/*
 * Lays out the owner's information page in three bands: the player, the manor, and a strip of
 * figures. The first two are local helpers that only place nodes; behaviour belongs to
 * ManorRoleInfoPage on the root and ManorRoleInfoDataListItem on each figure cell. Positions
 * inside a helper are relative to its sheet.
 */
import { type Element, prefab } from '#engine';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  DressHolder,
  Figures,
  Heading,
  Hint,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RedDot,
  RoundButton,
  Sheet,
  Well,
} from '#client/kit/index.ts';
import { ManorRoleInfoDataListItem, ManorRoleInfoPage } from '#client/src/manor/view_role/ManorRoleInfoPage.ts';

/**
 * Four cells and three gaps fill the strip exactly: 4 * 187 + 3 * 14 = 790, the list's width. A
 * wider cell or gap pushes the fourth one past the edge.
 */
const CELL = { w: 187, h: 96 } as const;

/**
 * Fixed field label, left-aligned so that its x marks where the text starts.
 */
const Caption = ({ text, x, y }: { text: string; x: number; y: number }): Element => (
  <Note text={text} size={21} bold align="left" x={x} y={y} w={110} />
);

/**
 * The border holder shares the avatar's centre and comes after it, so a worn frame is drawn over
 * the picture. The whole nd_title well is a button, with its red dot hidden at first. Sheet
 * positions add to the sheet's own: lbl_nickName at y 46 in a sheet at 166 stands at 212 on the
 * page.
 */
const Farmer = (): Element => (
  <Sheet w={790} h={176} y={166}>
    <Picture name="sp_avatar" w={114} h={114} x={-303} y={3} />
    <DressHolder name="nd_border" size={194} x={-303} y={3} />
    <RoundButton name="btn_replace" sign="edit" tone="amber" size={40} x={-242} y={-48} />
    <Caption text="庄主昵称" x={-200} y={46} />
    <Heading name="lbl_nickName" size={27} align="left" x={-96} y={46} w={190} />
    <Caption text="玩家ID" x={-200} y={0} />
    <Figures name="lbl_playerUid" size={23} align="left" x={-96} y={0} />
    <Caption text="合作社" x={-200} y={-46} />
    <Note text="暂未加入" size={21} align="left" x={-96} y={-46} color={INK.faint} />
    <Well name="nd_title" w={230} h={112} x={254}>
      <Button tween_transition />
      <Note text="身份头衔" size={20} bold y={27} />
      <Heading name="lbl_title" size={29} y={-14} w={200} color={INK.gold} />
      <RedDot name="red_point" x={110} y={50} active={false} />
    </Well>
  </Sheet>
);

/**
 * The nd_exp button is 44 high around a bar of 32, which adds 6 units of touch area above and
 * below. The nd_tips hint lies over the planting note at y -46, so it starts hidden and covers
 * that note while shown.
 */
const Farm = (): Element => (
  <Sheet w={790} h={188} y={-26}>
    <Caption text="庄园名称" x={-366} y={58} />
    <Heading name="lbl_manorName" size={27} align="left" x={-262} y={58} w={250} />
    <RoundButton name="btn_changeManor" sign="edit" tone="amber" size={40} x={20} y={58} />
    <Caption text="庄园等级" x={116} y={58} />
    <Heading name="lbl_manorLv" size={31} align="right" x={262} y={58} />
    <Note text="级" size={21} bold align="left" x={268} y={57} />
    <RoundButton name="btn_level" sign="info" size={40} x={336} y={58} />
    <Caption text="庄园经验" x={-366} y={4} />
    <node name="nd_exp" w={560} h={44} x={20} y={4}>
      <Button />
      <Progress name="pb_manorExp" w={560} h={32}>
        <Figures name="lbl_manorExp" size={19} />
      </Progress>
    </node>
    <Note text="通过种植作物可升级，升级可提升种植效率" size={19} align="left" x={-260} y={-46} w={560} />
    <Hint name="nd_tips" text="经验获取可通过种植植物、养殖等途径获取" x={20} y={-46} w={500} active={false} />
  </Sheet>
);

/**
 * Vertically the bands span 78 to 254, -120 to 68 and -234 to -138, inside a page of 522. Making
 * one taller means moving its neighbours.
 */
export default prefab(() => (
  <node name="ManorRoleInfoPage" w={810} h={522}>
    <ManorRoleInfoPage />
    <Farmer />
    <Farm />
    <ListView name="comp_dataList" w={790} h={CELL.h} y={-186} gap={14} across render="onRenderList">
      <Well {...CELL}>
        <ManorRoleInfoDataListItem />
        <Picture name="nd_icon" w={50} h={50} x={-62} />
        <Note name="lbl_write" size={18} align="left" x={-30} y={17} w={120} />
        <Figures name="lbl_num" size={25} align="left" x={-30} y={-15} w={112} />
      </Well>
    </ListView>
  </node>
));
