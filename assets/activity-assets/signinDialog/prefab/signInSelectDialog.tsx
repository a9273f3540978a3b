/*
 * Builds the dialog in which the player picks a missed day to make up, as a four-column list with
 * the count of free chances left this month in the foot. The root component serves the list, and
 * each cell has its own `SignInSelectItem`. Inside a cell the rewards scroll sideways in a masked
 * view, whose content node grows with its layout.
 */
import { type Element, Layout, Mask, prefab, ScrollView } from '#engine';
import { SignInSelectDialog } from '#client/activity/signinDialog/SignInSelectDialog.ts';
import { SignInSelectItem } from '#client/activity/signinDialog/SignInSelectItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  EDGE,
  Figures,
  GotMark,
  Heading,
  INK,
  ListDialog,
  Picture,
  Reading,
  RewardCell,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/**
 * The mark is placed from the size, 10 units in from the right and top edges: size 84 gives 84 / 2
 * - 10 = 32, and size 64 gives 22. Both reward sizes therefore keep it in the same corner. It
 * starts inactive.
 */
const Cell = ({ name, size }: { name: string; size: number }): Element => (
  <RewardCell name={name} size={size}>
    <GotMark x={size / 2 - 10} y={size / 2 - 10} scale={0.8} active={false} />
  </RewardCell>
);

/** Centred on its picture, because buttons stand below. */
const Day = (): Element => (
  <node w={238} h={318} anchorY={206 / 318}>
    <SignInSelectItem />
    <Sheet w={238} h={318} y={-47} />
    <Heading name="lbl_week" size={23} align="left" x={-98} y={82} color={INK.soft} />
    <Figures name="lbl_day" size={32} align="right" x={98} y={82} />
    <node name="itemList" w={222} h={100} y={4}>
      <ScrollView horizontal vertical={false} />
      <node name="view" w={222} h={100}>
        <Mask />
        <node name="content" h={100}>
          <Layout resize="container" spacingX={4} />
        </node>
      </node>
    </node>
    <Cell name="item_big" size={84} />
    <Cell name="item" size={64} />
    <TextButton name="btn_vedofillSign" text="补签" icon={ui.sign_play} size="s" tone="jade" w={206} scale={0.84} />
    <TextButton name="btn_fillSign" size="s" tone="coral" w={206} scale={0.84}>
      <node h={34} y={3}>
        <Layout resize="container" spacingX={4} />
        <Heading text="补签" size={25} color={INK.white} edge={EDGE.coral} />
        <Picture src={shared.items[5]} w={32} h={32} />
        <Figures name="lbl_cost" size={24} color={INK.white} edge={EDGE.coral} />
      </node>
    </TextButton>
    <Heading name="lbl_got" text="已补签" size={24} color={INK.good} y={-134} />
  </node>
);

/**
 * The origin of a `Day` lies 206 above its bottom edge and 112 below its top. Its background is
 * therefore shifted by (112 - 206) / 2 = -47; a new height or anchor needs a new shift.
 */
export default prefab(() => (
  <node name="signInSelectDialog">
    <SignInSelectDialog />
    <ListDialog
      title="选择补签"
      render="onFillListRender"
      columns={4}
      foot={
        <Picture name="bg_tips" src={ui.well} w={420} h={50}>
          <node h={34}>
            <Layout resize="container" spacingX={8} />
            <Reading text="本月剩余免费补签次数" size={21} />
            <Figures name="lbl_fillCnt" size={28} color={INK.gain} />
          </node>
        </Picture>
      }
    >
      <Day />
    </ListDialog>
  </node>
));
