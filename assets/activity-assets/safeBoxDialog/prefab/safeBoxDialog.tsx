/*
 * Lays out a safe for game beans: the carried and stored balances, an automatic storing offer and
 * the deposit and withdraw buttons at the left, and a number pad at the right. An amount is shown
 * in input_label above the pad, and the two buttons under the balances offer the directions in
 * which it can move.
 */
import { type Element, Layout, prefab } from '#engine';
import { SafeBoxDialog } from '#client/activity/safeBoxDialog/SafeBoxDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  INK,
  Keypad,
  Note,
  Picture,
  PictureButton,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/** Width of everything to the left of the keypad. */
const COLUMN = 380;

/**
 * The name goes to the number inside the well, not to the outer node, so bring_label and
 * save_label lead straight to the text to update.
 */
const Balance = ({ caption, name, y }: Record<'caption' | 'name', string> & { y: number }): Element => (
  <node y={y}>
    <Note text={caption} size={20} bold align="left" x={-184} y={42} />
    <Well w={COLUMN} h={54}>
      <Picture src={shared.items[50]} w={38} h={38} x={-160} />
      <Figures name={name} size={26} x={14} w={280} />
    </Well>
  </node>
);

/**
 * A strip of the column's width with a buy button and a help button. The button has separate
 * pictures for normal, pressed and off, and its icon and price sit in a Layout so that the pair
 * stays centred as the price gets longer.
 */
const AutomaticStore = (): Element => (
  <Sheet tone="sky" w={COLUMN} h={72} y={-76}>
    <Note name="lbl_autoInTips" text="自动储存" size={21} bold align="left" x={-168} w={146} h={30} />
    <PictureButton
      name="btn_buy"
      face={ui.btn_jade_s}
      down={ui.btn_jade_s_down}
      off={ui.btn_off_s}
      w={110}
      h={50}
      x={62}
    >
      <node h={30} y={3}>
        <Layout resize="container" spacingX={4} />
        <Picture src={shared.items[5]} w={28} h={28} />
        <ButtonText name="lbl_price" size={24} edge={EDGE.jade} />
      </node>
    </PictureButton>
    <RoundButton name="btn_help" sign="help" size={42} x={156} />
  </Sheet>
);

/**
 * Two buttons of 182 at -99 and 99 span from -190 to 190, exactly the column's 380. The keypad
 * receives the names of its keys as strings, and these have to match what SafeBoxDialog expects.
 */
export default prefab(() => (
  <node name="safeBoxDialog">
    <SafeBoxDialog />
    <DialogFrame size="m" w={860} title="保险箱">
      <node x={-206} y={20}>
        <Balance caption="携带游戏豆" name="bring_label" y={120} />
        <Balance caption="保险箱游戏豆" name="save_label" y={18} />
        <AutomaticStore />
        <TextButton name="btn_deposit" text="存 入" w={182} x={-99} y={-174} />
        <TextButton name="btn_takeout" text="取 出" tone="jade" w={182} x={99} y={-174} />
      </node>
      <node x={206} y={20}>
        <Well w={332} h={58} y={150}>
          <Figures name="input_label" size={28} color={INK.main} w={300} />
        </Well>
        <Keypad digits="numArr" clear="btn_clear" erase="btn_delete" w={104} y={72} />
      </node>
    </DialogFrame>
  </node>
));
