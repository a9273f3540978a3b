/*
 * Builds the row at the foot of the window with the props, time and battery, and exports
 * `PropSlot` for use on result panels as well. A slot has the same node names in both sizes, so
 * one item script can serve either; only measures, backing and the style of the figures differ.
 * The row of props has its anchor at the left, so it keeps its left edge at x -205 while the
 * layout fits its width to the slots.
 */
import { type Element, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  INK,
  Note,
  OffCorner,
  Picture,
  PictureButton,
  Progress,
  RoundButton,
  TextButton,
} from '#client/kit/index.ts';
import { RoomAddTionPropInfoItem } from '#client/room/main/bottom/RoomAddTionPropInfoItem.ts';
import { RoomAddTionPropInfoLayer } from '#client/room/main/bottom/RoomAddTionPropInfoLayer.ts';
import { RoomBottomAroundTop } from '#client/room/main/bottom/RoomBottomAroundTop.ts';
import { Layer } from './layer.tsx';

/**
 * `sheet` backs the large slot and `shade` the small one, which is why only the small one has
 * white figures with a dark edge. The large slot is 118 by 104 instead of 64 by 56, with the icon
 * at 1.6 times its size and moved up by 4 to make room for the number at y -32.
 */
const { ui } = R.common;

/** A prop with its number and a button to buy more. `onPaper`: the large version of result panels, with its text below. */
export const PropSlot = ({ name, onPaper = false }: { name: string; onPaper?: boolean }): Element => (
  <PictureButton name={name} face={onPaper ? ui.sheet : ui.shade} w={onPaper ? 118 : 64} h={onPaper ? 104 : 56}>
    <RoomAddTionPropInfoItem />
    <node scale={onPaper ? 1.6 : 1} y={onPaper ? 4 : 0}>
      <Picture name="nd_icon" />
    </node>
    <node name="bg_propInfo" y={onPaper ? -32 : -18}>
      {onPaper ? (
        <Figures name="label" size={21} w={100} />
      ) : (
        <Figures name="label" size={18} color={INK.white} edge={0x08343a} w={60} />
      )}
    </node>
  </PictureButton>
);

/** Props, clock and battery at the foot, between the title's score and the chat. */
export const Props = (): Element => (
  <Layer name="ui_bottomTop">
    <RoomBottomAroundTop />
    <node name="nd_foot" w={470} h={60}>
      <Widget right={84} bottom={6} />
      <OffCorner />
      <node name="comp_addtionPropInfo" x={-205} h={56} anchorX={0}>
        <RoomAddTionPropInfoLayer />
        <Layout resize="container" spacingX={8} />
        <PropSlot name="btn_cardRecord" />
        <PropSlot name="btn_lookPoker" />
        <PropSlot name="btn_superDouble" />
        <PropSlot name="btn_titleAdd" />
      </node>
      <PictureButton name="btn_arrow" face={ui.sign_next} w={28} h={40} />
      <node name="nd_propUseEffect" w={80} active={false}>
        <Note text="生效中" size={18} color={INK.white} />
      </node>
      <node name="nd_betteryAndTime" x={70}>
        <Figures name="lbl_time" size={19} color={INK.white} y={11} />
        <Progress name="battery" w={44} h={16} tone="leaf" dark y={-13}>
          <Picture src={ui.sign_up} w={14} h={14} />
        </Progress>
      </node>
      {/* Friend rooms have one prop less. */}
      <TextButton name="btn_gameRecord" text="战绩" tone="jade" size="s" w={92} x={-14} />
      <RoundButton name="btn_toKsong" sign="exit" size={50} x={126} />
    </node>
  </Layer>
);
