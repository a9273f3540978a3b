/*
 * Lays out the dress-up page: four tabs on top, a list with three columns on the left and a
 * details panel on the right. List cells and panel both hold a part for each kind of item, stacked
 * in one place, so the kind on show decides which part is visible. CardFace serves both, at width
 * 78 in the list and 140 in the panel.
 */
import { type Element, Layout, prefab, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DressUpControl } from '#client/hall/dressUp/DressUpControl.ts';
import { DressUpItem } from '#client/hall/dressUp/DressUpItem.ts';
import {
  Bubble,
  CARD,
  DressHolder,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Sheet,
  Tab,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { ui, poker } = R.common;
const { profile } = R['activity-assets'].texture;

/**
 * The last three are tuples of left, top, width and height, measured on a card of full size.
 */
const { w: CARD_WIDTH, h: CARD_HEIGHT, figure, suit, bigSuit } = CARD.hand;
const { Poker } = poker;
/** The sign on the face of an ace. */
const SIGNS = [
  [Poker['poker_view_14.1'], figure],
  [Poker.poker_view_g3_sm, suit],
  [Poker.poker_view_g3_big, bigSuit],
] as const;

/** An ace, which shows the selected card face. */
const CardFace = ({ name, w, y }: { name: string; w: number; y: number }): Element => {
  // Everything on the face is multiplied by this one factor, so the signs keep their place and
  // proportions at any width. A width equal to CARD_WIDTH gives 1.
  const scale = w / CARD_WIDTH;
  return (
    <Picture name={name} w={w} h={CARD_HEIGHT * scale} y={y}>
      <Picture w={w} h={CARD_HEIGHT * scale} />
      {SIGNS.map(([src, [left, top, width, height]]) => (
        <Picture src={src} x={left * scale} y={top * scale} w={width * scale} h={height * scale} />
      ))}
    </Picture>
  );
};

/**
 * Each tab passes its index as a string to onTab, so reordering the captions changes what the
 * handler receives. The tab row is anchored on the left and grows to the right. Three cells of 168
 * with two gaps of 9 fill the list's 522 exactly, so a wider cell needs a wider list. In the
 * panel, nd_head, nd_skinNode, nd_pokerfaceBg and lbl_bubbleTips share y 122. The time bubble
 * comes last to lie above everything else, and starts hidden.
 */
export default prefab(() => (
  <node name="dressUpPage" w={810} h={522}>
    <DressUpControl />
    <node name="nd_tabs" x={-397} y={239} anchorX={0}>
      <ToggleGroup />
      <Layout spacingX={6} resize="container" />
      {['头像框', '牌 面', '气 泡', '闹 钟'].map((text, index) => (
        <Tab text={text} w={128} data={String(index)} on="onTab" checked={index === 0} />
      ))}
    </node>
    <Well w={540} h={474} x={-135} y={-24} />
    <ListView name="comp_dressList" w={522} h={454} x={-135} y={-24} columns={3} gap={9} render="onBorderItemRender">
      <Sheet w={168} h={168}>
        <DressUpItem />
        <Picture name="nd_ground" src={ui.row} w={154} h={116} y={19} />
        <Picture name="node_sel" src={ui.cell_chosen} w={170} h={170} active={false} />
        <DressHolder name="node_skin" y={20} />
        <CardFace name="nd_pokerface" w={78} y={20} />
        <Note name="lab_title" size={18} bold color={INK.main} y={-60} w={156} h={24} />
        <Picture name="nd_locked" src={profile.lock} w={30} h={30} x={62} y={-26} />
        <Tag name="nd_worn" text="已携带" tone="leaf" w={70} x={-42} y={-28} />
        <Tag name="nd_timeTag" text="限时" tone="coral" w={52} x={52} y={66} />
      </Sheet>
    </ListView>
    <Sheet w={258} h={500} x={276} y={-10}>
      <node name="nd_details">
        <Sheet tone="amber" w={238} h={230} y={125} />
        <Picture src={ui.rays} w={230} h={230} y={122} opacity={170} />
        <Picture name="nd_head" w={100} h={100} y={122} />
        <DressHolder name="nd_skinNode" y={122} />
        <CardFace name="nd_pokerfaceBg" w={140} y={122} />
        <Figures name="lbl_bubbleTips" size={34} y={122} />
        <Heading name="lbl_title" y={-20} w={236} h={40} />
        <Note name="lbl_des" size={19} y={-84} w={226} h={84} />
        <Note name="lbl_state" size={19} bold color={INK.gold} y={-140} />
        <TextButton name="btn_changeSkin" text="更 换" y={-196} />
      </node>
    </Sheet>
    <node name="nd_timeBubble" active={false}>
      <Bubble w={330} h={52}>
        <Note name="label" size={18} bold color={INK.main} />
      </Bubble>
    </node>
  </node>
));
