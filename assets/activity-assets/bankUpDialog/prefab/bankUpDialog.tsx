/*
 * Lays out the relief window for a player short of beans: a figure on the left, two sentences with
 * counts, the amount on an amber sheet, and a plain claim button beside a video button that shows
 * a multiple. Lines that mix text and numbers sit in layouts that resize to their content, so a
 * longer number pushes its neighbours along instead of covering them. In Counted, the count
 * property is the name of the number's node and not the number itself; lbl_time1 and lbl_time2 are
 * filled later by those names.
 */
import { type Element, Layout, prefab } from '#engine';
import { BankUpDialog } from '#client/activity/bankUpDialog/BankUpDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  PictureButton,
  Reading,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';

/**
 * public is renamed because modules reserve the word. nd_vip starts hidden, while nd_nobleman is
 * visible from the start and widens with its three notes, keeping 11 of padding at each end.
 */
const { ui, doll, public: shared } = R.common;

/** A line of text with a number in it. */
const Counted = ({
  before,
  count,
  after,
  y,
}: Record<'before' | 'count' | 'after', string> & { y: number }): Element => (
  <node h={34} x={104} y={y}>
    <Layout resize="container" spacingX={4} />
    <Reading text={before} size={23} />
    <Figures name={count} size={28} y={2} color={INK.gain} />
    <Reading text={after} size={23} />
  </node>
);

/** A gift for a player who has lost nearly all beans. */
export default prefab(() => (
  <node name="bankUpDialog">
    <BankUpDialog />
    <DialogFrame size="m" title="破产补助">
      <Picture src={ui.rays} w={290} h={290} x={-252} y={10} opacity={150} />
      <Picture src={doll.farmgirl_happy} w={220} h={330} x={-262} y={-22} />
      <Counted before="您的游戏豆不足，系统第" count="lbl_time1" after="次赠送您游戏豆，" y={148} />
      <Counted before="助您重新翻盘，每日赠送" count="lbl_time2" after="次！" y={108} />
      <Sheet tone="amber" w={440} h={150} x={104} y={4}>
        <Picture src={shared.texture.prop.icon_beans05} w={116} h={116} x={-128} y={2} />
        <node h={60} x={58} y={0}>
          <Layout resize="container" spacingX={6} />
          <Figures name="lbl_number" size={58} color={INK.gain} />
          <Heading name="lbl_unit" size={46} color={INK.gain} y={2} />
        </node>
      </Sheet>
      <node name="nd_vip" x={240} y={74} active={false}>
        <Tag text="会员" tone="plum" />
      </node>
      <PictureButton name="nd_nobleman" face={ui.tag_plum} w={150} h={30} x={250} y={-60}>
        <Layout resize="container" spacingX={1} padding={{ left: 11, right: 11 }} />
        <Note text="贵族" size={18} bold color={INK.white} y={1} />
        <Note name="lbl_name" size={18} bold color={INK.white} y={1} />
        <Note name="lbl_add" text="加量0%" size={18} bold color={INK.white} y={1} />
      </PictureButton>
      <node x={104} y={-150}>
        <TextButton name="btn_get" text="领 取" x={-110} />
        <TextButton name="btn_video" tone="coral" w={210} x={110}>
          <node h={40} y={4}>
            <Layout resize="container" spacingX={4} />
            <Picture src={ui.sign_play} w={30} h={30} />
            <ButtonText text="领取" size={28} edge={EDGE.coral} />
            <Figures name="lbl_multiple" size={32} color={INK.cream} edge={EDGE.coral} />
            <ButtonText text="倍" size={28} edge={EDGE.coral} />
          </node>
        </TextButton>
      </node>
    </DialogFrame>
  </node>
));
