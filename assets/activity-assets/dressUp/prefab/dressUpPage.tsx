import { type Element, Layout, prefab, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DressUpControl } from '#client/hall/dressUp/DressUpControl.ts';
import { DressUpItem } from '#client/hall/dressUp/DressUpItem.ts';
import {
  Bubble,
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

/** A card, below the face that is put on it. */
const CardFace = ({ name, w, y }: { name: string; w: number; y: number }): Element => {
  const h = (w * 190) / 140;
  return (
    <Picture name={name} w={w} h={h} y={y}>
      <Picture w={w} h={h} />
      <Picture src={poker.Poker['poker_view_14.1']} scale={w / 140} x={-w * 0.34} y={h * 0.36} />
      <Picture src={poker.Poker.poker_view_g3_sm} scale={w / 140} x={-w * 0.34} y={h * 0.18} />
    </Picture>
  );
};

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
        <Picture name="node_sel" src={ui.cell_chosen} w={170} h={170} active={false} />
        <DressHolder name="node_skin" y={18} />
        <CardFace name="nd_pokerface" w={84} y={18} />
        <Note name="lab_title" size={18} bold color={INK.main} y={-62} w={156} h={24} />
        <Picture name="nd_locked" src={profile.lock} w={30} h={30} x={62} y={-34} />
        <Tag name="nd_worn" text="已携带" tone="leaf" w={70} x={-42} y={66} />
        <Tag name="nd_timeTag" text="限时" tone="coral" w={52} x={54} y={66} />
      </Sheet>
    </ListView>
    <Sheet w={258} h={500} x={276} y={-10}>
      <node name="nd_details">
        <Picture src={ui.rays} w={250} h={250} y={122} opacity={90} />
        <Picture name="nd_head" w={100} h={100} y={122} />
        <DressHolder name="nd_skinNode" y={122} />
        <CardFace name="nd_pokerfaceBg" w={140} y={122} />
        <Figures name="lbl_bubbleTips" size={34} y={122} />
        <Heading name="lbl_title" y={-14} w={236} h={40} />
        <Note name="lbl_des" size={19} y={-78} w={226} h={84} />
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
