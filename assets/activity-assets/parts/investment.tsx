/*
 * Lays out three investment cards in a row with a rule button and a note above them. Investment
 * places a Card for each kind, and each Card takes its colours and title from LOOKS. An
 * InvestmentCard component sits on every card, next to the named nodes it belongs with.
 */
import { type Element, Layout } from '#engine';
import { InvestmentCard } from '#client/activity/investmentGift/InvestmentGiftDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Heading,
  INK,
  Note,
  Picture,
  PictureButton,
  Plate,
  RoundButton,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { ui } = R.common;

/**
 * Indexed by the kind of a Card, so the order here must match the kinds 0, 1 and 2. The face, down
 * and edge values style the activate button only; tone colours the sheet and the plate.
 */
const LOOKS = [
  { tone: 'jade', name: '普通', face: ui.btn_amber_s, down: ui.btn_amber_s_down, edge: EDGE.amber },
  { tone: 'sky', name: '高级', face: ui.btn_coral_s, down: ui.btn_coral_s_down, edge: EDGE.coral },
  { tone: 'amber', name: '进阶', face: ui.btn_coral_s, down: ui.btn_coral_s_down, edge: EDGE.coral },
] as const;

/**
 * The activate button, but_reward and nd_has share one spot at y -118 and the same width, so the
 * card reads properly only while one of them is visible.
 */
const Card = ({ kind, w, x }: { kind: 0 | 1 | 2; w: number; x: number }): Element => {
  const { tone, name, face, down, edge } = LOOKS[kind];
  return (
    <Sheet tone={tone} w={w} h={330} x={x}>
      <InvestmentCard />
      <Plate text={name} tone={tone} y={140} />
      <Picture src={ui.rays} w={180} h={180} y={46} opacity={150} />
      <Picture name="sp_icon" w={100} h={100} y={46} />
      <Heading name="lbl_day" size={22} y={104} color={INK.gain} />
      <Note name="lbl_desc" size={19} bold y={-34} w={w - 12} h={28} />
      <Note name="lbl_tip" text="连续领七天" size={18} y={-64} />
      <PictureButton name="btn_activate" face={face} down={down} w={176} h={54} y={-118}>
        <node name="row" h={36} y={3}>
          <Layout resize="container" spacingX={3} />
          <Picture name="sp_video" src={ui.sign_play} w={26} h={26} />
          <ButtonText name="lbl_text" size={24} edge={edge} />
        </node>
      </PictureButton>
      <TextButton name="but_reward" text="领 取" size="s" w={176} y={-118} />
      <TextButton name="nd_has" text="今日已领" size="s" w={176} y={-118} disable />
    </Sheet>
  );
};

/** The three investment products side by side. */
export const Investment = ({ w = 230, ...place }: { w?: number; x?: number; y?: number }): Element => (
  <node {...place}>
    <node name="nd_prop">
      <Card kind={0} w={w} x={-w - 12} />
      <Card kind={1} w={w} x={0} />
      <Card kind={2} w={w} x={w + 12} />
    </node>
    <RoundButton name="but_rule" sign="help" size={44} x={w * 1.5 - 12} y={196} />
    <Note text="每天登录手动领取，连领七天" size={19} bold y={196} />
  </node>
);
